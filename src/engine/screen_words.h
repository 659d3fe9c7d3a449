// What a screen's file says about an object in a few letters: by the prefix of its name, and by the words of the format.
#pragma once
#include "engine/object.h"

namespace pelagor {

struct Json;

void furnishByName(Object& object);                   // "btn_Buy" is a button that reads "Buy"
bool applyWord(Object& object, const Json& item);     // false when the item is no word, but a child
Object& childrenOf(Object& object);                   // who holds the children that its file lists; of a scroll view, its content

}  // namespace pelagor
