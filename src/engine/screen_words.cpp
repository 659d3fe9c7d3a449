/*
 * Gives an object its components from two tables. furnishByName() takes the first row that fits
 * the object's name and lets it add picture, control and text; applyWord() finds the row for one
 * item of a file and writes its value into the object. The words use getOrAdd, so they change a
 * component that the name has already given, or make it where there is none.
 */
#include "engine/screen_words.h"

#include "base/json.h"
#include "engine/controls.h"
#include "engine/layout.h"

#include <algorithm>

namespace pelagor {

// "btn_SignOut" reads "Sign Out" until somebody gives it a text.
static std::string wordsOf(const std::string& name) {
    std::string words;
    // Starts after the first underscore. Without one, find() gives npos, npos + 1 wraps to 0, and
    // the whole name is read.
    for (char c : name.substr(name.find('_') + 1)) {
        // A space goes only between a small letter and a capital: "BuyHP" reads "Buy HP", while
        // "HPBar" stays as it is.
        if (isupper(c) && !words.empty() && islower(words.back())) words += ' ';
        words += c == '_' ? ' ' : c;
    }
    return words;
}

// ---- the kinds that a name's prefix gives ----

static void text(Object& o, const char* color, int size, Align align) {
    auto t = o.add<Text>();
    t->text = wordsOf(o.name());
    t->color = Color::named(color);
    t->fontSize = float(size);
    t->align = align;
}
static void box(Object& o, const char* sprite) { o.add<Image>()->sprite = sprite; }

// The text has to be added before get<Text>() can make it bold.
static void button(Object& o) { box(o, "button"); o.add<Button>(); text(o, "onButton", 32, Align::Center); o.get<Text>()->bold = true; }
static void corner(Object& o, const char* sprite, const char* where) { box(o, sprite); o.add<Button>(); placeAt(o, where); }
static void window(Object& o) { box(o, "panel"); }

struct NameKind { std::string_view prefix; void (*make)(Object&); };
// Order matters: "btn_Close" also fits "btn", so it would become a plain button if it stood below
// it.
constexpr NameKind nameKinds[] = {  // the first that fits; whole names before kinds
    {"btn_Close", [](Object& o) { corner(o, "close", "top right"); }},
    {"btn_Return", [](Object& o) { corner(o, "return", "top left"); }},
    {"txt_Title", [](Object& o) { text(o, "text", 48, Align::Center); o.get<Text>()->bold = true; }},
    {"img_Bg", window},
    {"uiMenu", window},
    {"uiToolbar", window},
    {"uiWindow", window},
    {"btn", button},
    {"txtTitle", [](Object& o) { text(o, "caption", 28, Align::Left); }},
    {"txtInput", [](Object& o) { box(o, "input"); o.add<InputField>(); text(o, "faint", 32, Align::Left); o.get<Text>()->margins = {20, 0, 20, 0}; }},
    {"txt", [](Object& o) { text(o, "text", 32, Align::Left); }},
    {"img", [](Object& o) { box(o, "picture"); }},
    {"toggle", [](Object& o) { box(o, "toggle"); o.add<Toggle>(); text(o, "text", 32, Align::Left); o.get<Text>()->margins = {56, 0, 20, 0}; }},
};

void furnishByName(Object& o) {
    // A prefix has to be the whole name or end at an underscore. "btn_Close_2" is a close button,
    // but "btn_Closed" falls through to "btn" and reads "Closed". A name that fits no row leaves
    // the object as it was.
    for (auto& kind : nameKinds)
        if (o.name() == kind.prefix || o.name().starts_with(std::string(kind.prefix) + "_")) return kind.make(o);
}

// ---- the words of the format ----

static Vec2 vec(const Json& j) { return {static_cast<float>(j.items.at(0).number()), static_cast<float>(j.items.at(1).number())}; }

struct Word { std::string_view name; void (*apply)(Object&, const Json&); };
// "off" is turned round for setOn(), and "lay" makes a column of everything but "row".
constexpr Word words[] = {
    {"text", [](Object& o, const Json& j) { o.getOrAdd<Text>()->text = j.text; }},
    {"font", [](Object& o, const Json& j) { o.getOrAdd<Text>()->fontSize = float(j.number()); }},
    {"sprite", [](Object& o, const Json& j) { o.getOrAdd<Image>()->sprite = j.text; }},
    {"tint", [](Object& o, const Json& j) { o.getOrAdd<Image>()->color = Color::named(j.text); }},
    {"off", [](Object& o, const Json& j) { o.setOn(!j.flag()); }},
    {"at", [](Object& o, const Json& j) { placeAt(o, j.text); }},
    {"size", [](Object& o, const Json& j) { o.getOrAdd<Place>()->size = vec(j); }},
    {"lay", [](Object& o, const Json& j) { o.getOrAdd<Place>()->row = j.text == "row"; }},
};

bool applyWord(Object& object, const Json& item) {
    // The item's own name is the key, and it has to match a word exactly.
    auto word = std::ranges::find(words, item.name, &Word::name);
    if (word == std::end(words)) return false;
    word->apply(object, item);
    return true;
}

Object& childrenOf(Object& object) { return object; }

}  // namespace pelagor
