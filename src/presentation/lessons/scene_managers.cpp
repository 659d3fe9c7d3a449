/*
 * Carries out what lessons ask of particular screens, and keeps those screens still meanwhile. The
 * operations lists tie the names used in lesson steps to methods, many of which pass on to Screen.
 * Lead() holds a screen while a lesson leads and lets it go afterwards, following the shared part
 * in ITeachingManager; Free() undoes locks that steps may have set. The fight differs: it waits
 * until a lesson or Relesase() starts it, and isStarted_ keeps that from happening twice.
 */
#include "presentation/lessons/scene_managers.h"

#include "core/clock.h"
#include "core/code_text.h"
#include "core/messages.h"
#include "engine/objects/space.h"
#include "engine/screens/finding.h"
#include "presentation/lessons/teaching_system.h"
#include "ui/dialogs/dialog_system.h"

namespace pelagor {

// ---- the island ----

const Operations TeachingManager_Home::operations =
    With({{"AskTeaching", &TeachingManager_Home::AskTeaching},
          {"SetCanDrag", &TeachingManager_Home::SetCanDrag},
          {"SetAllCollider_Off", &TeachingManager_Home::SetAllCollider_Off},
          {"SetAllCollider_On", &TeachingManager_Home::SetAllCollider_On}});

// Doesn't wait for the answer: the next lesson begins only when nothing lies over the island.
void TeachingManager_Home::AskTeaching() {
    using Answer = DataUI_DialogWindow_Button;
    auto no = Answer::GetData(ENUM_DialogButtonType::Cancel, Message::LookMyselfButton);
    auto yes = Answer::GetData(ENUM_DialogButtonType::Confirm, Message::ShowMeButton);
    std::vector answers{no, yes};

    // Before the answer, so that the question counts as asked even if the game ends meanwhile.
    SaveEnd();
    auto answered = [self = Ref(this), no](Answer::Ref answer) {
        if (answer != no) return;
        TeachingSystem::Instance().SkipAll();
        self->Relesase();  // self has gone already if no other lesson waits
    };
    DialogText question{Message::ShowRoundTitle, Message::ShowRound};
    UIWin_DialogSystem::Dialog_Window(question, always(answered), MustAnswer, answers);
}

void TeachingManager_Home::SetCanDrag(bool can) {
    Screen->SetCameraMove(can);
    Screen->SetAdsCollider(can);
}

void TeachingManager_Home::Free() {
    // Together these undo SetCanDrag() and SetAllCollider_Off(), whether or not a step has used
    // them.
    SetCanDrag(true);
    SetAllCollider_On();
}

void TeachingManager_Home::Lead(bool leads) {
    ITeachingManager::Lead(leads);
    Screen->SetCameraMove(!leads);
}

// ---- the camp ----

const Operations TeachingManager_Troop::operations =
    With({{"SetReturn", &TeachingManager_Troop::SetReturn},
          {"SetBlocksRaycasts", &TeachingManager_Troop::SetBlocksRaycasts},
          {"SetBlocksRaycasts_Skill", &TeachingManager_Troop::SetBlocksRaycasts_Skill},
          {"FindCard", &TeachingManager_Troop::FindCard},
          {"FindLevelUp", &TeachingManager_Troop::FindLevelUp}});

// True is the usual state that Free() restores, and it goes to both calls alike, though the second
// sounds like the opposite.
void TeachingManager_Troop::SetBlocksRaycasts(bool blocks) {
    Screen->SetBlocksRaycasts(blocks);
    Screen->CloseStaticDrag(blocks);
}

void TeachingManager_Troop::SetBlocksRaycasts_Skill(bool blocks) {
    Screen->SetBlocksRaycasts_Skill(blocks);
    Screen->CloseStaticDrag_Skill(blocks);
}

// The digits before the last six tell the kind: 7'000'012 / 1'000'000 leaves 7, which is compared
// with the group.
static bool isTrick(int code) { return code / 1'000'000 == int(ENUM_PGGroupType::Skill); }

Ref<Object> TeachingManager_Troop::FindCard(const std::string& text) {
    int code = CodeDataToInt(text);
    return isTrick(code) ? Screen->FindSkill(code) : Screen->FindSolider(code);
}

Ref<Object> TeachingManager_Troop::FindLevelUp(const std::string& code) {
    // FindCard() is called for its effect too: the card takes the focus, so the button found is
    // the one for it.
    return FindCard(code) ? thingCalled("btn_UpgradeLevel") : nullptr;
}

// Lets the card be put on a free place only, because elsewhere another one would have to leave.
Ref<Object> TeachingManager_Troop::PlaceFor(int card) {
    if (isTrick(card)) {
        int place = Screen->FreePlace(CardKind::Skill);
        Screen->SetSkillCanPut(place);
        return Screen->GetSkillPut(place);
    }

    int place = Screen->FreePlace(CardKind::Role);
    Screen->SetRoleCanPut(place);
    return Screen->GetRolePut(place);
}

void TeachingManager_Troop::Lead(bool leads) {
    ITeachingManager::Lead(leads);
    // PlaceFor() may set its limit while the lesson leads, so the limit is lifted only once it
    // lets go.
    if (leads) return;

    Screen->SetRoleCanPut(AllCards);
    Screen->SetSkillCanPut(AllCards);
}

void TeachingManager_Troop::Free() {
    SetReturn(true);
    SetBlocksRaycasts(true);
    SetBlocksRaycasts_Skill(true);
}

// ---- the map ----

const Operations TeachingManager_WorldMap::operations =
    With({{"SetCameraMove", &TeachingManager_WorldMap::SetCameraMove},
          {"GetStage", &TeachingManager_WorldMap::GetStage},
          {"GetReward", &TeachingManager_WorldMap::GetReward},
          {"GetCurrentCamera", &TeachingManager_WorldMap::GetCurrentCamera}});

void TeachingManager_WorldMap::Lead(bool leads) {
    ITeachingManager::Lead(leads);
    SetCameraMove(!leads);
}

// ---- a fight ----

const Operations TeachingManager_Battle::operations =
    With({{"StartGame", &TeachingManager_Battle::StartGame},
          {"MoveCamera", &TeachingManager_Battle::MoveCamera},
          {"GetSoliderObject", &TeachingManager_Battle::GetSoliderObject},
          {"GetSoliderObject_Child", &TeachingManager_Battle::GetSoliderObject_Child}});

void TeachingManager_Battle::RegistBattleEnd(MonoUI_BattleHandler& handler) {
    handler.OnCheckRestartTutorial = nullptr;
    // Asked when the handler calls it, not now, because winning can change which lesson of the map
    // holds.
    handler.OnVictory = [] { return bool(TeachingSystem::Instance().SelectData(TeachingManager_WorldMap::Scene)); };
}

void TeachingManager_Battle::StartGame() {
    // A second call changes nothing, so the fight isn't started twice, nor the end saved twice.
    if (std::exchange(isStarted_, true)) return;
    Screen->StartGame();
    start(saveOnceTheyFight());
}

// Not at once: the connection may break before the fight begins, and then the lesson has to come again.
Routine TeachingManager_Battle::saveOnceTheyFight() {
    while (!Screen->IsFighting()) co_await nextFrame();
    SaveEnd();
}

void TeachingManager_Battle::Relesase() {
    // Marks the fight as started, too, so a StartGame() step that still comes does nothing.
    if (!std::exchange(isStarted_, true)) Screen->StartGame();  // or the fight would never begin
    ITeachingManager::Relesase();
}

void TeachingManager_Battle::MoveCamera(const std::string& name) {
    // If nothing has that name, the camera stays.
    if (auto thing = thingCalled(name)) Screen->MoveCamera(worldPosition(*thing));
}

void TeachingManager_Battle::Lead(bool leads) {
    ITeachingManager::Lead(leads);
    // Before the clock is stopped, or 0 would be remembered. At double speed, speed_ becomes 2,
    // the clock goes to 0 and then back to 2, or to 1 if the screen is no longer active.
    if (leads) speed_ = PGTime::TimeScale();

    bool isHere = Screen->object()->active();  // or else the next scene would run as fast
    float usual = isHere ? speed_ : 1;
    PGTime::SetTimeScale(leads ? 0 : usual);
    // Reads the scale just set, so it has to come after.
    Screen->OnSpeeding(PGTime::TimeScale());  // the servers' clock follows, while they fight
}

// ---- buildings, and the store ----

const Operations TeachingManager_Building::operations =
    With({{"FindLockTechnology", &TeachingManager_Building::FindLockTechnology}});
const Operations TeachingManager_Store::operations = With({{"GetMenuObject", &TeachingManager_Store::GetMenuObject}});
// Adds no operations of its own.
const Operations TeachingManager_Picture::operations = With({});

}  // namespace pelagor
