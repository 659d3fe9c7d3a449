// What a screen's file says about an object in a few letters: by its name, and by the words of the format.
//
//   btn_ txt_ txtTitle_ txtInput_ img_ toggle_ slider_ drop_ scroll_   are what they say
//   uiForm_ fills the screen, uiMenu_ and uiToolbar_ are panels, ui_ is a cell
//   btn_Close, btn_Return, txt_Title    stand in their corner, and at the top
//   btn_Main, img_BG, img_Focus, img_Mask   cover their parent; img_New and img_Hint are a dot in its corner
//
//   "at":     "fill", a corner or edge ("top right", "left"), "top fill" from end to end, "center", or "over": a window
//             with a darkened screen behind it, which can be pressed
//   "lay":    its children: "row", "column", "grid", or "grid 4" for so many columns; "gap": the space between them
//   "size":   [width, height] in units of the 1920 x 1080 screen; 0 for as large as its content; "least" bounds it from below
//   "cell":   makes a scroll view recycle its cells. They are copies of this child of it, or else of this screen
//   "solid":  the shapes that a thing of the scene is made of, see shapes.h
//   "text", "font" (a size, or "small", "normal", "large"), "sprite", "tint", "off": true
//   "position", "turn" (in degrees), "scale", "layer" and "tag" of a thing of the scene; "rect" places an element by its anchors
//
// Words stand before the children.
#pragma once
#include "engine/objects/object.h"

namespace pelagor {

struct Json;

void furnishByName(Object& object, const Json& tree);  // "btn_Buy" is a button that reads "Buy"
bool applyWord(Object& object, const Json& item);      // false when the item is no word, but a child
Object& childrenOf(Object& object);                    // who holds the children that its file lists; of a scroll view, its content

}  // namespace pelagor
