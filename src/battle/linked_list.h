// A list that may change during a walk through it. Items that leave aren't visited any more; those that join are
// visited in the same walk, unless it has come to the last one already. The list doesn't own its items.
//
//     live.ExecuteJudgement([&](IRole& role) { return !hits(role) || --count > 0; });   // false ends the walk
//     for (IRole* role : live.items()) …                                                // where nothing can change it
#pragma once
#include <algorithm>
#include <vector>

namespace pelagor {

template <class T> class PGLinkedList {
public:
    std::size_t size() const { return size_; }
    bool empty() const { return size_ == 0; }
    bool has(const T& item) const { return std::ranges::find(items_, &item) != items_.end(); }
    std::size_t joined() const { return joined_; }           // how many ever came
    const std::vector<T*>& items() const { return items_; }  // holds empty places while a walk is under way

    void add(T& item) {
        items_.push_back(&item);
        ++size_;
        ++joined_;
    }

    bool remove(const T& item) {
        auto place = std::ranges::find(items_, &item);
        if (place == items_.end()) return false;

        --size_;
        if (walks_) *place = nullptr;
        else items_.erase(place);
        return true;
    }

    void clear() {
        size_ = 0;
        if (walks_) std::ranges::fill(items_, nullptr);
        else items_.clear();
    }

    template <class F> void ExecuteJudgement(F goesOn) const {
        Walk walk(*this);
        for (auto at = occupied(0); at < items_.size(); at = occupied(at + 1)) {
            bool isLast = occupied(at + 1) == items_.size();
            if (!goesOn(*items_[at]) || isLast) return;
        }
    }

    template <class F> void each(F use) const {
        ExecuteJudgement([&](T& item) {
            use(item);
            return true;
        });
    }

private:
    // An item that leaves during a walk leaves an empty place, until the last walk is over.
    struct Walk {
        const PGLinkedList& list;
        explicit Walk(const PGLinkedList& list) : list(list) { ++list.walks_; }
        ~Walk() {
            if (--list.walks_ == 0) std::erase(list.items_, nullptr);
        }
    };

    std::size_t occupied(std::size_t from) const {
        while (from < items_.size() && !items_[from]) ++from;
        return from;
    }

    mutable std::vector<T*> items_;
    mutable int walks_ = 0;
    std::size_t size_ = 0;
    std::size_t joined_ = 0;
};

}  // namespace pelagor
