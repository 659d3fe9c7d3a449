// Who attacks a role, and which of the places around it each of them has.
#pragma once
#include <map>
#include <set>
#include <vector>

namespace pelagor {

class IRole;

class Attackers {
public:
    explicit Attackers(IRole& role) : role_(role) {}

    void Add(const IRole& attacker);
    void Remove(const IRole& attacker);
    int Count() const { return int(attackers_.size()); }
    int PlaceOf(const IRole& attacker);  // gives it a free place if it has none yet
    void Move(const IRole& attacker, int place);

private:
    IRole& role_;
    std::set<int> attackers_;            // by instance
    std::map<int, int> places_;          // by attacker: also of those who are still on their way
    std::vector<int> freePlaces_;
};

}  // namespace pelagor
