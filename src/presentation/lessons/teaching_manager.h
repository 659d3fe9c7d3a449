// Leads a new player through the lessons of one screen, step by step. It lives below the screen and ends with it; whatever was
// covered, locked or stopped is free again then.
#pragma once
#include "engine/objects/operations.h"
#include "presentation/lessons/focus.h"
#include "presentation/lessons/lesson_table.h"
#include "presentation/lessons/skip.h"

#include <set>

namespace pelagor {

class ITeachingManager : public Component {
public:
    void Rigest(const DataUI_Teaching& data);          // begins it

    // Steps may call these, too.
    void SaveEnd();                                    // it doesn't come again
    virtual void Relesase();                           // there are no more lessons here for now

protected:
    static Operations with(std::initializer_list<NamedOperation> own);  // and those above

    virtual void Lead(bool leads);                     // while the player is shown something, nothing else happens
    virtual bool IsReady() const { return true; }      // for the next step
    virtual bool IsPatient() const { return false; }   // waits for things as long as it takes
    virtual Ref<Object> PlaceFor(int /*card*/) { return {}; }  // in the team
    virtual void Skip();

private:
    enum class Sight {
        Ready,    // to be shown
        Known,    // the player has done it already
        Covered,  // something else comes first, however long it takes
        Locked,
        Missing,
    };
    Routine Play();
    Routine PGFocus(DataUI_TeachingStep step);
    bool NextOrRelease();
    void Note(const std::string& whatHappens) const;   // for authors
    Ref<Object> Find(const std::string& what);
    Sight Look(const DataUI_TeachingStep& step);
    Sight LookAtTarget(const DataUI_TeachingStep& step, const Box& place);
    void OpenFocus(const DataUI_TeachingStep& step);
    void GoOn();                                       // to the next step
    void CloseFocus();
    void CreateSkip();
    void SetSkipPosition(ENUM_SkipPosition position) { ui_SkipObj->SetPostion(position); }
    void CreateSkipWindow();
    void SkipWindow_Button(UIMenu_DialogWindow_TeachingSkip::ENUM_SkipButton button);
    void disabled() override { CloseFocus(); }

    DataUI_Teaching CurrentData_;
    std::set<std::string> tried_;                      // on this visit
    bool isPossible_ = true, hasShown_ = false, isLeading_ = false, isDone_ = false;
    int troubles_ = 0;                                 // before the last press
    Ref<Object> target_;
    Box seenAt_;
    Ref<UI_Teaching_Skip> ui_SkipObj;
    Ref<UIMenu_DialogWindow_TeachingSkip> question_;
};

}  // namespace pelagor
