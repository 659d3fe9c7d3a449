// What lessons may do to the screen of the teams: find what they point at, and let the player touch only that.
#pragma once
#include "screens/team/team_form.h"

namespace pelagor {

class IUI_TeachingHandler_Troop {
public:
    Event<> OnTeam;                             // a changed team is stored

    void SetBlocksRaycasts(bool blocks);        // off: all but the heroes and their places is out of reach
    void SetBlocksRaycasts_Skill(bool blocks);  // the same for tricks
    void SetReturn(bool reacts);
    void CloseStaticDrag(bool scrolls);
    void CloseStaticDrag_Skill(bool scrolls);

    // Find a card by its code, and give it the focus. None when a filter hides it.
    Ref<Object> FindSolider(int code);
    Ref<Object> FindSkill(int code);
    void SetRoleCanDrag(int code);              // or AllCards
    void SetSkillCanDrag(int code);

    // By place, from 0.
    Ref<Object> GetRolePut(int place);
    Ref<Object> GetSkillPut(int place);
    int FreePlace(CardKind kind) const;         // the first; of a trick, beside a hero who takes it along. None: -1
    void SetRoleCanPut(int place);              // or AllCards
    void SetSkillCanPut(int place);

protected:
    Ref<UIForm_TeamConfig> form_;

private:
    template <class T> Ref<T> part() const;
    Ref<UIMenu_Troop_RoleView> heroes() const;
    Ref<UIMenu_Troop_SkillView> tricks() const;
    Ref<UIToolbar_TeamBench> bench() const;
    void setReach(Object* details, bool isInReach);
};

}  // namespace pelagor
