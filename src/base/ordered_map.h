// A map that keeps its entries in the order in which they came. References to entries stay good until they are erased.
#pragma once
#include <list>
#include <unordered_map>
#include <utility>

namespace pelagor {

template <class Key, class Value>
class OrderedMap {
public:
    // Adds the value unless the key is taken: the first one wins.
    bool tryAdd(const Key& key, Value value) {
        auto [at, isNew] = places_.try_emplace(key);
        if (isNew) at->second = entries_.emplace(entries_.end(), key, std::move(value));
        return isNew;
    }

    // Adds the value or replaces the old one in its place: the last one wins.
    void set(const Key& key, Value value) {
        if (Value* old = find(key)) *old = std::move(value);
        else tryAdd(key, std::move(value));
    }

    Value* find(const Key& key) { return const_cast<Value*>(std::as_const(*this).find(key)); }
    const Value* find(const Key& key) const {
        auto at = places_.find(key);
        return at == places_.end() ? nullptr : &at->second->second;
    }

    // The value, or an empty one: for maps of pointers and numbers.
    Value get(const Key& key) const {
        auto value = find(key);
        return value ? *value : Value();
    }

    bool erase(const Key& key) {
        auto at = places_.find(key);
        if (at == places_.end()) return false;
        entries_.erase(at->second);
        places_.erase(at);
        return true;
    }

    void clear() {
        places_.clear();
        entries_.clear();
    }
    std::size_t size() const { return entries_.size(); }
    bool empty() const { return entries_.empty(); }
    auto begin() { return entries_.begin(); }
    auto end() { return entries_.end(); }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }

    OrderedMap() = default;
    OrderedMap(OrderedMap&&) = default;
    OrderedMap& operator=(OrderedMap&&) = default;
    OrderedMap(const OrderedMap& other) { *this = other; }
    OrderedMap& operator=(const OrderedMap& other) {
        OrderedMap copy;
        for (auto& [key, value] : other) copy.tryAdd(key, value);
        return *this = std::move(copy);
    }

private:
    std::list<std::pair<const Key, Value>> entries_;
    std::unordered_map<Key, typename std::list<std::pair<const Key, Value>>::iterator> places_;
};

}  // namespace pelagor
