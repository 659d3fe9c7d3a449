// A row of toggles of which one is chosen: menus, marks, tabs, pages.
// It tells each choice exactly once, be it the player's or the code's.
//
// What there is to choose comes from records.
// The asset has as many toggles as it likes, at least one; further ones are copies:
//
//     auto marks = ScreenOver<ToggleStrip>(child("uiToolbar_Store_Mark").object);
//     marks->OnSelect = bind(this, &UIForm_Store::onMarkEvent);
//     marks->SetData({{3, "Every day"}, {5, "Buildings"}, {.ID = 6, .Title = "Later", .IsLocked = true}});
//     // the first one is selected now
//
// Or else the asset has them all, each with a name of its own:
//
//     tabs->Use({{int(Page::Info), "toggle_Info"}, {int(Page::Research), "toggle_Research"}});
//     tabs->Select(int(Page::Info));
#pragma once
#include "ui/user_interface.h"

#include <vector>

namespace pelagor {

class ToggleStrip : public IUserInterface {
public:
    struct Entry {
        int ID = 0;
        std::string Title;      // on the toggle's first text; empty: as the asset has it
        bool IsNew = false;     // shows its "img_New"
        bool IsLocked = false;  // can't be pressed, but code may select it; ToggleFocusLockMain on the toggle shows it
        std::string Icon;       // on its "img_Icon"
    };
    struct Named {
        int ID = 0;
        std::string_view Toggle;
    };
    static constexpr int None = -1;

    Event<int> OnSelect;        // another one than before
    Event<int> OnLockedPress;   // to say why it is locked

    void SetData(const std::vector<Entry>& entries);
    void Use(const std::vector<Named>& toggles);  // those that the asset doesn't have are left out
    void Select(int id);                          // nothing for one that isn't there
    int Selected() const { return selected_; }
    Ref<Object> ToggleOf(int id);                 // none for one that isn't there

    void SetActive(int id, bool active);          // whether it is seen
    void SetNew(int id, bool isNew);
    void SetLocked(int id, bool isLocked);

private:
    struct Place {
        int ID = None;
        Ref<Toggle> toggle;
        bool isLocked = false;
    };
    void add(int id, Ref<Toggle> toggle);
    void makeToggles(std::size_t count);
    void show(const Entry& entry, Object* toggle);
    Place* find(int id);
    void changed(std::size_t place, bool on);
    void pressed(std::size_t place);

    std::vector<Place> places_;
    int selected_ = None;
};

}  // namespace pelagor
