/*
 * Picks the lesson that is due on a screen and puts a manager below that screen to lead through
 * it. Rigest hands the screen to the manager types, and leads() does the work for the one whose
 * Handler fits. SelectData chooses from the table, both here and when a running manager looks for
 * its next lesson. SkipAll stores a setting of the player that SelectData checks before anything
 * else.
 */
#include "presentation/lessons/teaching_system.h"

#include "config/reading/table_files.h"
#include "core/settings.h"
#include "presentation/lessons/scene_managers.h"

namespace pelagor {

constexpr auto skippedAll = "DontTeaching";

TeachingSystem& TeachingSystem::Instance() {
    static TeachingSystem system;
    return system;
}

TeachingSystem::TeachingSystem() {
    auto source = GameMessageStatics::CreateConfigPackSource();
    table_.LoadNow(*source, ScriptTable_Teaching::FileName);
}

const DataUI_Teaching* TeachingSystem::SelectData(std::string_view scene, const std::set<std::string>& besides) const {
    if (PGPlayerPrefs_WithPlayer::Instance().GetBool(skippedAll, false)) return nullptr;

    const DataUI_Teaching* first = nullptr;
    for (auto& lesson : Datas()) {
        bool isAsked = lesson.UIScene == scene && !besides.contains(lesson.SaveEndKey);
        if (!isAsked || lesson.IsFinished() || !lesson.Holds()) continue;
        // The lowest Priority wins. The comparison is strict, so a tie goes to the lesson that
        // stands first in the table: of 5, 2, 2 the second is taken.
        if (!first || lesson.Priority < first->Priority) first = &lesson;
    }
    return first;
}

void TeachingSystem::SkipAll() {
    PGPlayerPrefs_WithPlayer::Instance().SetBool(skippedAll, true);
    PGPlayerPrefs_WithPlayer::Instance().Save();
}

void TeachingSystem::ClearAllKey() {
    for (auto& lesson : Datas())
        if (!lesson.SaveEndKey.empty()) PGPlayerPrefs_WithPlayer::Instance().DeleteKey(lesson.SaveEndKey);
}

// ---- who leads on which screen ----

template <class Manager> static bool leads(IMonoUIHandler& screen) {
    auto* handler = dynamic_cast<typename Manager::Handler*>(&screen);
    if (!handler) return false;

    auto managersOfLastVisit = allBelow<Manager>(handler->object(), Among::All);
    // Managers of an earlier visit go before a lesson is chosen, so none stays behind even if
    // nothing is due now.
    for (auto& old : managersOfLastVisit) stage().destroy(old->object());
    // Also runs when no lesson follows; managers without such a function are sorted out at compile
    // time.
    if constexpr (requires { Manager::RegistBattleEnd(*handler); }) Manager::RegistBattleEnd(*handler);

    auto lesson = TeachingSystem::Instance().SelectData(Manager::Scene);
    if (!lesson) return false;

    auto manager = stage().create("Lessons", handler->object())->template add<Manager>();
    // Screen has to be set before Rigest, which starts the routine of steps.
    manager->Screen = handler;
    manager->Rigest(*lesson);
    return true;
}

template <class... Manager> struct Managers {
    static_assert((requires { Manager::operations; } && ...), "or else its steps can call nothing");

    // Stops at the first manager that leads. One that fits the screen but has no lesson answers
    // false, and the next type is tried.
    static bool Rigest(IMonoUIHandler& screen) { return (leads<Manager>(screen) || ...); }
    static const Operations* OperationsOf(std::string_view scene) {
        // Stays null if no manager has this scene.
        const Operations* found = nullptr;
        ((Manager::Scene == scene && (found = &Manager::operations)) || ...);
        return found;
    }
    static void RegisterParts() { (registerComponent<Manager>(nameOf<Manager>()), ...); }
};
using AllManagers = Managers<TeachingManager_Home, TeachingManager_Troop, TeachingManager_WorldMap,
                             TeachingManager_Battle, TeachingManager_Building, TeachingManager_Store,
                             TeachingManager_Picture>;

bool TeachingSystem::Rigest(IMonoUIHandler& screen) { return AllManagers::Rigest(screen); }
const Operations* TeachingSystem::OperationsOf(std::string_view scene) { return AllManagers::OperationsOf(scene); }
void TeachingSystem::RegisterParts() {
    AllManagers::RegisterParts();
    REGISTER(MonoUIAnimation_Teaching_Troop);
}

}  // namespace pelagor
