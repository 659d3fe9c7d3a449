// What lessons can do on each screen, beyond showing things:
// keep it still meanwhile, and find what has no name of its own.
#pragma once
#include "battle_scene/controls/battle_handler.h"
#include "presentation/lessons/teaching_manager.h"
#include "screens/book/book_handler.h"
#include "screens/buildings/building_handler.h"
#include "screens/home/home_handler.h"
#include "screens/team/team_handler.h"
#include "screens/trade/store_handler.h"
#include "screens/world_map/world_map_handler.h"

namespace pelagor {

// Gives a manager its screen with the real type, so that its operations can call the handler
// directly. Screen has to be set before they run, as they use it without asking whether it is
// there.
template <class T> class TeachingManagerOf : public ITeachingManager {
public:
    using Handler = T;
    Ref<T> Screen;
};

// Steps set locks here one by one, and Free() takes them back together; Lead() moves the camera's
// lock alone.
class TeachingManager_Home : public TeachingManagerOf<MonoUI_HomeHandler> {
public:
    static constexpr std::string_view Scene = "Home";
    static const Operations operations;
    void AskTeaching();  // whether the player wants lessons at all
    void SetCanDrag(bool can);
    // Steps give plain numbers, so the screen's number is turned into the enum here; the list then
    // holds this one exception.
    void SetAllCollider_Off(int except) { Screen->SetBuildingCollider(false, {ENUM_UIScene(except)}); }
    void SetAllCollider_On() { Screen->SetBuildingCollider(true); }

private:
    void Lead(bool leads) override;
    void Free() override;
};

class TeachingManager_Troop : public TeachingManagerOf<MonoUI_TroopCfgHandler> {
public:
    static constexpr std::string_view Scene = "TroopConfig";
    static const Operations operations;
    void SetReturn(bool reacts) { Screen->SetReturn(reacts); }
    void SetBlocksRaycasts(bool blocks);
    void SetBlocksRaycasts_Skill(bool blocks);
    Ref<Object> FindCard(const std::string& code);     // of a hero or a trick; it has the focus from then on
    Ref<Object> FindLevelUp(const std::string& code);  // of this hero

private:
    // More than a search: it also limits where the card may go, until Lead(false).
    Ref<Object> PlaceFor(int card) override;
    void Lead(bool leads) override;
    void Free() override;
};

class TeachingManager_WorldMap : public TeachingManagerOf<MonoUI_WorldMapHandler> {
public:
    // Lessons are chosen by this name: RegistBattleEnd() hands it to SelectData() to ask for one
    // on the map.
    static constexpr std::string_view Scene = "WorldMap";
    static const Operations operations;
    void SetCameraMove(bool moves) { Screen->SetCameraMove(moves); }
    Ref<Object> GetStage(int area, int line, int stage) { return Screen->GetStageTransform(area, line, stage); }
    Ref<Object> GetReward(int area, int line) { return Screen->GetRewardTransform(area, line); }
    Ref<Object> GetCurrentCamera() { return Screen->GetCurrentCamera()->object(); }

private:
    void Lead(bool leads) override;
    void Free() override { SetCameraMove(true); }
};

// The fight waits for its first lesson, and stands still whenever something is shown.
class TeachingManager_Battle : public TeachingManagerOf<MonoUI_BattleHandler> {
public:
    static constexpr std::string_view Scene = "Battle";
    static const Operations operations;
    static void RegistBattleEnd(MonoUI_BattleHandler& handler);  // also where no lesson leads
    void StartGame();
    void MoveCamera(const std::string& name);
    Ref<Object> GetSoliderObject() { return Screen->GetSoliderObject(); }
    Ref<Object> GetSoliderObject_Child(const std::string& name) { return findChild(GetSoliderObject(), name); }
    void Relesase() override;

private:
    // Ready before the start, because a lesson has to start the fight, and again once they fight;
    // in between, from StartGame() until the fight begins, it isn't.
    bool IsReady() const override { return !isStarted_ || Screen->IsFighting(); }
    bool IsPatient() const override { return isStarted_; }
    void Lead(bool leads) override;
    Routine saveOnceTheyFight();
    // Goes from false to true once and stays so, by StartGame() or Relesase(), whichever comes
    // first.
    bool isStarted_ = false;
    // The speed before the lesson stopped the clock; 1 until Lead(true) has noted one.
    float speed_ = 1;
};

// Here and in the two classes below, Lead() and Free() stay those of the base, so nothing is added
// to hold these screens still.
class TeachingManager_Building : public TeachingManagerOf<MonoUI_BuildingHandler> {
public:
    static constexpr std::string_view Scene = "Building_Center";
    static const Operations operations;
    Ref<Object> FindLockTechnology() { return Screen->FindLockTechnology(); }
};

class TeachingManager_Store : public TeachingManagerOf<MonoUI_StoreHandler> {
public:
    static constexpr std::string_view Scene = "Store";
    static const Operations operations;
    Ref<Object> GetMenuObject(int kind) { return Screen->GetMenuObject(kind); }
};

class TeachingManager_Picture : public TeachingManagerOf<MonoUI_PictureHandler> {
public:
    static constexpr std::string_view Scene = "Collections";
    static const Operations operations;
};

}  // namespace pelagor
