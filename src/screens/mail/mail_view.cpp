/*
 * Fills the window of an opened letter and reports what the player chooses to do with it.
 * SetShowData stores the letter in data_, which both buttons later hand out, so it has to run
 * before either can be pressed. A press on a link inside the text takes another way: its address
 * is completed by the parser, logged in part and opened in a web view.
 */
#include "screens/mail/mail_view.h"

#include "base/log.h"
#include "net/url_parser.h"
#include "ui/cells.h"
#include "ui/dialogs/small_windows.h"
#include "ui/parts/links.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

void UIToolbar_MailView::Initial() {
    ClosesOnPress();

    onClick("btn_Recive", [this] {
        Hide();
        OnRecive(data_);
    });
    onClick("btn_Delete", [this] {
        Hide();
        OnDelete(data_);
    });

    auto links = txt_Detail->object()->add<UpdateGetLink>();
    on(links->OnClick, &UIToolbar_MailView::onUrlClickEvent);
}

void UIToolbar_MailView::SetShowData(MailRef mail) {
    data_ = std::move(mail);
    auto& record = data_->Record();
    Show();
    PlayInterface("letter");

    img_MailIcon->sprite = IconOf(*data_);
    txt_Sender->text = record.SenderName;
    txt_MailTitle->text = record.Subject;
    txt_Detail->text = record.Content;
    showGains(record);
    btn_Recive->setOn(record.HasGains());
    btn_Delete->setOn(record.Category == ENUM_Data_MailCategory::Common);
}

// The gains stand below the text, which leaves room for them.
void UIToolbar_MailView::showGains(const MailRecord& record) {
    std::vector<Data_GainProperty> gains;
    for (auto& gain : record.Gains) gains.push_back({.Code = gain.TypeCode, .Qty = gain.Qty});
    auto items = DataUI_GoodsItemAmount_Generater::BuildItemList(gains, true);
    FillCells(cells_, obj_LayoutGroup, items, &UI_Cell_Mail_DetailItem::SetData);
    txtTitle_Subtitle->setOn(!items.empty());

    constexpr std::size_t inRow = 6;
    constexpr float rowHeight = 150;
    // Rounds up to whole rows: 7 items give (7 + 5) / 6 = 2 rows and a margin of 300, and no items
    // give 0 rows, which takes away the margin of the letter shown before.
    auto rows = (items.size() + inRow - 1) / inRow;
    txt_Detail->margins = {.bottom = float(rows) * rowHeight};
}

// Behind the question mark stands who the player is: that isn't for the log.
void UIToolbar_MailView::onUrlClickEvent(const std::string& link) {
    auto address = PGUrlUserDataParser::GetFullData(link);
    // Without a question mark find returns npos, and substr then takes the address to its end.
    logDebug("a letter leads to " + address.substr(0, address.find('?')));
    CreateNewScreen<UIToolbar_WebView>(RootUI())->OpenUrl(address, &UIToolbar_WebView::TellNotLoaded);
}

}  // namespace pelagor
