// The page of the settings that says who the player is, and by which accounts the island can be found again.
#pragma once
#include "account/signin/sign_in_type.h"
#include "ui/items/goods_amount.h"
#include "ui/user_interface.h"

#include <map>

namespace pelagor {

struct DataUI_AccountData {
    std::string PlayerName;
    bool IsChangedName = false;  // the first change was free
    std::optional<DataUI_GoodsItemAmount> ChangedNameItem;  // pays for the next ones
    std::string UserID;
    ENUM_SignInType SignInType{};  // of this visit
    std::map<ENUM_SignInType, bool> SignInType_Bind;
};

class UI_Setting_AccountBind : public IUserInterface {
public:
    Event<ENUM_SignInType> OnBindSignInType;

    explicit UI_Setting_AccountBind(ENUM_SignInType type = {}) : signInType_(type) {}
    void Initial() override;
    void SetBinded(bool binded);

private:
    ENUM_SignInType signInType_;
    Ref<Object> img_Binded = child("img_Binded"), btn_Bind = child("btn_Bind");
    Ref<Text> txt_Title = child("txt_Title");
};

class UIToolbar_Setting_Account : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_Setting_Account";
    Event<std::string> OnChangePlayerName;  // the player wants another name than this one
    Event<ENUM_SignInType> OnBindSignInType;

    void Initial() override;
    void SetAccountData(const DataUI_AccountData& data);

private:
    void changePlayerName();
    void copyUserID();

    std::optional<DataUI_AccountData> accountData_;
    std::map<ENUM_SignInType, Ref<UI_Setting_AccountBind>> accountBindDic_;
    Ref<Text> txt_Name = child("txt_Name"), txt_UserID = child("txt_UserID"), txt_SignInType = child("txt_SignInType");
};

}  // namespace pelagor
