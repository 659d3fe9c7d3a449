/*
 * Links the objects that a battle makes into one doubly linked list, newest first, so that its end
 * can free whatever is left. Retiring only queues an object; EndFrame unlinks and deletes it, and
 * until then it stays readable.
 */
#include "battle/context.h"

namespace pelagor {

BattleContext::BattleContext(const ConfigTables& tables, IBattleViews& views, std::uint64_t seed)
    : Tables(tables), Views(views), Chance(seed) {}

BattleContext::~BattleContext() {
    while (first_) delete std::exchange(first_, first_->behind_);
}

void BattleContext::own(BattleObject& object) {
    object.behind_ = first_;
    if (first_) first_->before_ = &object;
    first_ = &object;
}

void BattleContext::disown(BattleObject& object) {
    if (object.before_) object.before_->behind_ = object.behind_;
    else first_ = object.behind_;
    if (object.behind_) object.behind_->before_ = object.before_;
}

void BattleContext::Retire(BattleObject* object) {
    if (!std::exchange(object->retired_, true)) retired_.push_back(object);
}

void BattleContext::EndFrame() {
    // Counts by index, because a destructor that retires something makes the vector grow and would
    // invalidate iterators.
    for (std::size_t i = 0; i < retired_.size(); ++i) {  // what ends may retire more
        auto* object = retired_[i];
        disown(*object);
        delete object;
    }
    retired_.clear();
}

}  // namespace pelagor
