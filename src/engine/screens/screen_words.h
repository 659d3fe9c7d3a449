// What a screen's file says about an object in a few letters: by its name, and by the words of the format.
//
//   btn_ txt_ txtTitle_ txtInput_ img_ toggle_ slider_ drop_ scroll_   are what they say
//   slid_ is a bar that shows a number
//   uiForm_ fills the screen, uiMenu_ and uiToolbar_ are panels, ui_ is a cell
//   btn_Close, btn_Return, txt_Title    stand in their corner, and at the top
//   btn_Main, img_BG, img_Focus, img_Mask   cover their parent; img_New and img_Hint are a dot in its corner
//
//   "txt_Name": "Pip", "img_Icon": "15-01-0001"   are short for their text and sprite
//
// Where it stands:
//   "at":     "fill", a corner or edge ("top right", "left"), "top fill" from end to end, "center", or "over": a window
//             with a darkened screen behind it, which can be pressed; "flow" in its row, though its name has a fixed
//             place
//   "on":     over its parent, where it takes no room: "top right 8 8" so far from both edges, "center 0 -60" so far to
//             the right and up, "fill 10", "fill 40 150 40 36" (left, top, right, bottom), "top fill 0 8 560" (left,
//             top, right)
//   "lay":    its children: "row", "column", "grid", or "grid 4" for so many columns; "gap": the space between them
//   "size":   [width, height] in units of the 1920 x 1080 screen; 0 for as large as its content; "least" bounds it from
//             below
//   "grow":   [1, 0] takes a share of the room that is left, across and down; "pad": free space around what it holds
//   "cell":   makes a scroll view recycle its cells. They are copies of this child of it, or else of this screen
//   "solid":  the shapes that a thing of the scene is made of, see shapes.h
//
// What it looks like:
//   "text", "font" (a size, or "small", "normal", "large"), "ink", "bold", "wraps", "align": "left", "center" or
//   "right", "margins": [left, top, right, bottom], "edge": a dark line around the letters, "edge width": in parts of
//   their size
//   "sprite", "tint", "fill": how much of it shows, from the left, or from below if it "rises"
//   "off", "set" and "locked": true
//
// How it moves: "enters": "pop", "fade", or "left", "right", "above", "below" to slide in from there; a number that
// "counts"
//
// In a scene: "position", "turn" (in degrees), "scale", "layer" and "tag"; "rect" places an element by its anchors
#pragma once
#include "engine/objects/object.h"

namespace pelagor {

struct Json;

void furnishByName(Object& object, const Json& tree);  // "btn_Buy" is a button that reads "Buy"
bool isWord(const Json& item);
bool isChild(const Json& item);                        // not a word, and what a child may be
void applyWord(Object& object, const Json& word);
Json shortForm(const Json& child);                     // the one word that a child's text stands for

// The object that holds the children that the file lists: of a scroll view, its content.
Object& childrenOf(Object& object);

}  // namespace pelagor
