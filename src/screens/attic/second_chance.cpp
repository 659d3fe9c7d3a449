#include "screens/attic/second_chance.h"

#include "core/game_message.h"
#include "core/messages.h"
#include "engine/objects/stage.h"

namespace pelagor {

void UIMenu_StepMine_AdsInfo::Initial() {
    ClosesOnPress();
    Ref<Text>(child("txt_Title"))->text = PGGameMessage::GetMessage(Message::SecondChanceTitle);
    Ref<Text>(child("txt_Message"))->text = PGGameMessage::GetMessage(Message::SecondChance);
    Ref<Text>(child("txt_Exit"))->text = PGGameMessage::GetMessage(Message::GoHomeButton);

    onClick("btn_Exit", &UIMenu_StepMine_AdsInfo::exitEvent);
    on(button_->OnPlayAds, [this] {
        Hide();
        OnPlayAds();
    });
}

void UIMenu_StepMine_AdsInfo::Show() {
    IUserInterface_Window::Show();
    openedAt_ = stage().seenTime();
}

// The window comes up by itself while planks are being pressed: a press right after that was meant for a plank.
void UIMenu_StepMine_AdsInfo::exitEvent() {
    constexpr double firstLook = 0.5;
    if (stage().seenTime() < openedAt_ + firstLook) return;

    Hide();
    OnExit();
}

}  // namespace pelagor
