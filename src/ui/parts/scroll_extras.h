// Spare: more for scroll views: content that fits stays where it is, signs tell of more beyond the ends,
// and lists have pages.
#pragma once
#include "engine/screens/controls.h"
#include "engine/screens/layout_groups.h"
#include "engine/screens/scroll_view.h"

#include <vector>

namespace pelagor {

// What fits into the view stays where it is: it can't be pulled, and doesn't bounce.
class ScrollRect_ElasticClamped : public ScrollView {
protected:
    void setContentPosition(Vec2 position) override;
};

// Signs at both ends of a list, shown while there is more beyond them. They stand beside the scroll view.
class ScrollBoundary : public Component {
public:
    Ref<Object> obj_Min, obj_Max;  // at the bottom or left, at the top or right
    static const Fields fields;

private:
    void lateUpdate() override;
    void disabled() override { show(false, false); }
    void show(bool min, bool max);
    Ref<ScrollView> scrollRect_ = object()->get<ScrollView>();
};

// Pages of a list that scrolls to the side: it comes to rest with its cells in place, and two buttons lead on and back.
// It needs a horizontal layout group on the content, else it leaves the view as it is.
class HorizontalScrollSnap : public Component, public IBeginDrag, public IDrag, public IEndDrag {
public:
    Event<int> OnShowPage;
    Ref<Button> Btn_Next, Btn_Prev;
    static const Fields fields;

    void NextCell() { goBy(1); }
    void PrevCell() { goBy(-1); }
    void GoToIndex(int index);

    void OnBeginDrag(PointerData&) override { dragging_ = true; }
    void OnDrag(PointerData&) override { moveContent(place()); }
    void OnEndDrag(PointerData&) override;

protected:
    virtual void CalculateSnapList();

private:
    void created() override;
    void lateUpdate() override;
    void disabled() override { dragging_ = false; }
    Ref<Object> content() const { return scrollRect_->content; }
    float place() const { return content()->rect.position.x; }
    std::size_t nearest(float x) const;
    float calculateTargetPositionX(int offsetIndex);
    void moveContent(float x);
    void step(float target, float& speed);  // one frame of the way
    void goBy(int pages);
    void goToPosition(float x);
    Routine glide(float target);

    Ref<ScrollView> scrollRect_ = object()->get<ScrollView>();
    bool dragging_ = false;
    float velocity_ = 0;
    std::vector<float> snaps_;  // where the content stands on each page: 0 and then further to the left
    float distance_ = 0;        // from page to page
};

}  // namespace pelagor
