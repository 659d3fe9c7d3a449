// A list of any length with as many cells as can be seen. While it scrolls, cells that leave at one end come back at
// the other.
//
//     list->provideData += bind(this, &UIMenu_Mail::provideDataEvent);  // (cell, index): fills the cell, or hides it
//     list->setTotal(int(mails.size()));
//     list->refill();
#pragma once
#include "engine/screens/scroll_view.h"

#include <string>
#include <utility>

namespace pelagor {

class RecyclingList : public ScrollView {
public:
    std::string cell;                  // what its cells are copies of: a child of the content, or else an asset
    int columns = 0;                   // side by side; 0: as many as fit
    float gap = 16;
    Event<Object*, int> provideData;   // the cell is active when it comes, and may still show another entry
    static const Fields fields;

    int total() const { return total_; }
    void setTotal(int total) { total_ = total; }  // shows with the next refill or refresh
    void refill(int from = 0);         // from this cell on
    void refresh();                    // asks again for those that can be seen, and leaves the list where it is
    void scrollTo(int index, float speed);  // units a second
    void moveTo(float part);           // at once: 0 is the start, 1 the end
    std::vector<Ref<Object>> cells() const;  // that are in use

    Vec2 preferred(Vec2 room) override;
    void arrange(Vec2 size) override;

protected:
    void setContentPosition(Vec2 position) override;

private:
    struct Cell { Ref<Object> object; int index = -1; };  // -1: not in use
    Ref<Object> makeCell();
    void measure(Vec2 view);
    Box placeOf(int index) const;      // from the content's upper left corner, downwards
    Vec2 positionOf(int index) const;  // of the content, when this cell is the first to be seen
    std::pair<int, int> inSight() const;  // the first cell, and the one behind the last
    void show(bool again);
    bool showCell(int index, bool again);
    Cell* freeCell();
    Routine glide(int index, float speed);
    static float& along(Vec2& v, bool horizontal) { return horizontal ? v.x : v.y; }

    std::vector<Cell> cells_;
    Ref<Object> pattern_;
    Ref<Running> gliding_;
    int total_ = 0;
    int sideBySide_ = 1;
    int from_ = -1;                    // the cell that must be seen, until the player moves the list
    Vec2 cellSize_, start_;
    bool busy_ = false;
};

}  // namespace pelagor
