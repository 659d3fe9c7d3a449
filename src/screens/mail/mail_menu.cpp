#include "screens/mail/mail_menu.h"

#include "base/numbers.h"
#include "core/game_message.h"
#include "core/messages.h"
#include "ui/cells.h"

#include <algorithm>

namespace pelagor {

constexpr Message kinds[] = {Message::AllLetters, Message::Letters, Message::Parcels, Message::Notices};  // by their category

void UIMenu_Mail::Initial() {
    Scroll_Main->ProvideData = bind(this, &UIMenu_Mail::ProvideDataEvent);
    on(btn_ReciveAll->OnClick, &UIMenu_Mail::OnReciveAll);
    std::vector<CustomUIDropdown::Record> items;
    for (int index = 0; auto kind : kinds)
        items.push_back(std::make_shared<DataUI_CustomUIDropdownItem>(index++, PGGameMessage::GetMessage(kind)));
    auto chosen = [this](const CustomUIDropdown::Record& kind) {
        SelectMailType_ = ENUM_Data_MailCategory(kind->Index);
        ShowSelectData();
        Scroll_Main->refill();
    };
    on(drop_Kind->OnSelectData, chosen);
    drop_Kind->InitialDatas(0, items);
}

void UIMenu_Mail::SetData(std::vector<MailRef> mails) {
    bool isFirst = Datas_.empty();
    Datas_ = std::move(mails);
    ShowSelectData();
    if (isFirst) Scroll_Main->refill();
    else Scroll_Main->refresh();  // a letter that goes leaves the others where they are
}

void UIMenu_Mail::ShowSelectData() {
    SelectDatas_ = Datas_;
    if (SelectMailType_ != ENUM_Data_MailCategory{})
        std::erase_if(SelectDatas_, [this](auto& mail) { return mail->Record().Category != SelectMailType_; });
    std::ranges::stable_sort(SelectDatas_, {}, &Mail::Readed);
    Scroll_Main->setTotal(int(SelectDatas_.size()));
    txt_TotalCount->text = numberText(SelectDatas_.size());
    txtTitle_NoMail->setOn(SelectDatas_.empty());
    ShowBtnReciveAll();
}

void UIMenu_Mail::ShowBtnReciveAll() {
    auto parcels = std::ranges::count_if(SelectDatas_, [](auto& mail) { return mail->Record().HasGains(); });
    btn_ReciveAll->object()->setOn(SelectMailType_ == ENUM_Data_MailCategory{} || SelectMailType_ == ENUM_Data_MailCategory::GoodsStuff);
    btn_ReciveAll->interactable = parcels > 0;
    txtTitle_ReciveAll->text = PGGameMessage::GetMessage(Message::TakeAllGifts, {numberText(parcels)});
}

void UIMenu_Mail::ProvideDataEvent(Object* object, int index) {
    auto cell = cellOver<UI_Mail_Cell>(object);
    cell->OnClick = bind(this, &UIMenu_Mail::OnCellClick);
    cell->SetData(SelectDatas_[std::size_t(index)]);
}

}  // namespace pelagor
