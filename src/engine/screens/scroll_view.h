// A window onto content that is larger than itself. Finger and wheel move it, a fling carries on, and the ends give way
// a little.
#pragma once
#include "engine/objects/pointer.h"
#include "engine/screens/layout.h"

namespace pelagor {

class ScrollView : public Arranger, public IPointerDown, public IBeginDrag, public IDrag, public IEndDrag,
                   public IPointerWheel {
public:
    enum class Movement { Free, Elastic, Clamped };

    Ref<Object> content;              // holds the cells
    bool horizontal = false, vertical = true;
    Movement movement = Movement::Elastic;
    float elasticity = 0.1f;          // seconds that the way back takes, about
    Vec2 velocity;                    // units a second
    Event<Vec2> OnChange;             // with the new position()
    static const Fields fields;

    Vec2 position() const;            // of what can't be seen: (0, 0) at the lower left end, (1, 1) at the upper right
    void setPosition(Vec2 position);
    void stop() { velocity = {}; }

    Vec2 preferred(Vec2 room) override;
    Vec2 grows() const override;
    void arrange(Vec2 size) override;
    void lateUpdate() override;
    void disabled() override {
        dragging_ = false;
        velocity = {};
    }
    void OnPointerDown(PointerData&) override { stop(); }
    void OnBeginDrag(PointerData& data) override;
    void OnDrag(PointerData& data) override;
    void OnEndDrag(PointerData&) override { dragging_ = false; }
    void OnPointerWheel(PointerData& data) override;

protected:
    // Every way to move the content ends here; axes that don't scroll keep their place.
    virtual void setContentPosition(Vec2 position);
    Box view() const { return {{}, viewSize_}; }
    Box contentBounds() const;        // in the view; at least as large as that
    Vec2 offsetAfter(Vec2 move) const;  // how far the content would have to come back
    bool dragging() const { return dragging_; }
    void setView(Vec2 size, Vec2 content);  // and the content stays within the ends

private:
    Vec2 roomForContent(Vec2 view) const;
    void coast(float dt);
    void coastAlong(float& place, float& speed, float back, float dt) const;

    Vec2 viewSize_, contentStart_, pointerStart_, last_;
    bool dragging_ = false;
};

}  // namespace pelagor
