/*
 * Shows the letters of one category in a recycling list, with their count, a text for an empty
 * list and the button that takes all gifts. datas_ keeps the letters as they were handed in;
 * selectDatas_ holds the filtered and sorted ones, and its positions are the indexes of the rows.
 * SetData and a choice in the drop-down both run showSelectData before they touch the rows,
 * because provideDataEvent reads from selectDatas_.
 */
#include "screens/mail/mail_menu.h"

#include "base/numbers.h"
#include "core/game_message.h"
#include "core/messages.h"
#include "ui/cells.h"

#include <algorithm>

namespace pelagor {

constexpr auto anyCategory = ENUM_Data_MailCategory{};
// The position in this array becomes the Index of the drop-down item, which selectKind casts back
// to a category. The order must therefore follow the values of the enum, with 0 for all letters.
constexpr Message kinds[] = {Message::AllLetters, Message::Letters, Message::Parcels, Message::Notices};  // by category

void UIMenu_Mail::Initial() {
    Scroll_Main->provideData = bind(this, &UIMenu_Mail::provideDataEvent);
    on(btn_ReciveAll->OnClick, &UIMenu_Mail::OnReciveAll);
    on(drop_Kind->OnSelectData, &UIMenu_Mail::selectKind);

    std::vector<CustomUIDropdown::Record> items;
    for (int category = 0; auto kind : kinds) {
        auto name = PGGameMessage::GetMessage(kind);
        items.push_back(std::make_shared<DataUI_CustomUIDropdownItem>(category++, name));
    }
    drop_Kind->InitialDatas(0, items);
}

void UIMenu_Mail::selectKind(const CustomUIDropdown::Record& kind) {
    selectMailType_ = ENUM_Data_MailCategory(kind->Index);
    showSelectData();
    Scroll_Main->refill();
}

void UIMenu_Mail::SetData(std::vector<MailRef> mails) {
    bool isFirst = datas_.empty();
    datas_ = std::move(mails);
    showSelectData();

    // Also true after the list had run empty: the next letters to come then fill it from the
    // start.
    if (isFirst) Scroll_Main->refill();
    else Scroll_Main->refresh();  // a letter that goes leaves the others where they are
}

void UIMenu_Mail::showSelectData() {
    auto isOther = [this](auto& mail) { return mail->Record().Category != selectMailType_; };
    selectDatas_ = datas_;
    if (selectMailType_ != anyCategory) std::erase_if(selectDatas_, isOther);
    // False sorts before true, which puts unread letters first; a stable sort keeps the order of
    // the data center within both groups.
    std::ranges::stable_sort(selectDatas_, {}, &Mail::Readed);

    Scroll_Main->setTotal(int(selectDatas_.size()));
    txt_TotalCount->text = numberText(selectDatas_.size());
    txtTitle_NoMail->setOn(selectDatas_.empty());
    showBtnReciveAll();
}

void UIMenu_Mail::showBtnReciveAll() {
    bool mayHoldParcels = selectMailType_ == anyCategory || selectMailType_ == ENUM_Data_MailCategory::GoodsStuff;
    btn_ReciveAll->object()->setOn(mayHoldParcels);

    auto parcels = std::ranges::count_if(selectDatas_, [](auto& mail) { return mail->Record().HasGains(); });
    btn_ReciveAll->interactable = parcels > 0;
    txtTitle_ReciveAll->text = PGGameMessage::GetMessage(Message::TakeAllGifts, {numberText(parcels)});
}

void UIMenu_Mail::provideDataEvent(Object* object, int index) {
    auto cell = CellOver<UI_Mail_Cell>(object);
    cell->OnClick = bind(this, &UIMenu_Mail::OnCellClick);
    cell->SetData(selectDatas_[std::size_t(index)]);
}

}  // namespace pelagor
