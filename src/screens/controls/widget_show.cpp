/*
 * Fills a scene with working samples of the shared controls, all with fixed data. started() runs
 * five steps that don't depend on each other; they find their places by the names of child
 * objects. Cards become DraggedItem cells, which swap their pictures when one is dropped on
 * another. The only state kept between presses is resources_ and wood_, which the count button
 * uses.
 */
#include "screens/controls/widget_show.h"

#include "engine/objects/object_files.h"
#include "engine/objects/stage.h"
#include "ui/dialogs/small_windows.h"
#include "ui/items/lucky_bag_description.h"
#include "ui/parts/choose_quantity.h"
#include "ui/parts/drag_cell.h"
#include "ui/parts/drop_down.h"
#include "ui/parts/links.h"
#include "ui/player/power_popup.h"

namespace pelagor {

namespace {

// An item that the player may lay onto another place.
class DraggedItem : public IMonoUI_DragWayCell_All {
public:
    // showCards only adds the component and calls nothing more on it, so it has to set itself up
    // here.
    DraggedItem() { Initial(); }

private:
    // An empty place can't be dragged, but it can still receive a card, since placeBelow doesn't
    // look at the picture.
    bool CanDarg() override { return !icon()->sprite->empty(); }
    void Build_DragCell() override {
        // The copy is made before the icon turns pale, so the one in the hand keeps its full
        // colour and only the one left behind fades.
        rect_DragCell = stage().instantiate(object(), canvas_->object());
        icon()->color = Color().with(0.4f);
    }
    void Release_DragCell() override {
        stage().destroy(rect_DragCell);
        icon()->color = Color();
    }
    void DragIngEvent() override { light(placeBelow()); }
    void DragEndEvent() override {
        auto place = placeBelow();
        // The light goes out before the early return, so a drop beside all places leaves none of
        // them blue.
        light({});
        if (!place) return;

        // Keeps the other picture's name as a copy, because the next line overwrites it. If the
        // other place was empty, this one ends up empty, so the swap becomes a plain move.
        std::string other = place->icon()->sprite;
        place->icon()->sprite = *icon()->sprite;
        icon()->sprite = other;
    }

