// The ways to sign in.
#pragma once
#include "core/game_message.h"
#include "core/messages.h"

#include <string>

namespace pelagor {

// Servers know them by the same numbers. The game's own accounts and those of iOS are not offered.
enum class ENUM_SignInType { Pelagor = 154, Guest, FB, Google, iOS };

struct SignInTypeExtention {
    static bool ShowPlatform(ENUM_SignInType type) {
        return type >= ENUM_SignInType::Guest && type <= ENUM_SignInType::Google;
    }
    static bool IsKnown(ENUM_SignInType type) {
        return type >= ENUM_SignInType::Pelagor && type <= ENUM_SignInType::iOS;
    }
    static std::string ToShowString(ENUM_SignInType type) {
        if (!IsKnown(type)) return "";

        int place = int(type) - int(ENUM_SignInType::Pelagor);
        return PGGameMessage::GetMessage(Message::AccountKinds + place);
    }
};

}  // namespace pelagor
