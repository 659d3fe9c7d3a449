// What a message window holds: a text that grows, a text that closes the window when pressed, or lines that rise.
#pragma once
#include "ui/dialogs/dialog_button.h"
#include "ui/user_interface.h"

#include <string>

namespace pelagor {

enum class ENUM_DialogContentType { Normal, ClickConfirm, ButtomToTopLineMarquee };

class IUI_DialogContent : public IUserInterface {
public:
    Event<ENUM_DialogButtonType> OnClose;  // the text was pressed away, or the last line has gone

    virtual void SetContent(const std::string& /*content*/) {}
    virtual void AddContent(const std::string& /*content*/) {}  // right after what is there

    static Ref<IUI_DialogContent> Create(Object* parent, ENUM_DialogContentType type);
};

class UI_DialogContent_Normal : public IUI_DialogContent {
public:
    static constexpr auto Asset = "ui_DialogContent_Normal";
    void SetContent(const std::string& content) override { txt_Content->text = content; }
    void AddContent(const std::string& content) override { txt_Content->text += content; }

private:
    Ref<Text> txt_Content = child("txt_Content");
};

class UI_DialogContent_ClickConfirm : public UI_DialogContent_Normal, public IPointerClick {
    void OnPointerClick(PointerData&) override { OnClose(ENUM_DialogButtonType::Close); }
};

}  // namespace pelagor
