/*
 * Checks how tagged text is broken into lines, measured and searched for links. Some tests call
 * layOut directly with a size and a width; the others go through a Text on a stage, which also
 * keeps its layout, shrinks to a room and tints single characters. Expected widths are mostly
 * measured from other text in the same fonts or worked out from the font size, so they hold
 * whatever the width of a letter.
 */
#include "base/text.h"
#include "engine/objects/stage.h"
#include "engine/screens/controls.h"
#include "engine/screens/text_layout.h"

#include <gtest/gtest.h>

using namespace pelagor;

namespace {

struct TextTest : testing::Test {
    Stage theStage{CONTENT};
    Ref<Text> text = stage().create("txt")->add<Text>();
};

// The lines as they break, with a bar between them.
std::string broken(const std::string& text, float width) {
    auto layout = layOut(text, {.size = 30, .width = width});
    std::string shown;
    int line = 0;
    for (auto& c : layout.characters) {
        if (c.line != line) {
            shown += '|';
            line = c.line;
        }
        if (c.character != '\n') appendUtf8(shown, c.character);
    }
    return shown;
}

}  // namespace

TEST_F(TextTest, LinesBreakWhereTheyMay) {
    // The width of ten digits, measured with so much room that nothing wraps. It serves as the
    // room in the next cases.
    float ten = layOut("0123456789", {.size = 30, .width = 1e6f}).size.x;
    EXPECT_EQ(broken("one two three", ten), "one two |three");
    EXPECT_EQ(broken("one\n\ntwo\n", ten), "one||two");
    EXPECT_EQ(broken("0123456789abc", ten), "0123456789|abc");
    // Five characters would fit the first line, but the comma would then begin the second, so the
    // fifth moves down along with it.
    EXPECT_EQ(broken("一二三四五，六七", 30 * 5), "一二三四|五，六七");  // no line begins with a comma
    // A "<" that begins no tag is shown as it stands, even where no ">" follows.
    EXPECT_EQ(broken("a <color=#ff0000>b</color> c<3 <d", 1e6f), "a b c<3 <d");
}

TEST_F(TextTest, TagsNeedNoEnd) {
    auto text = "<size=100%>3/<color=#ffe400ff><size=80%>9<color=>x</color>y <pos=75%>z";
    auto layout = layOut(text, {.size = 30, .width = 400});
    auto& c = layout.characters;
    EXPECT_EQ(c[1].size, 30);
    // 80% of the 30 given to layOut.
    EXPECT_EQ(c[2].size, 24);
    EXPECT_EQ(c[2].tint, Color::named("#ffe400"));
    // A colour tag without a value takes the tint away, and its end tag brings back the colour
    // around it.
    EXPECT_EQ(c[3].tint, std::nullopt);
    EXPECT_EQ(c[4].tint, Color::named("#ffe400"));
    // 75% of the width of 400.
    EXPECT_EQ(c.back().x, 300);

    // Broken or endless numbers must not blow up the layout. A width that isn't a number fails as
    // well, since it is never less than 1000.
    for (auto hostile : {"<size=nan%>a", "<size=1e30%><mspace=inf>a", "<pos=-5%><size=-1%>a", "<size=>a", "<color",
                         "<sprite><link>\xff<"})
        EXPECT_LT(layOut(hostile, {.size = 30, .width = 400}).size.x, 1000) << hostile;

    auto spaced = layOut("<mspace=0.5em>1i1", {.size = 30, .width = 400}).characters;
    EXPECT_FLOAT_EQ(spaced[2].x - spaced[0].x, 42);
}

TEST_F(TextTest, LettersCanBeToldFromEachOther) {
    for (bool bold : {false, true}) {
        auto box = fonts().letter(U'□', bold);
        EXPECT_GT(box.face, 0);
        // One code point that stands for no character and one emoji: both must come out as the
        // same box.
        for (char32_t unknown : {U'\u0378', U'👍'}) EXPECT_EQ(fonts().letter(unknown, bold), box) << int(unknown);
        auto zero = fonts().draw(fonts().letter('0', bold), 100).cover;
        EXPECT_EQ(zero.at(zero.width / 2, zero.height / 2), 0);  // not an eight
    }
}

TEST_F(TextTest, PreferredSizeIsRightAtOnce) {
    text->text = "Hello";
    Vec2 one = text->preferred(1000);
    text->text = "Hello Hello";
    Vec2 two = text->preferred(1000);
    // More than double, because of the space between the words.
    EXPECT_GT(two.x, one.x * 2);
    EXPECT_EQ(two.y, one.y);
    EXPECT_EQ(text->preferred(two.x), two);  // given what it asked for, it doesn't wrap
    // With room for one word the second wraps, and the space at the break adds nothing to the
    // width.
    EXPECT_EQ(text->preferred(one.x), Vec2(one.x, one.y * 2));
    text->fontSize = text->fontSize * 2;
    EXPECT_NEAR(text->preferred(1000).x, two.x * 2, 0.01f);
}

TEST_F(TextTest, LinksAreFoundUnderAPoint) {
    auto canvas = stage().create("canvas");
    canvas->add<Canvas>();
    text = canvas->addChild("txt")->add<Text>();
    text->object()->rect.sizeDelta = {600, 100};
    // The first id has a second "=" that belongs to it, the other has quotes that don't. The last
    // link is never closed and runs to the end of the text, five letters.
    text->text = "See <link=https://a?b=c>here</link> or <link=\"b\">there";
    auto& layout = text->laidOut(600);
    ASSERT_EQ(layout.links.size(), 2u);
    EXPECT_EQ(layout.links[0].id, "https://a?b=c");
    EXPECT_EQ(layout.links[1].id, "b");
    EXPECT_EQ(layout.links[1].count, 5);
    auto middleOf = [&](int character) {
        auto& c = layout.characters[size_t(character)];
        // The text is 600 wide around the middle of the canvas, so its left edge lies at 660, and
        // the characters' x counts from there.
        return Vec2{960 - 300, 540} + Vec2{c.x + c.advance / 2, 0};
    };
    EXPECT_EQ(text->linkAt(middleOf(0)), -1);
    EXPECT_EQ(text->linkAt(middleOf(layout.links[0].first)), 0);
    EXPECT_EQ(text->linkAt(middleOf(layout.links[1].first + 4)), 1);
    text->tint(4, {1, 0, 0});
    EXPECT_EQ(text->tintOf(4), Color(1, 0, 0));
    text->text = "Something else";
    // A new layout drops the tints of the old text.
    text->preferred(600);
    EXPECT_EQ(text->tintOf(4), Color());
}

TEST_F(TextTest, AShrunkTextKeepsOneLayoutWhileItIsDrawn) {
    text->text = "Periwinkle";  // one word, wider than its room however small it is
    Vec2 room{60, 40};
    float scale = text->fit(room);
    EXPECT_LT(scale, 1);
    // Widths are given before shrinking: text drawn at half size may be laid out in twice the
    // room.
    auto& layout = text->laidOut(room.x / scale);
    auto* first = &layout.characters.front();
    text->penAt(*first, {{}, room});
    // The same address means that nothing was laid out anew. Otherwise a character held while
    // drawing would point into a layout that is gone.
    EXPECT_EQ(&text->laidOut(room.x / scale).characters.front(), first);
}
