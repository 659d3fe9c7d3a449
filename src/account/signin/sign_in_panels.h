// The parts of the sign-in screen.
// The message strip and who played here last also stand on other screens of the way in.
#pragma once
#include "account/signin/sign_in_type.h"
#include "engine/screens/scroll_view.h"
#include "net/game_servers.h"
#include "ui/user_interface.h"

namespace pelagor {

using GameServerRef = std::shared_ptr<const Data_GameServer>;

// Knows the kinds of account but no server. The handler puts the two together when a button is
// pressed.
class UIToolbar_SignIn_Chouse : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_SignIn_Chouse";
    Event<ENUM_SignInType> OnChouseSignInType;
    void Initial() override;
};

// One row of the server list. OnSelect and the server have to be set before the toggle goes on,
// since going on is what reports the server.
class UI_SignIn_Server : public IUserInterface {
public:
    static constexpr auto Asset = "ui_SignIn_Server";
    Delegate<void(GameServerRef)> OnSelect;

    void Initial() override { on(toggle_Main->OnChange, &UI_SignIn_Server::onToggle); }
    void SetData(const GameServerRef& server);
    // In a shared group, turning one row on turns the others off.
    void SetToggleGroup(Ref<ToggleGroup> group) { toggle_Main->group = group; }
    void SetOn();  // says so once more when it is on already

private:
    // Going off says nothing, because the row that goes on instead reports itself.
    void onToggle(bool on) { if (on) OnSelect(server_); }

    // Shares ownership, so the row keeps its server even if the caller lets go of the list.
    GameServerRef server_;
    Ref<Toggle> toggle_Main = child("toggle_Main");
    Ref<Text> txt_ServerName = child("txt_ServerName");
    Ref<Object> img_New = child("img_New");
    Ref<Image> img_Status = child("img_Status");
};

// Fills the rows and remembers the chosen server. The choice is never set from SetData directly
// but arrives through the row's toggle, as it does for a press.
class UIToolbar_SignIn_Server : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_SignIn_Server";
    // Null until a row has reported, and the handler takes null as no choice.
    GameServerRef SelectData;
    void SetData(const std::vector<GameServerRef>& servers, int defaultServerID);

private:
    // Takes its own reference and moves it in, which spares a second copy.
    void select(GameServerRef server) { SelectData = std::move(server); }

    // In the same order as the servers given: SetData finds a server's place in the list and uses
    // it as the index here.
    std::vector<Ref<UI_SignIn_Server>> cells_;
    Ref<ScrollView> scroll_Main = child("scroll_Main");
};

class UIMenu_SignIn : public IUserInterface {
public:
    static constexpr auto Asset = "uiMenu_SignIn";
    Event<ENUM_SignInType> OnChouseSignInType;

    void Initial() override;
    void Show(const std::vector<GameServerRef>& servers, int defaultServerID);
    // Null both before Initial has made the list and while nothing is chosen, so callers have to
    // check.
    GameServerRef SelectServerData() const { return toolbar_Server_ ? toolbar_Server_->SelectData : nullptr; }

private:
    Ref<UIToolbar_SignIn_Server> toolbar_Server_;
};

// Only reports its two presses. What starting and signing out mean is decided by the handler.
class UIToolbar_SignIn_End : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_SignIn_End";
    Event<> OnStartGame, OnLogout;
    // Open to the handler, which switches it off as soon as a start begins.
    Ref<Object> btn_Logout = child("btn_Logout");

    void Initial() override;
};

// Each bar is an object that can be hidden and a mask whose fill, from 0 to 1, is the progress.
class UIToolbar_SignIn_Progress : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_SignIn_Progress";
    void SetProgress(float basic, float player);  // of the tables, and of the player's own things

private:
    Ref<Object> obj_BasicProgress = child("obj_BasicProgress"), obj_PlayerProgress = child("obj_PlayerProgress");
    Ref<Image> img_BasicProgressMask = child("img_BasicProgressMask");
    Ref<Image> img_PlayerProgressMask = child("img_PlayerProgressMask");
};

class UIToolbar_SignIn_Message : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_SignIn_Message";
    void ShowMessage(const std::string& text);  // an empty one hides the strip

private:
    Ref<Text> txt_Message = child("txt_Message");
};

class UI_SignIn_PlayerInfo : public IUserInterface {
public:
    static constexpr auto Asset = "ui_SignIn_PlayerInfo";
    // Fills the text already at creation, so it isn't blank if nobody calls Show.
    void Initial() override { ShowDefaultPlayerInfo(); }
    void Show() override;
    // Reads the file at each call, so a change to it shows only after another call.
    void ShowDefaultPlayerInfo();  // as this device remembers
    void ShowData(const std::string& serverName, const std::string& userID);
};

}  // namespace pelagor
