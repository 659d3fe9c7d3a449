#include "screens/attic/second_chance.h"

#include "core/game_message.h"
#include "core/messages.h"

namespace pelagor {

void UIMenu_StepMine_AdsInfo::Initial() {
    ClosesOnPress();
    Ref<Text>(child("txt_Title"))->text = PGGameMessage::GetMessage(Message::SecondChanceTitle);
    Ref<Text>(child("txt_Message"))->text = PGGameMessage::GetMessage(Message::SecondChance);
    Ref<Text>(child("txt_Exit"))->text = PGGameMessage::GetMessage(Message::GoHomeButton);

    onClick("btn_Exit", [this] {
        Hide();
        OnExit();
    });
    on(button_->OnPlayAds, [this] {
        Hide();
        OnPlayAds();
    });
}

}  // namespace pelagor
