// Leads a new player through the lessons of one screen, step by step. It lives below the screen and ends with it;
// whatever was covered, locked or stopped is free again then.
#pragma once
#include "engine/objects/operations.h"
#include "presentation/lessons/focus.h"
#include "presentation/lessons/lesson_table.h"
#include "presentation/lessons/skip.h"

#include <set>

namespace pelagor {

class ITeachingManager : public Component {
public:
    void Rigest(const DataUI_Teaching& data);          // begins the lesson

    // Steps may call these, too.
    void SaveEnd();                                    // this lesson doesn't come again
    virtual void Relesase();                           // there are no more lessons here for now

protected:
    static Operations With(std::initializer_list<NamedOperation> own);  // and SaveEnd and Relesase

    virtual void Lead(bool leads);                     // while the player is shown something, nothing else happens
    virtual bool IsReady() const { return true; }      // for the next step
    virtual bool IsPatient() const { return false; }   // waits for things as long as it takes
    virtual Ref<Object> PlaceFor(int /*card*/) { return {}; }  // in the team
    virtual void Free() {}                             // what steps have locked by their calls
    virtual void Skip();

private:
    enum class Sight {
        Ready,    // to be shown
        Known,    // the player has done it already
        Covered,  // something else comes first, however long it takes
        Locked,
        Missing,
    };
    Routine play();
    Routine pgFocus(DataUI_TeachingStep step);
    bool keepsOffering(const DataUI_TeachingStep& step);
    bool nextOrRelease();
    void unlock();
    void note(const std::string& whatHappens) const;   // for authors
    std::optional<Ref<Object>> perform(const std::string& operation);
    Ref<Object> find(const std::string& what);
    Sight look(const DataUI_TeachingStep& step);
    Sight lookAtTarget(const DataUI_TeachingStep& step, const Box& place);
    void openFocus(const DataUI_TeachingStep& step);
    void goOn();                                       // to the next step
    void closeFocus();
    void createSkip();
    void setSkipPosition(ENUM_SkipPosition position) { ui_SkipObj->SetPostion(position); }
    void createSkipWindow();
    void skipWindow_Button(UIMenu_DialogWindow_TeachingSkip::ENUM_SkipButton button);
    void disabled() override { closeFocus(); }

    DataUI_Teaching currentData_;
    std::set<std::string> tried_;                      // on this visit
    bool isPossible_ = true, hasShown_ = false, hasCalled_ = false, isLeading_ = false, isDone_ = false;
    float patience_ = 0;                               // seconds for which a thing may still be locked or missing
    int troubles_ = 0;                                 // before the last press
    Ref<Object> target_;
    Box seenAt_;
    Ref<UI_Teaching_Skip> ui_SkipObj;
    Ref<UIMenu_DialogWindow_TeachingSkip> question_;
};

}  // namespace pelagor
