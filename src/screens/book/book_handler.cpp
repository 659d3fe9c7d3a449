#include "screens/book/book_handler.h"

#include "base/numbers.h"
#include "core/messages.h"
#include "data/data_center.h"
#include "data/player_illustrations.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

Routine MonoUI_PictureHandler::ie_SetupData() {
    form_ = CreateScreen<UIForm_Picture>(object());
    on(form_->OnAdd, &MonoUI_PictureHandler::onAddEvent);
    on(form_->OnRemove, &MonoUI_PictureHandler::onRemoveEvent);
    on(form_->OnUpgrade, &MonoUI_PictureHandler::onUpgradeEvent);
    co_await nextFrame();  // the form and its first chapter would make one frame long
    form_->ShowChapters();
    InitialEnd();
}

void MonoUI_PictureHandler::onAddEvent(int group, int index, int picture) {
    auto added = [this, group] {
        auto joined = Data().PlayerIllus.FindIlluAsm(group);
        PlayInterface(joined && joined->EnhancedEnabled() ? "stamp" : "picture_set");
        form_->RefreshData();
    };
    UI_DMServerHandler::AskForPower(this, OnSetIlluToAsmCell, added, group, index + 1, picture);
}

void MonoUI_PictureHandler::onRemoveEvent(int group, int index, int picture) {
    UI_DMServerHandler::AskForPower(this, OnRemoveIlluFromAsmCell, [this] { form_->RefreshData(); }, group, index + 1, picture);
}

void MonoUI_PictureHandler::onUpgradeEvent(const Data_Illu& picture) {
    auto studied = [this, level = picture.CurrentLevel(), before = int(picture.CurrentResearchProgress())](int progress) {
        if (progress) UIWin_DialogSystem::Dialog_Center(Message::YouAreWiser, {numberText(progress - before)});
        else UIWin_DialogSystem::Dialog_Center(Message::PictureLevel, {numberText(level + 1)});
        PlayInterface(progress ? "soldier_experience" : "unlock");
        form_->RefreshData();
    };
    UI_DMServerHandler::AskForPower(this, OnResearchIllu, studied, picture.ID);
}

}  // namespace pelagor
