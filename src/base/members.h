// The members of a plain record, in the order in which they stand there. It may have neither a base nor a constructor.
//
//     struct Place { int Line = 0; std::string Name; };
//     withMembers(place, [](auto&... member) { (show(member), ...); });
#pragma once
#include <cstddef>
#include <type_traits>

namespace pelagor {

struct AnyMember {  // fits every member, so the compiler can try how many there are
    template <class T> operator T() const;
};
template <class Record, class... Given> constexpr std::size_t countMembers() {
    if constexpr (requires { Record{Given()..., AnyMember()}; }) return countMembers<Record, Given..., AnyMember>();
    else return sizeof...(Given);
}

#define PG_MEMBERS(count, ...)            \
    else if constexpr (all == count) {    \
        auto& [__VA_ARGS__] = record;     \
        return use(__VA_ARGS__);          \
    }
template <class Record, class Use> auto withMembers(Record& record, Use use) {
    constexpr auto all = countMembers<std::remove_const_t<Record>>();
    static_assert(all < 10 || all == 14, "so many need one more line here");
    if constexpr (all == 0) return use();
    PG_MEMBERS(1, a)
    PG_MEMBERS(2, a, b)
    PG_MEMBERS(3, a, b, c)
    PG_MEMBERS(4, a, b, c, d)
    PG_MEMBERS(5, a, b, c, d, e)
    PG_MEMBERS(6, a, b, c, d, e, f)
    PG_MEMBERS(7, a, b, c, d, e, f, g)
    PG_MEMBERS(8, a, b, c, d, e, f, g, h)
    PG_MEMBERS(9, a, b, c, d, e, f, g, h, i)
    PG_MEMBERS(14, a, b, c, d, e, f, g, h, i, j, k, l, m, n)
}
#undef PG_MEMBERS

}  // namespace pelagor
