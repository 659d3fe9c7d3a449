/*
 * Creates the form of the picture book, fills it a frame later and turns its three events into
 * requests. Each request goes through AskForPower with a callback for the answer, and each
 * callback ends in RefreshData, so the form is worked out anew from the changed data.
 */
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
        // Looked up by ID only once the answer is there, so that EnhancedEnabled already counts
        // the picture just added.
        auto joined = Data().PlayerIllus.FindIlluAsm(group);
        PlayInterface(joined && joined->EnhancedEnabled() ? "stamp" : "picture_set");
        form_->RefreshData();
    };
    // The form counts places from 0 on, the request counts cells from 1 on: place 0 goes out as
    // cell 1.
    UI_DMServerHandler::AskForPower(this, OnSetIlluToAsmCell, added, group, index + 1, picture);
}

void MonoUI_PictureHandler::onRemoveEvent(int group, int index, int picture) {
    auto removed = [this] { form_->RefreshData(); };
    UI_DMServerHandler::AskForPower(this, OnRemoveIlluFromAsmCell, removed, group, index + 1, picture);
}

void MonoUI_PictureHandler::onUpgradeEvent(const Data_Illu& picture) {
    // Level and progress are copied before asking, as the picture may have changed by the time of
    // the answer. At level 2 and 40.6, an answer of 55 reports a gain of 15, and an answer of 0
    // announces level 3.
    int level = picture.CurrentLevel();
    int before = int(picture.CurrentResearchProgress());
    auto studied = [this, level, before](int progress) {
        bool isNextLevel = progress == 0;  // where it begins anew
        if (isNextLevel) UIWin_DialogSystem::Dialog_Center(Message::PictureLevel, {numberText(level + 1)});
        else UIWin_DialogSystem::Dialog_Center(Message::YouAreWiser, {numberText(progress - before)});

        PlayInterface(isNextLevel ? "unlock" : "soldier_experience");
        form_->RefreshData();
    };
    UI_DMServerHandler::AskForPower(this, OnResearchIllu, studied, picture.ID);
}

}  // namespace pelagor
