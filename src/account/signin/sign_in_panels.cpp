/*
 * Fills the panels of the sign-in screen and turns their controls into events. UIMenu_SignIn joins
 * the account buttons with the server list. A server becomes the chosen one only through its row:
 * the toggle goes on, the row hands its server to the list, and the list keeps it for the menu to
 * give out. The other panels show progress, messages and the remembered player.
 */
#include "account/signin/sign_in_panels.h"

#include "account/signin/sign_in_files.h"
#include "base/text.h"
#include "core/global_state.h"
#include "core/messages.h"
#include "ui/cells.h"
#include "ui/rectangles.h"

#include <algorithm>

namespace pelagor {

void UIToolbar_SignIn_Chouse::Initial() {
    using enum ENUM_SignInType;
    struct { const char* name; ENUM_SignInType type; } constexpr choices[] = {
        {"btn_Pelagor", Pelagor}, {"btn_Guest", Guest}, {"btn_FB", FB}, {"btn_Google", Google}, {"btn_iOS", iOS}};
    // All five buttons are wired, then those not offered are switched off. ShowPlatform passes
    // Guest to Google, so btn_Pelagor and btn_iOS go off.
    for (auto& [name, type] : choices) {
        auto button = child(name).object;
        // type is captured by value, since choices is gone by the time of a press.
        on(button->get<Button>()->OnClick, [this, type] { OnChouseSignInType(type); });
        button->setOn(SignInTypeExtention::ShowPlatform(type));
    }
}

// ---- the servers ----

void UI_SignIn_Server::SetData(const GameServerRef& server) {
    server_ = server;
    txt_ServerName->text = server->Server_name;
    img_New->setOn(server->IsNew);

    constexpr const char* states[] = {"Service", "Steady", "Moderate", "Full"};
    int state = server->Busy_Status;
    // States count from 1: 2 gives states[1] and so "16_img_ServerSteadyIcon". A number outside
    // the list, such as 7, is put in as it is: "16_img_Server7Icon".
    bool isKnown = state >= 1 && state <= std::ssize(states);
    img_Status->sprite = fill("16_img_Server{0}Icon", {isKnown ? states[state - 1] : std::to_string(state)});
}

void UI_SignIn_Server::SetOn() { toggle_Main->setAgain(); }

void UIToolbar_SignIn_Server::SetData(const std::vector<GameServerRef>& servers, int defaultServerID) {
    FillCells(cells_, scroll_Main->content, servers, [this](UI_SignIn_Server& cell, const GameServerRef& server) {
        cell.SetToggleGroup(scroll_Main->object()->get<ToggleGroup>());
        // Has to be set before SetOn below, whose report is what fills SelectData.
        cell.OnSelect = bind(this, &UIToolbar_SignIn_Server::select);
        cell.SetData(server);
    });
    // Without servers there is no row to turn on, and stepping back from the end would leave the
    // list.
    if (servers.empty()) return;

    auto chosen = std::ranges::find(servers, defaultServerID, &Data_GameServer::ID);
    if (chosen == servers.end()) --chosen;  // an unknown one: the last
    auto place = chosen - servers.begin();
    cells_[size_t(place)]->SetOn();
    ResizeContent(RootUI());

    // Position 1 is the top and 0 the bottom. For the third of five servers, 2 / 4 gives 0.5. The
    // max keeps a single server from dividing by zero: 0 / 1 leaves it at the top.
    float down = float(place) / std::max(1.0f, float(servers.size()) - 1);
    scroll_Main->setPosition({0, 1 - down});  // into sight
}

void UIMenu_SignIn::Initial() {
    auto chooser = CreateScreen<UIToolbar_SignIn_Chouse>(RootUI());
    // Passed on under the menu's own event, so the handler needs to know nothing of the inner
    // panel.
    chooser->OnChouseSignInType = bind(this, [this](ENUM_SignInType type) { OnChouseSignInType(type); });
    toolbar_Server_ = CreateScreen<UIToolbar_SignIn_Server>(RootUI());
}

void UIMenu_SignIn::Show(const std::vector<GameServerRef>& servers, int defaultServerID) {
    // Named with its class because the Show with arguments hides the base one.
    IUserInterface::Show();
    toolbar_Server_->SetData(servers, defaultServerID);
    ResizeContent(RootUI());
}

// ---- the rest ----

void UIToolbar_SignIn_End::Initial() {
    onClick("btn_Start", [this] { OnStartGame(); });
    onClick("btn_Logout", [this] { OnLogout(); });
}

void UIToolbar_SignIn_Progress::SetProgress(float basic, float player) {
    // Only the fill is clamped. The bars below go by the raw values, so a basic progress of 1.2
    // hides its bar just as 1 does.
    img_BasicProgressMask->fill = std::clamp(basic, 0.0f, 1.0f);
    img_PlayerProgressMask->fill = std::clamp(player, 0.0f, 1.0f);
    obj_BasicProgress->setOn(basic < 1);  // a bar that stands still says nothing
    // Unlike the basic bar, this one stays when full and is hidden only before anything has come.
    obj_PlayerProgress->setOn(player > 0);
}

void UIToolbar_SignIn_Message::ShowMessage(const std::string& text) {
    if (text.empty()) return Hide();
    Show();
    txt_Message->text = text;
    // Resized after the text is set, as the strip has to fit the new text.
    ResizeContent(txt_Message->object()->parent());
}

void UI_SignIn_PlayerInfo::Show() {
    IUserInterface::Show();
    ShowDefaultPlayerInfo();
}

void UI_SignIn_PlayerInfo::ShowDefaultPlayerInfo() {
    // With nobody remembered both names are empty, and ShowData then leaves only the version line.
    auto player = SignIn_UserID::TryGet().value_or(SaveDataPlayerInfo());
    ShowData(player.ServerName, player.UserID);
}

void UI_SignIn_PlayerInfo::ShowData(const std::string& serverName, const std::string& userID) {
    std::string lines;
    auto add = [&](Message message, const std::string& value) {
        lines += PGGameMessage::GetMessage(message, {value}) + "\n";
    };

    if (!serverName.empty()) add(Message::ServerName, serverName);
    if (!userID.empty()) add(Message::PlayerNumber, userID);
    add(Message::Version, PGGlobal.ClientVer);
    RootUI()->get<Text>()->text = lines;
}

}  // namespace pelagor
