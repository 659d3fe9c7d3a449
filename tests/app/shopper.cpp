/*
 * Touches the screens as a player would and checks what he then owns. load() brings the game up to
 * date with the servers and notes what they count. The touches find their target by name, by words
 * or by icon, and let time pass afterwards. owns() adds the expected changes to the noted amounts
 * and compares the sum with both counts, so a change that nobody named fails as well.
 */
#include "tests/app/shopper.h"

#include "data/player_goods.h"
#include "data/player_stuff.h"
#include "screens/backpack/backpack_cell.h"

namespace pelagor {

void Shopper::load() {
    PGGlobal.SetServerTime(player.line.world.clock.now().ticks());
    player.load();
    before_ = owned();
}

void Shopper::open(ENUM_UIScene scene) {
    load();
    enter(MakeScene(scene));
    play(1);
}

// ---- what he touches ----

void Shopper::touchIn(std::string_view window, std::string_view name) {
    auto control = findChild(stage().findAnywhere(window), name);
    ASSERT_TRUE(control) << window << ' ' << name;
    tap(*control);
    play(0.4f);
}

void Shopper::touchText(std::string_view words, std::string_view control) {
    for (auto& text : allBelow<Text>(stage().findAnywhere("Canvas"))) {
        // Only the whole text counts, and the first one that is active. A control is looked for
        // below the text's parent, which is how the button beside a label is found.
        if (*text->text != words || !text->object()->active()) continue;
        tap(control.empty() ? *text->object() : *findChild(text->object()->parent(), control));
        return play(1);
    }
    ADD_FAILURE() << words << " is not to be seen";
}

void Shopper::touchCell(int code, float held) {
    auto icon = codeText(code) + "@icon";
    for (auto& cell : allBelow<UI_Cell_BackpackItem>(stage().findAnywhere("Canvas"))) {
        // A cell is known by the picture it shows, so the backpack must be open with the thing in
        // it.
        if (findUi<Image>(cell->RootUI(), "img_Icon")->sprite != icon) continue;
        Vec2 place = middleOf(*cell->RootUI());
        touch(Touch::Began, place);
        play(held);
        touch(Touch::Ended, place);
        return play(0.4f);
    }
    ADD_FAILURE() << icon << " is not to be seen";
}

// ---- what he owns ----

Shopper::Amounts Shopper::counted() {
    Amounts amounts;
    auto add = [&](const auto& things, int sign) {
        // Things with amount 0 are left out, here and in owned(), or the two maps would differ
        // over nothing. The temporary bag goes under negative codes, so 3 buns waiting there stand
        // at -15010001.
        for (auto& thing : things)
            if (thing->Amount()) amounts[sign * thing->Code()] += thing->Amount();
    };
    add(Data().PlayerStuff.GetAll(), 1);
    add(Data().PlayerBackpack.GetAll(), 1);
    add(Data().PlayerTemporaryBag.GetAll(), -1);
    return amounts;
}

Shopper::Amounts Shopper::owned() {
    Amounts amounts;
    auto add = [&](auto& things, int sign) {
        for (auto& thing : things)
            if (int amount = numberOf(thing, GoodsAttr::Amount)) amounts[sign * kindCode(thing)] += amount;
    };
    add(judged().Stuff, 1);
    add(judged().Backpack, 1);
    add(judged().TemporaryBag, -1);
    return amounts;
}

void Shopper::owns(const Amounts& changes) {
    // What is used up has to leave the map, as the counts leave out zeros: with 120 shells and a
    // change of -120 the entry goes.
    for (auto& [code, more] : changes)
        if (!(before_[code] += more)) before_.erase(code);
    EXPECT_EQ(counted(), before_);
    EXPECT_EQ(owned(), before_);
    before_ = owned();
}

}  // namespace pelagor
