// Two questions: how many of a thing are sold or bought, with what that comes to; and whether all that is marked shall
// really be sold.
#pragma once
#include "core/codes.h"
#include "ui/parts/choose_quantity.h"

namespace pelagor {

class UIToolbar_SellQuantity : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiToolbar_SellQuantity";
    struct Question {
        std::string Title;
        ENUM_UIResourcesType Currency{};
        int Price = 0;  // of each
        int Most = 0;
        int Now = 0;
    };

    void Initial() override;
    void Ask(const Question& question, Delegate<void(int)> answer);  // 0 is an answer, too

private:
    void showMoney();
    void resetEvent();
    void confirmEvent();

    Question question_;
    Delegate<void(int)> answer_;
    Ref<UIToolbar_ChouseQuantity> uiToolbar_ChouseQuantity_;
    Ref<Text> txt_Title = child("txt_Title"), txt_Money = child("txt_Money");
    Ref<Image> img_CurrencyIcon = child("img_CurrencyIcon");
    Ref<Button> btn_Confirm = child("btn_Confirm");
};

class UIToolbar_SalesInformation : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiToolbar_SalesInformation";
    Event<> OnConfirm;

    void Initial() override;
    void Ask(std::int64_t money);

private:
    void confirmEvent();

    Ref<Text> txt_SellTotal = child("txt_SellTotal");
};

}  // namespace pelagor
