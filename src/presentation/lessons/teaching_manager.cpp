#include "presentation/lessons/teaching_manager.h"

#include "base/log.h"
#include "base/text.h"
#include "config/all_tables.h"
#include "config/heroes/models.h"
#include "config/heroes/roles.h"
#include "config/reading/marked_text.h"
#include "core/code_text.h"
#include "data/data_center.h"
#include "engine/screens/finding.h"
#include "engine/screens/layout.h"
#include "presentation/lessons/teaching_system.h"
#include "ui/dialogs/connect_hold.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/dialogs/toasts.h"
#include "ui/escape_handler.h"
#include "ui/items/payable.h"
#include "ui/scene/scene_state_controller.h"

#include <algorithm>

namespace pelagor {

// ---- one lesson after the other ----

void ITeachingManager::Rigest(const DataUI_Teaching& data) {
    currentData_ = data;
    note("開始新手教學");
    start(play());
}

void ITeachingManager::note(const std::string& whatHappens) const {
    logDebug(whatHappens + ":" + currentData_.SaveEndKey + ",說明:" + currentData_.UIScene);
}

void ITeachingManager::SaveEnd() {
    note("儲存新手教學");
    currentData_.Finish();
}

Routine ITeachingManager::play() {
    do {
        isPossible_ = true;
        hasShown_ = false;

        for (auto& step : currentData_.Steps) {
            if (!step.Call.empty()) {
                perform(step.Call);
                hasCalled_ = true;
            } else if (step.Wait > 0) {
                co_await seconds(step.Wait);
            } else {
                co_await pgFocus(step);
            }

            if (!running()) co_return;
            if (!isPossible_) break;
        }

        unlock();
        tried_.insert(currentData_.SaveEndKey);
        if (isPossible_ && hasShown_) {
            SaveEnd();
            co_await seconds(2);  // to see what came of it
        }
    } while (nextOrRelease());
}

bool ITeachingManager::nextOrRelease() {
    note("確認前往下一步新手教學");
    auto next = TeachingSystem::Instance().SelectData(currentData_.UIScene, tried_);
    if (next) currentData_ = *next;
    else Relesase();
    return next;
}

void ITeachingManager::Relesase() {
    note("釋放新手教學");
    closeFocus();
    unlock();
    stage().destroy(object());
}

// Does nothing unless a step has called an operation: others, such as the settings, lock parts of a screen, too.
void ITeachingManager::unlock() {
    if (std::exchange(hasCalled_, false)) Free();
}

// ---- one step after the other ----

Routine ITeachingManager::pgFocus(DataUI_TeachingStep step) {
    isDone_ = false;
    target_ = nullptr;
    patience_ = 3;
    while (!isDone_ && keepsOffering(step)) co_await nextFrame();
    closeFocus();
    if (!isDone_) co_return;

    // If what was pressed fails at the servers, the lesson comes again another time.
    while (MonoUI_ConnectHold::Instance()->object()->isOn()) co_await nextFrame();
    if (UI_DMServerHandler::Troubles != troubles_) isPossible_ = false;
}

// Something may come in between, such as a notice that has to be answered: then the lesson steps aside, and comes back.
// False once there is nothing to wait for.
bool ITeachingManager::keepsOffering(const DataUI_TeachingStep& step) {
    bool isBusy = isLeading_ && (question_ || stage().input.held);
    if (isBusy) return true;

    auto sight = look(step);
    if (sight == Sight::Ready) {
        if (!isLeading_) openFocus(step);
        return true;
    }

    closeFocus();
    if (sight == Sight::Known) return false;
    if (sight == Sight::Covered) return true;

    patience_ -= stage().unscaledFrameTime();
    if (patience_ > 0 || IsPatient()) return true;

    bool isMissing = sight == Sight::Missing;
    isPossible_ = isMissing || step.May;  // such a step is left out; any other one ends the lesson for now
    if (isMissing && !step.May) logError("找不到" + step.Point + step.Show + step.Drag + "物件");
    return false;
}

void ITeachingManager::goOn() {
    isDone_ = true;
    troubles_ = UI_DMServerHandler::Troubles;
}

// Calls an operation, such as "GetStage 1 1 1", and returns its thing, if any. None: there is no such operation.
std::optional<Ref<Object>> ITeachingManager::perform(const std::string& operation) {
    auto words = split(operation, " ");
    auto operations = kind().operations;
    bool isKnown = operations && std::ranges::count(*operations, words[0], &NamedOperation::name);
    if (!isKnown) return {};

    std::vector<Given> values;
    for (auto& word : std::span(words).subspan(1)) values.push_back({word, {}});
    auto answer = call(object(), words[0], values);
    return answer ? answer->object : Ref<Object>();
}

// Finds a thing by its name, or by an operation that answers with it.
Ref<Object> ITeachingManager::find(const std::string& what) {
    auto answer = perform(what);
    return answer ? *answer : thingCalled(what);
}

ITeachingManager::Sight ITeachingManager::look(const DataUI_TeachingStep& step) {
    auto scenes = Mono_SceneStateController::Instance;
    bool isLoading = scenes && scenes->IsLoading;
    bool isTold = !isLeading_ && TheOnly<MonoUI_Dialog_Center>()->IsShowing();  // one thing after the other
    if (isLoading || isTold || !IsReady()) return Sight::Covered;

    auto what = step.Point + step.Show + step.Drag;  // a step has only one of them, or none
    if (what.empty()) {
        bool hasNotice = bool(getBelow<UIMenu_DialogWindow>(RootCanvas()));
        return hasNotice ? Sight::Covered : Sight::Ready;
    }

    bool pulls = !step.Drag.empty();
    if (pulls && !DataUI_Teaching::IsWaiting(CodeDataToInt(step.Drag))) return Sight::Known;

    if (!target_ || !target_->active()) target_ = find(pulls ? "FindCard " + what : what);
    auto place = target_ ? pixelsOf(*target_) : std::nullopt;
    if (!place) return Sight::Missing;
    if (isLeading_ && !step.Show.empty()) return Sight::Ready;
    return lookAtTarget(step, *place);
}

ITeachingManager::Sight ITeachingManager::lookAtTarget(const DataUI_TeachingStep& step, const Box& place) {
    constexpr float still = 4;  // pixels in a frame: some things never rest
    bool moves = length(place.center() - seenAt_.center()) > still;
    seenAt_ = place;

    if (!step.Point.empty()) {
        auto toggle = target_->get<Toggle>();
        if (toggle && toggle->isSet()) return Sight::Known;

        auto control = getBelow<Control>(target_);
        bool canBePressed = !control || (control->reacts() && IsPayable(*control));
        if (!canBePressed) return Sight::Locked;
    }

    if (moves && !isLeading_) return Sight::Covered;
    return whereToPress(*target_) ? Sight::Ready : Sight::Covered;
}

// ---- what the player sees of a step ----

static std::string faceOf(const std::string& name) {
    for (auto& hero : Data().Tables.BasicSoldiers.GetFirstPhaseRoles()) {
        if (hero->Name() != name) continue;
        auto model = Data().Tables.BasicModels.GetModel(hero->ModelCode());
        if (model) return model->GetBustName();
    }
    return {};
}

void ITeachingManager::Lead(bool leads) {
    auto escape = MonoUI_System_EscapeHandler::Instance;
    if (leads) escape->Block(*this);
    else escape->Unblock(*this);
}

void ITeachingManager::openFocus(const DataUI_TeachingStep& step) {
    using Focus = MonoUI_Teaching_Focus;
    isLeading_ = hasShown_ = true;
    Lead(true);

    auto focus = Focus::Instance();
    focus->OpenMask(step.Tint);
    focus->ShowFocus(target_, step.Size, step.Offset);
    if (step.Drag.empty()) {
        auto counts = step.Point.empty() ? Focus::Any : Focus::Focus;
        focus->SetClick(counts, bind(this, &ITeachingManager::goOn));
    } else {
        int card = CodeDataToInt(step.Drag);
        focus->ShowPull(PlaceFor(card));
        focus->SetClick(Focus::Focus, nullptr);  // the lesson goes on when the team is stored
    }

    focus->ShowDescription({currentData_.By, ResolveMessages(step.Say), faceOf(currentData_.By), step.Side});
    createSkip();
}

void ITeachingManager::closeFocus() {
    if (!std::exchange(isLeading_, false)) return;
    Lead(false);
    MonoUI_Teaching_Focus::Instance()->CloseTeching();
    if (ui_SkipObj) ui_SkipObj->DestroyMe();
    if (question_) question_->DestroyMe();
}

// ---- the early end of a lesson ----

void ITeachingManager::createSkip() {
    ui_SkipObj = CreateNewScreen<UI_Teaching_Skip>(RootCanvas());
    ui_SkipObj->OnSkip = bind(this, &ITeachingManager::createSkipWindow);
    setSkipPosition(ENUM_SkipPosition::Auto);
    rebuildNow(ui_SkipObj->RootUI());

    bool isInTheWay = MonoUI_Teaching_Focus::Instance()->NeedsPlaceOf(ui_SkipObj->RootUI());
    if (isInTheWay) setSkipPosition(ENUM_SkipPosition::TopLeft);
}

void ITeachingManager::createSkipWindow() {
    auto& speaker = currentData_.By;
    auto answered = bind(this, &ITeachingManager::skipWindow_Button);
    question_ = UIMenu_DialogWindow_TeachingSkip::Popup(speaker, faceOf(speaker), answered);
}

void ITeachingManager::skipWindow_Button(UIMenu_DialogWindow_TeachingSkip::ENUM_SkipButton button) {
    question_ = nullptr;  // the window closes by itself
    if (button == UIMenu_DialogWindow_TeachingSkip::SkipAll) TeachingSystem::Instance().SkipAll();
    if (button != UIMenu_DialogWindow_TeachingSkip::Cancel) Skip();
}

void ITeachingManager::Skip() {
    note("跳過新手教學");
    SaveEnd();
    Relesase();
}

Operations ITeachingManager::With(std::initializer_list<NamedOperation> own) {
    Operations all{{"SaveEnd", &ITeachingManager::SaveEnd}, {"Relesase", &ITeachingManager::Relesase}};
    all.insert(all.end(), own);
    return all;
}

}  // namespace pelagor
