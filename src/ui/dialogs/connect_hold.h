// Covers the screen while the player waits for a server. After half a second it shows that it is busy; after a while it
// offers the way back to the sign-in.
#pragma once
#include "ui/dialogs/dialog_window.h"

namespace pelagor {

class MonoUI_ConnectHold : public Component {
public:
    static constexpr auto Asset = "monoUI_ConnectHold";
    static constexpr float WaitShowConnectTime = 0.5f, WaitBreakTime = 15;

    static Ref<MonoUI_ConnectHold> Instance();  // made on first use, and kept
    void ShowConnect(float waitTime = WaitShowConnectTime, float waitBreakTime = WaitBreakTime);  // in seconds
    virtual void HideConnect();

private:
    void created() override { object()->setOn(false); }
    Routine wait(float waitTime, float waitBreakTime);
    void window_Check();

    Ref<Object> obj_Anim = child("obj_Anim");
    Ref<UIMenu_DialogWindow> dialogWindow_;
};

// The same cover, for the wait for a film. Hiding it destroys it.
class MonoUI_ConnectHold_Center : public MonoUI_ConnectHold {
public:
    static constexpr auto Asset = "monoUI_ConnectHold_Center";
    static Ref<MonoUI_ConnectHold_Center> Instance();
    void HideConnect() override;
};

}  // namespace pelagor
