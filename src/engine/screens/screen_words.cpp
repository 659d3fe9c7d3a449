/*
 * Gives objects their components and settings, first from their names and then from the words of a
 * JSON tree. furnishByName() tries the background and scrolling names, then the whole name, then
 * the prefix before the first underscore. applyWord() changes single settings through the table
 * formatWords; some words, such as "locked", "set" and "cell", act on components that the name has
 * brought, so the name comes first. isWord() and isChild() part the settings in a tree from the
 * children, and childrenOf() tells which object takes the children in.
 */
#include "engine/screens/screen_words.h"

#include "base/json.h"
#include "base/numbers.h"
#include "engine/pictures/theme.h"
#include "engine/screens/controls.h"
#include "engine/screens/counting.h"
#include "engine/screens/entrance.h"
#include "engine/screens/layout.h"
#include "engine/screens/recycling_list.h"
#include "engine/screens/sprite_renderer.h"

#include <algorithm>

namespace pelagor {

// "btn_SignOut" reads "Sign Out" until it gets a text.
static std::string wordsOf(std::string_view name) {
    // Without an underscore find() gives npos, npos + 1 is 0, and the whole name is read. A space
    // comes only between a small and a large letter, so "txt_HPBar" stays "HPBar", and
    // "btn_Sign_Out" gets one space, not two.
    std::string words;
    for (char c : name.substr(name.find('_') + 1)) {
        if (isupper(c) && !words.empty() && islower(words.back())) words += ' ';
        words += c == '_' ? ' ' : c;
    }
    return words;
}

// ---- what the names say ----

static Image& picture(Object& o, const char* sprite) {
    auto image = o.getOrAdd<Image>();
    image->sprite = sprite;
    return *image;
}

static bool isInCard(const Object& o) {  // a cell whose parts stand below each other
    return o.parent() && o.parent()->name().starts_with("ui_") && o.parent()->get<Placement>()->lay == Lay::Column;
}

// On a button, all words look alike.
static Text& words(Object& o, const char* tint, const char* size, Align align) {
    auto text = o.getOrAdd<Text>();
    // The Button has to be there before this is called, or the words keep the tint and the side
    // that were asked for.
    bool isOnButton = o.get<Button>() || (o.parent() && o.parent()->get<Button>());
    text->text = wordsOf(o.name());
    text->color = Color::named(isOnButton ? "text" : tint);
    text->fontSize = theme().size(size).value_or(32);
    text->align = isOnButton ? Align::Center : align;
    // As a string_view, so that the letters are compared and not two addresses.
    text->bold = isOnButton || size == std::string_view("large");
    return *text;
}

// Pictures and texts without listeners let the pointer through, to the button behind them.
static void plainText(Object& o) {
    auto align = isInCard(o) ? Align::Center : Align::Left;
    words(o, "text", "normal", align).catchesPointers = false;
}
static void icon(Object& o) { picture(o, "picture").catchesPointers = false; }

static void button(Object& o) {
    picture(o, "button");
    o.add<Button>();
}
// Gets no words from its name: furnishByName() returns right after a whole name.
static void sign(Object& o, const char* sprite) {
    picture(o, sprite);
    o.add<Button>();
}

// Floats over its parent, in a corner or as large as it, and takes no room.
static void floats(Object& o, const char* sprite, Vec2 corner, Vec2 size) {
    picture(o, sprite).catchesPointers = false;
    o.rect.placed = true;

    // No size means as large as the parent. Otherwise the corner serves as both anchors and as
    // pivot, so {1, 1} lays the upper right corner of the picture on that of the parent.
    bool fillsParent = size == Vec2{};
    o.rect.anchorMin = fillsParent ? Vec2{0, 0} : corner;
    o.rect.anchorMax = fillsParent ? Vec2{1, 1} : corner;
    o.rect.pivot = fillsParent ? Vec2{0.5f, 0.5f} : corner;
    if (!fillsParent) o.getOrAdd<Placement>()->size = size;
}
static void covers(Object& o, const char* sprite) { floats(o, sprite, {}, {}); }

static void badge(Object& o) {
    floats(o, "badge", {1, 1}, {32, 32});
    o.rect.position = {8, 8};
}

static bool isPanel(const Object& o) {  // not only a darkened screen
    if (!o.get<PressStop>() || o.get<Image>()->sprite->empty()) return false;
    // A backdrop stretches between two different anchors; a window has both at one point.
    return o.rect.anchorMin == o.rect.anchorMax;
}

static void panel(Object& o) {
    // A panel at any depth inside another becomes a plain box; a backdrop above it doesn't count.
    Object* outer = o.parent();
    while (outer && !isPanel(*outer)) outer = outer->parent();
    picture(o, outer ? "box" : "panel");
    o.add<PressStop>();
}

static void body(Object& o) {  // of a window, in the middle of a larger backdrop
    panel(o);
    placeAt(o, "center");
    // Needs a parent, whose anchors must be set by now: a stretched one lets the window pop up.
    auto& backdrop = o.parent()->rect;
    if (backdrop.anchorMin != backdrop.anchorMax) o.getOrAdd<Entrance>()->way = Entrance::Way::Pop;
}

// The heading of a screen stands at its top; in a cell or a group, a title is a text like others.
static void title(Object& o) {
    std::string_view above = o.parent() ? std::string_view(o.parent()->name()) : "ui_";
    bool isInCellOrGroup = above.starts_with("ui_") || above.starts_with("obj_");
    // Under "uiMenu_Shop" or "obj_Title" a title heads the screen, under "ui_Item" or "obj_Prices"
    // it doesn't. Without a parent it counts as part of a cell.
    bool heads = above == "obj_Title" || !isInCellOrGroup;

    auto align = heads || isInCard(o) ? Align::Center : Align::Left;
    auto& text = words(o, "text", heads ? "large" : "normal", align);
    text.bold = true;
    text.catchesPointers = false;
    if (heads) placeAt(o, "top");
}

static void toggle(Object& o) {
    picture(o, "toggle");
    o.add<Toggle>();
}
static void wordsBesideSign(Object& o) { words(o, "text", "normal", Align::Left).margins = Margins{56, 0, 20, 0}; }

static void input(Object& o) {
    picture(o, "input");
    auto& text = words(o, "faint", "normal", Align::Left);
    text.margins = Margins{20, 0, 20, 0};

    auto field = o.add<InputField>();
    field->hint = text.text;
    // Capitals count: "txtInput_Password" is secret, "txtInput_password" isn't.
    field->secret = o.name().find("Password") != std::string::npos;
}

static void scroll(Object& o, bool isList) {
    picture(o, "box");
    o.add<Mask>();

    auto content = o.addChild("Content");
    Ref<ScrollView> view = isList ? Ref<ScrollView>(o.add<RecyclingList>()) : o.add<ScrollView>();
    view->content = content;
    // Makes childrenOf() answer with the content, so that children and the words for them go into
    // it and not beside it.
    o.getOrAdd<Placement>()->body = content;
}

// What is chosen, and below it the list that opens: the parts that the game's drop-down works with. It copies
// "ui_Item".
static void dropDown(Object& o) {
    o.getOrAdd<Placement>()->size = {280, 64};

    auto main = o.addChild("btn_Main");
    covers(*main, "menu");
    main->add<Button>();

    auto chosen = o.addChild("txt_Selected");
    covers(*chosen, "");
    plainText(*chosen);
    // plainText() has to come first, since it adds the Text. The arrow takes 12 + 40 = 52 at the
    // right, which the margin of 56 keeps free.
    chosen->get<Text>()->margins = Margins{20, 0, 56, 0};

    auto arrow = o.addChild("img_Arrow");
    floats(*arrow, "dropArrow", {1, 0.5f}, {40, 40});
    arrow->rect.position.x = -12;

    auto list = o.addChild("obj_Group");
    floats(*list, "panel", {0.5f, 0}, {320, 0});
    // floats() has put the pivot where the anchors are, in the middle of the lower edge; with the
    // pivot at its top, the list hangs down from there.
    list->rect.pivot = {0.5f, 1};
    list->add<ToggleGroup>();
    list->get<Image>()->catchesPointers = true;
    list->add<PressStop>();  // a press between two entries doesn't reach what the list hides
    list->get<Placement>()->lay = Lay::Grid;
    list->get<Placement>()->columns = 1;

    auto canvas = list->add<Canvas>();
    canvas->sortsItself = true;
    canvas->order = 30;

    auto item = list->addChild("ui_Item");
    toggle(*item);
    wordsBesideSign(*item);
}

struct NameKind { std::string_view name; void (*furnish)(Object&); };

// Compared in full and before the prefixes, so "btn_Close" gets its sign and its corner, not the
// look and the words of a "btn".
constexpr NameKind wholeNames[] = {
    {"btn_Close", [](Object& o) {
        sign(o, "close");
        placeAt(o, "top right");
    }},
    {"btn_Return", [](Object& o) {
        sign(o, "return");
        placeAt(o, "top left");
    }},
    {"btn_Add", [](Object& o) { sign(o, "plus"); }},
    {"btn_Sub", [](Object& o) { sign(o, "minus"); }},
    {"btn_Main", [](Object& o) {
        covers(o, "cell");
        o.add<Button>();
    }},
    {"txt_Title", title},
    {"obj_Title", [](Object& o) { placeAt(o, "top"); }},
    {"img_Focus", [](Object& o) { covers(o, "focus"); }},
    {"img_Mask", [](Object& o) { covers(o, "shade"); }},
    {"img_New", badge},
    {"img_IsNew", badge},
    {"img_Hint", badge},
};
// Compared with all that stands before the underscore, so "uiMenu" doesn't fall under "ui", and
// the order of the rows doesn't matter.
constexpr NameKind prefixes[] = {
    {"btn", button},
    {"txtTitle", [](Object& o) { words(o, "caption", "small", Align::Left).catchesPointers = false; }},
    {"txtInput", input},
    {"txtin", input},
    {"txt", plainText},
    {"img", icon},
    {"rimg", icon},
    {"spr", [](Object& o) { o.getOrAdd<SpriteRenderer>()->sprite = "picture"; }},
    {"toggle", toggle},
    {"toogle", toggle},
    {"drop", dropDown},
    {"slider", [](Object& o) {
        // Without a sprite the slider is painted with track and knob; the "slid" below has one and
        // is painted as a bar, which the player can't move.
        picture(o, "");
        o.add<Slider>();
    }},
    {"slid", [](Object& o) {
        picture(o, "bar").catchesPointers = false;
        o.add<Slider>()->interactable = false;
    }},
    {"uiForm", [](Object& o) { placeAt(o, "fill"); }},
    {"uiMenu", panel},
    {"uiToolbar", panel},
    {"uiWindow", panel},
    {"uiWin", panel},
    {"ui", [](Object& o) { picture(o, "slot"); }},
};

static bool holdsChildren(const Json& tree) {
    return tree.isTree() && std::ranges::any_of(tree.items, [](auto& item) { return !isWord(item); });
}

void furnishByName(Object& o, const Json& tree) {
    std::string_view name = o.name(), prefix = name.substr(0, name.find('_'));
    bool holds = holdsChildren(tree);
    // With children it is the window that holds them, without any just a box as large as its
    // parent.
    if (name == "img_BG" || name == "img_Bg") return holds ? body(o) : covers(o, "box");

    bool scrolls = prefix == "scroll" || prefix == "scrolll" || name.starts_with("Scroll") || name == "LoopScroll";
    // The word "cell" decides between the two kinds: only with it is there a RecyclingList, into
    // which applyWord() later writes the cell.
    if (scrolls) return scroll(o, tree.find("cell"));

    auto kind = std::ranges::find(wholeNames, name, &NameKind::name);
    if (kind != std::end(wholeNames)) return kind->furnish(o);

    kind = std::ranges::find(prefixes, prefix, &NameKind::name);
    if (kind == std::end(prefixes)) return;
    kind->furnish(o);

    // Children bring their own words, so the name is written only on a button without any.
    if (o.get<Button>() && !holds) words(o, "text", "normal", Align::Center);
    if (o.get<Toggle>() && !holds) wordsBesideSign(o);
}

// ---- the words of the format ----

template <class T> static T read(const Json& j) {
    T value{};
    readJson(j, typeOf<T>, &value);
    return value;
}

static void layChildren(Object& o, std::string_view how) {
    constexpr std::pair<std::string_view, Lay> ways[] = {
        {"row", Lay::Row},
        {"column", Lay::Column},
        {"grid", Lay::Grid},
    };
    auto place = childrenOf(o).getOrAdd<Placement>();
    auto way = std::ranges::find_if(ways, [&](auto& way) { return how.starts_with(way.first); });
    if (way == std::end(ways)) throw DataError("not one of its values: " + std::string(how));
    place->lay = way->second;

    constexpr std::string_view gridOf = "grid ";  // so many columns
    // "grid 3" gives 3 columns, and what isn't a number gives 0. A bare "grid" leaves the columns
    // as they were.
    if (how.starts_with(gridOf)) place->columns = parseNumber<int>(how.substr(gridOf.size())).value_or(0);

    auto view = o.get<ScrollView>();
    if (view && place->lay == Lay::Row) {
        view->horizontal = true;
        view->vertical = false;
    }
    // A list has a count of its own: 1 for a column, else that of the placement, which therefore
    // has to be set above.
    if (auto list = o.get<RecyclingList>()) list->columns = place->lay == Lay::Column ? 1 : place->columns;
}

static void leaveGaps(Object& o, float gap) {
    // A recycling list keeps the gap itself; elsewhere it belongs to the placement of the object
    // that holds the children.
    if (auto list = o.get<RecyclingList>()) list->gap = gap;
    else childrenOf(o).getOrAdd<Placement>()->gap = gap;
}

static Text& text(Object& o) { return *o.getOrAdd<Text>(); }
static Image& image(Object& o) { return *o.getOrAdd<Image>(); }

static float fontSize(const Json& j) {  // or its name
    if (j.kind != Json::Kind::Text) return float(j.number());
    if (auto size = theme().size(j.text)) return *size;
    throw DataError("no size is called " + j.text);
}

// What has no picture and doesn't listen lets touches through, to what the player sees behind it.
static void showPicture(Object& o, const std::string& sprite) {
    image(o).sprite = sprite;
    // Asks for what the object has at this moment, so the name must have brought its control or
    // view by then.
    bool listens = o.get<Control>() || o.get<ScrollView>();
    if (sprite.empty() && !listens) image(o).catchesPointers = false;
}

static void lock(Object& o, bool isLocked) {
    if (auto control = o.get<Control>()) control->interactable = !isLocked;
}

static void fillUp(Object& o, float part) {
    // The part is a share of the slider's range: from 10 to 50, a part of 0.25 sets 10 + 40 * 0.25
    // = 20.
    if (auto slider = o.get<Slider>()) slider->set(slider->least + (slider->most - slider->least) * part);
    else image(o).fill = part;
}

static void standAt(Object& o, const std::string& where) {
    if (where == "flow") return placeInRow(o);
    if (where != "over") return placeAt(o, where);

    // Comes before body(), which looks at these anchors to choose how the window enters.
    placeAt(o, "fill");
    picture(o, "shade").catchesPointers = true;
    o.getOrAdd<Button>();
    o.getOrAdd<Entrance>()->way = Entrance::Way::Fade;

    auto window = o.addChild("img_Window");
    body(*window);
    // From now on childrenOf() answers with the window. Words such as "pad" and "lay" reach it
    // only if they are applied after this one.
    o.getOrAdd<Placement>()->body = window;
}

namespace {

struct Word {
    std::string_view name;
    void (*apply)(Object&, const Json&);
};

constexpr Word formatWords[] = {
    {"text", [](Object& o, const Json& j) { text(o).text = j.text; }},
    {"font", [](Object& o, const Json& j) { text(o).fontSize = fontSize(j); }},
    {"ink", [](Object& o, const Json& j) { text(o).color = read<Color>(j); }},
    {"edge", [](Object& o, const Json& j) { text(o).outline = read<Color>(j); }},
    {"edge width", [](Object& o, const Json& j) { text(o).outlineWidth = float(j.number()); }},
    {"bold", [](Object& o, const Json& j) { text(o).bold = j.flag(); }},
    {"wraps", [](Object& o, const Json& j) { text(o).wraps = j.flag(); }},
    {"align", [](Object& o, const Json& j) { text(o).align = read<Align>(j); }},
    {"margins", [](Object& o, const Json& j) { text(o).margins = read<Margins>(j); }},
    {"sprite", [](Object& o, const Json& j) { showPicture(o, j.text); }},
    {"tint", [](Object& o, const Json& j) { image(o).color = read<Color>(j); }},
    {"fill", [](Object& o, const Json& j) { fillUp(o, float(j.number())); }},
    {"rises", [](Object& o, const Json& j) { image(o).rises = j.flag(); }},
    {"enters", [](Object& o, const Json& j) { o.getOrAdd<Entrance>()->way = read<Entrance::Way>(j); }},
    {"counts", [](Object& o, const Json& j) { if (j.flag()) o.getOrAdd<Counting>(); }},
    {"off", [](Object& o, const Json& j) { o.setOn(!j.flag()); }},
    {"set", [](Object& o, const Json& j) { if (auto toggle = o.get<Toggle>()) toggle->set(j.flag()); }},
    {"locked", [](Object& o, const Json& j) { lock(o, j.flag()); }},
    {"at", [](Object& o, const Json& j) { standAt(o, j.text); }},
    {"on", [](Object& o, const Json& j) { lieOver(o, j.text); }},
    {"size", [](Object& o, const Json& j) { o.getOrAdd<Placement>()->size = read<Vec2>(j); }},
    {"least", [](Object& o, const Json& j) { o.getOrAdd<Placement>()->least = read<Vec2>(j); }},
    {"grow", [](Object& o, const Json& j) { o.getOrAdd<Placement>()->grow = read<Vec2>(j); }},
    {"pad", [](Object& o, const Json& j) { childrenOf(o).getOrAdd<Placement>()->pad = float(j.number()); }},
    {"lay", [](Object& o, const Json& j) { layChildren(o, j.text); }},
    {"gap", [](Object& o, const Json& j) { leaveGaps(o, float(j.number())); }},
    {"cell", [](Object& o, const Json& j) { o.get<RecyclingList>()->cell = j.text; }},
    {"position", [](Object& o, const Json& j) { o.position = read<Vec3>(j); }},
    {"turn", [](Object& o, const Json& j) { o.rotation = Quat::euler(read<Vec3>(j)); }},
    {"scale", [](Object& o, const Json& j) { o.scale = j.items.empty() ? Vec3(float(j.number())) : read<Vec3>(j); }},
    {"rect", [](Object& o, const Json& j) {
        readJson(j, typeOf<Rect>, &o.rect);
        o.rect.placed = true;
    }},
    {"solid", [](Object& o, const Json& j) { readJson(j, typeOf<Shapes>, &o.getOrAdd<SolidRenderer>()->shapes); }},
    {"layer", [](Object& o, const Json& j) { o.layer = std::uint8_t(j.number()); }},
    {"tag", [](Object& o, const Json& j) { o.tag = j.text; }},
};
constexpr std::string_view otherWords[] = {"with", "like", "here"};  // read in object_files.cpp and looks.cpp

}  // namespace

bool isWord(const Json& item) {
    // The other words count too, so that they aren't taken for children, though applyWord() does
    // nothing for them.
    return std::ranges::count(otherWords, item.name) || std::ranges::count(formatWords, item.name, &Word::name);
}
bool isChild(const Json& item) {
    constexpr std::string_view ofWords = "abcdefghijklmnopqrstuvwxyz ";  // so no misspelt word is taken for a child
    // "txt_Gold": "5" is a child, since its name has an underscore and a capital. "colour": "red"
    // has only small letters and is neither a word nor a child.
    bool isShort = item.kind == Json::Kind::Text && item.name.find_first_not_of(ofWords) != std::string::npos;
    return !isWord(item) && (item.isTree() || isShort);
}

void applyWord(Object& object, const Json& item) {
    auto word = std::ranges::find(formatWords, item.name, &Word::name);
    if (word != std::end(formatWords)) word->apply(object, item);
}

// "img_Coin": "coin" becomes "sprite": "coin", and "txt_Gold": "5" becomes "text": "5", which
// applyWord() takes like a word that was written out.
Json shortForm(const Json& child) {
    auto prefix = child.name.substr(0, child.name.find('_'));
    bool picture = prefix == "img" || prefix == "rimg" || prefix == "spr";
    return {Json::Kind::Text, picture ? "sprite" : "text", child.text, {}};
}

Object& childrenOf(Object& object) {
    // The object needs a Placement by now. scroll() and standAt() set its body; where none is set,
    // the object holds its children itself.
    Object* body = object.get<Placement>()->body;
    return body ? *body : object;
}

}  // namespace pelagor
