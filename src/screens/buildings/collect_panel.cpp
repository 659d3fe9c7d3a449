/*
 * Shows a building's store as a row of places and lets the player choose which ripe units to
 * gather. SetData takes stock of the building and then redraws the store, the production and the
 * button from the fields it has set. A click on a place changes leftOut_ and runs SetData again,
 * so the choice has to outlive a redraw. The button sends out only a number of units, not which
 * places they came from.
 */
#include "screens/buildings/collect_panel.h"

#include "base/numbers.h"
#include "core/game_message.h"
#include "core/messages.h"
#include "core/number_format.h"
#include "engine/screens/layout.h"
#include "ui/cells.h"
#include "ui/items/goods_amount.h"
#include "ui/items/payable.h"
#include "ui/tints.h"

namespace pelagor {

// Only a whole unit can be clicked; the comparison with 1 is exact because showPlaces clamps to
// 1.0f. The base picture and the effect belong to a unit that is partly grown, so both are hidden
// at 0 and at 1.
void UI_Building_Collect::SetData(const std::string& icon, float part, bool isLeftOut) {
    img_Collect->sprite = img_Base->sprite = icon;
    img_Collect->fill = part;
    img_Collect->color = isLeftOut ? DisabledTint : Color();
    btn_Collect->interactable = part == 1;

    bool isGrowing = part > 0 && part < 1;
    img_Base->object()->setOn(isGrowing);
    img_Effect->setOn(isGrowing);
    img_Effect->rect.anchorMin.y = img_Effect->rect.anchorMax.y = part;
    moveTo(*img_Effect, {});
}

void UIMenu_BuildingCollect::Initial() {
    // The count is worked out at the click, so it follows the latest choice.
    on(btn_Collect->OnClick, [this] { OnCollect(willCollectCount()); });
}

// Every unit that is ripe by now will be gathered, unless the player has left it out before.
void UIMenu_BuildingCollect::SetData(const std::shared_ptr<Data_Building>& building) {
    auto since = building->LastProduceDateTimeTick();
    if (building != building_ || since != since_) leftOut_.clear();  // another one, or emptied meanwhile
    building_ = building;
    since_ = since;
    // The cast drops the unit that is still growing: 3.25 units make 3 ready. This must come
    // before the calls below, which count from ready_.
    ready_ = int(building->GetCurrentResourcesUnit());

    showStore();
    showProduction();
    showWillCollectCount();
}

static std::string iconOfProduct(const Data_Building& building) {
    int code = building.Attrs.Whole(BuildingAttr::ProductType);
    auto product = DataUI_GoodsItemAmount_Generater::BuildItem({.Code = code});
    return product ? product->MainIcon : "";
}

void UIMenu_BuildingCollect::showStore() {
    int places = building_->UnitProduceCount();
    float units = building_->GetCurrentResourcesUnit();
    showPlaces(places, units);

    bool isFull = ready_ >= places;
    // With 3.25 units and an interval of 600, the bar stands at 0.25 and the clock at 0.75 * 600 =
    // 450.
    float part = units - float(ready_);  // of the next unit
    img_CollectBarMask->fill = part;
    txt_Countdown->text = ClockText(std::ceil((1 - part) * float(building_->UnitProduceInterval())));
    for (auto& growing : {txtTitle_Countdown, img_CollectBarMask->object()}) growing->setOn(!isFull);
    txtTitle_Finished->setOn(isFull);
}

void UIMenu_BuildingCollect::showPlaces(int places, float units) {
    std::vector<float> store;  // how far each place is filled
    // For 5 places and 3.25 units this gives 1, 1, 1, 0.25 and 0.
    for (int i = 0; i < places; ++i) store.push_back(std::clamp(units - float(i), 0.0f, 1.0f));

    // Counts along as the cells are filled, so that each click reports the place that leftOut_
    // knows the cell by.
    int place = 0;
    auto fill = [&, icon = iconOfProduct(*building_)](UI_Building_Collect& cell, float filled) {
        cell.OnClick = bind(this, &UIMenu_BuildingCollect::onCellEvent, place);
        cell.SetData(icon, filled, leftOut_.contains(place));
        ++place;
    };
    FillCells(collectCells_, obj_CollectBox, store, fill);
}

void UIMenu_BuildingCollect::showProduction() {
    auto& building = *building_;
    auto show = [this](std::string_view line, int value) {
        findUi<Text>(child(line).object, "txt_Value")->text = groupedText(value);
    };
    show("obj_BasicProduction", building.UnitProduceAmount_Basic());
    show("obj_TechnologyBonus", building.UnitProduceAmount_Enhance());
    show("obj_SumProduction", sumProduction());

    int level = building.CurrentLevel(), last = building.MaxLevel();
    txt_BuildingLV->text = numberText(level) + "/" + numberText(last);
    // A building without a last level gets an empty bar instead of a division by zero.
    img_LevelBarMask->fill = last > 0 ? float(level) / float(last) : 0;
    img_What->sprite = iconOfProduct(building);
}

int UIMenu_BuildingCollect::sumProduction() const {
    return building_->UnitProduceAmount_Basic() + building_->UnitProduceAmount_Enhance();
}

void UIMenu_BuildingCollect::showWillCollectCount() {
    bool isAll = leftOut_.empty();
    // Widened before the multiplication, since units times yield could overflow an int. With 3
    // units of 1200 each, it shows 3600.
    txt_WillCollectCount->text = groupedText(std::int64_t(willCollectCount()) * sumProduction());
    txt_BtnCollect->text = PGGameMessage::GetMessage(isAll ? Message::GatherAll : Message::GatherSome);
    ShowPayable(btn_Collect, isAll);
    for (auto& text : {txt_BtnCollect, txt_WillCollectCount}) text->color = Color::named(isAll ? "onButton" : "text");
    btn_Collect->interactable = willCollectCount() > 0;
}

void UIMenu_BuildingCollect::onCellEvent(int index) {
    // A set's erase returns how many it removed, so 0 means that the place was not left out yet
    // and now will be.
    if (!leftOut_.erase(index)) leftOut_.insert(index);
    SetData(building_);
}

}  // namespace pelagor