    // Goes through the hits in order and takes the first cell found above one of them. The cell
    // itself is skipped, or it would light up and swap with itself when dropped where it came
    // from. The result is empty if there is no other cell.
    Ref<DraggedItem> placeBelow() const {
        for (auto& hit : results_)
            for (auto& place : allAbove<DraggedItem>(hit.object))
                if (place.get() != this) return place;
        return {};
    }
    void light(Ref<DraggedItem> place) {
        // The old place turns white before the new one turns blue. This order matters while the
        // pointer rests on one place: old and new are then the same, and it has to end up blue.
        if (auto before = std::exchange(lit_, place)) before->frame()->sprite = "white rarity";
        if (place) place->frame()->sprite = "blue rarity";
    }
    Ref<Image> icon() const { return findUi<Image>(object(), "img_Icon"); }
    Ref<Image> frame() const { return findUi<Image>(object(), "img_Bg"); }
    Ref<DraggedItem> lit_;
};

DataUI_GoodsItemAmount item(const char* name, const char* info, const char* icon, ENUM_ItemColor quality, int least,
                            int most) {
    return {.Code = 15010001,
            .Name = name,
            .Info = info,
            .MainIcon = icon,
            .Quality = quality,
            .Probability = 100,
            .MinAmount = least,
            .MaxAmount = most};
}

}  // namespace

void WidgetShow::started() {
    showCards();
    showQuantity();
    showLists();
    showNumbers();
    showItems();
}

void WidgetShow::showCards() {
    for (auto& cell : child("obj_Cards").object->children()) cell->add<DraggedItem>();
}

void WidgetShow::showQuantity() {
    auto chooser = ScreenOver<UIToolbar_ChouseQuantity>(child("ui_Chooser").object);
    chooser->Initial_Computer(child("uiToolbar_Computer_Position").object);
    chooser->MinQuantity = 1;
    chooser->MaxQuantity = 250;
    chooser->SetNowQuantity(12);

    // Least and most are both 1, so this chooser has no room in either direction.
    auto full = ScreenOver<UIToolbar_ChouseQuantity>(child("ui_ChooserFull").object);
    full->MinQuantity = full->MaxQuantity = 1;
    full->SetNowQuantity(1);
}

void WidgetShow::showLists() {
    Ref<CustomUIDropdown> drop = child("drop_Kind");
    std::vector<CustomUIDropdown::Record> kinds;
    // The size is read before the new record goes in, so the IDs run 0, 1, 2 and match the places
    // in the list.
    for (auto text : {"All letters", "From friends", "With gifts"})
        kinds.push_back(std::make_shared<DataUI_CustomUIDropdownItem>(int(kinds.size()), text));
    drop->InitialDatas(0, kinds);

    Ref<Text> links = child("txt_Links"), told = child("txt_Pressed");
    // Holds its own copy of the reference, as the listener is still called after this method has
    // returned.
    auto tell = [told](std::string id) { told->text = "You pressed " + id; };
    on(links->object()->add<UpdateGetLink>()->OnClick, tell);

    auto read = [] {
        UIToolbar_ScrollData::Pop("Cats count as crew. This has been tried the other way round.\n\n"
                                  "Whoever finds a sock keeps it until the other one turns up, and then both.");
    };
    onClick("btn_Read", read);
}

void WidgetShow::showNumbers() {
    using enum ENUM_UIResourcesType;
    resources_ = ScreenOver<UITool_Resources>(child("uiTool_Resources").object, std::vector{Mall, Wood, Action});
    // Runs once at the start and again on each press, so wood shows 1380 first (900 + 480) and
    // 1860 after one press. The other two numbers stay as they are. resources_ has to exist before
    // the first call.
    auto count = [this] {
        wood_ += 480;
        resources_->SetCount(Mall, 265, 0);
        resources_->SetCount(Wood, wood_, 0);
        resources_->SetCount(Action, 72, 100);
    };
    count();
    onClick("btn_Count", count);

    auto grow = [] { MonoUI_PlayerPowerAnimation::Instance()->Show(1198, 1284); };
    onClick("btn_Power", grow);
}

void WidgetShow::showItems() {
    using enum ENUM_ItemColor;
    auto bag = std::make_shared<DataUI_LuckyBag>();
    bag->LuckyBagType = ENUM_LuckyBagCategoryType::Random;
    bag->Items = {item("Warm bun", "Smells of Sunday.", "15-01-0001", White, 1, 3),
                  item("Sunday roast", "For the whole crew.", "15-01-0002", Blue, 1, 1)};
    // Replaces the 100 that item() puts in. The loop needs the reference, or it would change only
    // copies.
    for (auto& thing : bag->Items) thing.Probability = 50000;

    constexpr auto about = "Nobody knows what is in it. Somebody has packed it, though.";
    auto lucky = item("Jumble bag", about, "15-02-0011", Green, 1, 1);
    lucky.LuckyBagData = bag;

    // Shows three cases side by side: an item with an amount from 2 to 4, a bag marked as first
    // pass, and a cell that gets no item at all.
    auto show = [this](const char* name, std::optional<DataUI_GoodsItemAmount> one, bool isFirstPass) {
        auto cell = CreateNewScreen<UI_Cell_StageInfo_Item_WorldMap>(child("obj_Items").object);
        cell->SetData(std::move(one), isFirstPass);
        cell->RootUI()->rename(name);
    };
    show("ui_Bun", item("Warm bun", "Smells of Sunday.", "15-01-0001", White, 2, 4), false);
    show("ui_Bag", lucky, true);
    show("ui_None", {}, false);
}

}  // namespace pelagor
