// Messages to the player from code that knows no screens, such as the connection.
#pragma once
#include "base/delegate.h"

#include <string>

namespace pelagor {

enum class ENUM_HorizontalAnchorType { Left, Middle, Right };
enum class ENUM_VerticalAnchorType { Bottom, Center, Top };

struct DialogPosition {
    ENUM_HorizontalAnchorType HorizontalAnchorType = ENUM_HorizontalAnchorType::Middle;
    ENUM_VerticalAnchorType VerticalAnchorType = ENUM_VerticalAnchorType::Center;
    float ShiftX = 0, ShiftY = 0;
};

// Shows the messages. The layer that knows the screens provides it.
class IPGDialogBridge : public Living {
public:
    Delegate<void()> OnClose;
    virtual void StaticErrorMessageDialog(const std::string& title, const std::string& message,
                                          DialogPosition position) = 0;
};

struct PGDialog {
    static void SetDialogBridge(Ref<IPGDialogBridge> next) { bridge_ = next; }

    // Nothing happens while there are no screens.
    static void StaticErrorMessageDialog(const std::string& title, const std::string& message,
                                         DialogPosition position = {}, Delegate<void()> closeCallBack = {}) {
        if (!bridge_) return;
        bridge_->OnClose = std::move(closeCallBack);
        bridge_->StaticErrorMessageDialog(title, message, position);
    }

private:
    static inline Ref<IPGDialogBridge> bridge_;
};

}  // namespace pelagor
