/*
 * Builds the lines, spawners and gates of a battle map from its plan and leads roles along them. A
 * role walks with a handler that refers to the map, one spawner node and one path, so the map has
 * to outlive its handlers. The handlers report how far their roles have come to the rate of the
 * line, and CalcSpawnerPoint turns that rate into the gate by which soldiers enter. Within a frame
 * the reverse rates must be reset before the reports, and the gates chosen after them.
 */
#include "battle/paths.h"

#include "battle/body.h"

namespace pelagor {

const Way* BattlePushLine::GeneratePathInRandom(Random& random) const {
    return PathList.empty() ? nullptr : &PathList[std::size_t(random.below(0, int(PathList.size())))];
}

const Way* BattlePushLine::GeneratePathInSerial() {
    // The counter runs on and the remainder picks the path: with three paths, four calls give 0,
    // 1, 2 and 0 again.
    return PathList.empty() ? nullptr : &PathList[serial_++ % PathList.size()];
}

const PushSpawnerPoint* BattleSpawnerNode::ActivePushSpawnerPoint() const {
    // Without an open gate active_ is -1, and SpawnPlace falls back to Self.
    return active_ < 0 ? nullptr : &PushOnSpawnerPoints[std::size_t(active_)];
}

const BattleSpawnPlace& BattleSpawnerNode::SpawnPlace() const {
    auto* gate = ActivePushSpawnerPoint();
    return gate ? *gate : Self;
}

void BattleSpawnerNode::UpdatePushRate(PathNodeDirection direction, float rate) {
    if (!PushLine) return;
    // A reverse report lowers both bounds of the rate. After a soldier's 0.6 and a monster's 0.4
    // the line is held up to 0.4, whichever came first.
    if (direction == PathNodeDirection::Forward) PushLine->Rate.UpdateForwardPushRate(rate);
    else PushLine->Rate.UpdateReversePushRate(rate);
}

// Soldiers enter by the furthest gate that the fight has opened.
void BattleSpawnerNode::CalcSpawnerPoint() {
    if (!PushLine) return;

    // The choice starts anew each time, so a gate closes again when the soldiers are pushed back.
    active_ = -1;
    float held = PushLine->Rate.PushRate();
    float best = std::numeric_limits<float>::lowest();
    for (int i = 0; i < int(PushOnSpawnerPoints.size()); ++i) {
        float rate = PushOnSpawnerPoints[std::size_t(i)].PushRate;
        // The line must be held beyond the gate, not just up to it. With gates at 0.3 and 0.6 and
        // 0.5 held, the first one is chosen; at exactly 0.3 none is. Of two gates with equal rates
        // the earlier one wins.
        if (rate <= best || rate >= held) continue;
        best = rate;
        active_ = i;
    }
}

namespace {

// Soldiers walk along a path from its beginning, monsters from its end.
float signOf(PathNodeDirection direction) { return direction == PathNodeDirection::Forward ? 1 : -1; }

// A role on its way. It always walks towards a point a little ahead of it, which moves on when it comes near.
class Character_PathHandler : public ICharacter_PathHandler {
public:
    Character_PathHandler(const BattleMap& map, BattleSpawnerNode& node, const Way& path, PathNodeDirection direction)
        : map_(map), node_(node), path_(path), direction_(direction), sign_(signOf(direction)) {
        // Soldiers start with a rate of 0, monsters with 1, unless the path has no length.
        goTo(direction == PathNodeDirection::Forward ? 0 : path.length());
    }

    int SpawnerIndex() const override { return node_.SpawnerIndex; }
    int SpawnerIndexOf(int camp) const override {
        auto& nodes = camp == PlayerCamp ? map_.SoldierSpawners : map_.MonsterSpawners;
        // Spawners of both camps on one line share its PushLine pointer, which is what is
        // compared. If several match, the first one counts.
        auto node = std::ranges::find(nodes, node_.PushLine, &BattleSpawnerNode::PushLine);
        return node == nodes.end() ? AnySpawner : node->SpawnerIndex;
    }
    Vec3 SpawnerPos() const override { return node_.SpawnPlace().Position; }
    Vec3 SpawnerForwardPos() const override { return node_.SpawnPlace().Forward; }

    float CurrentRateOnPath() const override { return rate_; }
    void UpdatePushRateToSpawnerNode() override { node_.UpdatePushRate(direction_, rate_); }
    bool CheckBarrier(Vec3 from, Vec3 to) const override {
        return std::ranges::any_of(map_.Barriers, [&](auto& barrier) { return barrier.IsBetween(from, to); });
    }

    Vec3 GetCurrentBatterWaypointPosition(Vec3 position, float speedRate, bool& isOutEndWaypoint) override;
    Vec3 GetClosestShiftPositionWaypoint(Vec3 position, int shiftStep) const override {
        // Steps count in the role's own direction: from distance 5, two steps lead a soldier to 7
        // and a monster to 3.
        return path_.pointAt(path_.closestDistance(position) + sign_ * float(shiftStep), PathEnd::Stop);
    }
    void LocateClosestWaypoint(Vec3 position) override { goTo(path_.closestDistance(position)); }
    void LocateNextClosestWaypoint(Vec3 position) override { goTo(path_.closestDistance(position) + sign_); }

private:
    void goTo(float distance) {
        distanceTravelled_ = distance;
        nextWaypoint_ = path_.pointAt(distance, PathEnd::Stop);
        // A path without length gets 0 here instead of a division by zero.
        rate_ = path_.length() > 0 ? distance / path_.length() : 0;
    }

    const BattleMap& map_;
    BattleSpawnerNode& node_;
    // This refers to an element of the line's PathList, so that vector mustn't change once roles
    // walk.
    const Way& path_;
    const PathNodeDirection direction_;
    const float sign_;
    // How far along the path nextWaypoint_ lies, not the role itself. The two differ, since the
    // point runs ahead.
    float distanceTravelled_ = 0;
    float rate_ = 0;
    Vec3 nextWaypoint_;
};

Vec3 Character_PathHandler::GetCurrentBatterWaypointPosition(Vec3 position, float speedRate, bool& isOutEndWaypoint) {
    constexpr float framesPerSecond = 60;               // at which the next two were chosen
    constexpr float speed = 0.15f, closeRange = 0.3f;
    // Scales the constants to the length of the frame. With a frame of 1/60 and a speed rate of 1
    // the step is 1, and the point moves on by 0.15.
    float step = map_.Context.Clock.RestrictedFrame() * speedRate * framesPerSecond;

    float length = path_.length();
    // The rate follows the role's real position, so being pushed or held up shows in what it
    // reports.
    if (length > 0) rate_ = path_.closestDistance(position, rate_ * length) / length;

    isOutEndWaypoint = false;
    // The left side is squared: with a step of 1, near means closer than about 0.55, the root of
    // 0.3.
    if (SquaredDistance(nextWaypoint_, position) < step * closeRange) {
        distanceTravelled_ += sign_ * step * speed;
        nextWaypoint_ = path_.pointAt(distanceTravelled_, PathEnd::Stop);
        // True just for a call that has moved the point past an end: beyond the length for
        // soldiers, below 0 for monsters.
        isOutEndWaypoint = distanceTravelled_ > length || distanceTravelled_ < 0;
    }
    return nextWaypoint_;
}

// Beside a path, and looking along it.
BattleSpawnPlace placeBeside(const Way& path, Vec3 position, PathNodeDirection direction) {
    auto rotation = path.rotationAt(path.closestDistance(position), PathEnd::Stop);
    // Forward is a point, not a direction: the place itself plus one step along the path, or
    // against it for monsters.
    return {position, position + rotation * Vec3(0, 0, signOf(direction))};
}

BattleSpawnPlace placeFacing(Vec3 position, Vec3 point) { return {position, position + normal(point - position)}; }

}  // namespace

BattleMap::BattleMap(BattleContext& context, const BattleMapPlan& plan) : BattleMap(context) {
    SoldierTower = placeFacing(plan.SoldierTower, plan.MonsterTower);
    MonsterTower = placeFacing(plan.MonsterTower, plan.SoldierTower);
    Barriers = plan.Barriers;
    SoulStones = plan.SoulStones;

    // Lines come first, because a monster spawner checks its line number against those that exist
    // and points to one of them.
    for (auto& line : plan.Lines) addLine(line, plan.Beside);
    for (auto& spawner : plan.MonsterSpawners) addMonsterSpawner(spawner);
}

void BattleMap::addLine(const BattleLinePlan& plan, const std::vector<float>& beside) {
    // Lines is a deque, so adding another line leaves the PushLine pointers to earlier ones valid.
    // A vector could move them.
    auto& line = Lines.emplace_back();
    for (float aside : beside) {
        auto points = plan.Middle;
        // Lines lead along x, so a shift in z puts a path beside the middle. With offsets -1, 0
        // and 1 the middle path is index 3 / 2 = 1, so the order of the offsets matters.
        for (auto& point : points) point.z += aside;
        line.PathList.emplace_back(points);
    }

    // Needs at least one offset in beside, or there is no path to take.
    auto& middle = *line.GeneratePathInMiddle();
    auto placeAt = [&](Vec3 position) { return placeBeside(middle, position, PathNodeDirection::Forward); };
    auto& node = SoldierSpawners.emplace_back();
    node.SpawnerIndex = int(SoldierSpawners.size()) - 1;
    node.PushLine = &line;
    node.Self = placeAt(middle.pointAt(0));

    for (auto& gate : plan.Gates) {
        float rate = gate.RateOnPath.value_or(middle.closestTime(gate.At));
        node.PushOnSpawnerPoints.push_back({placeAt(gate.At), rate});
    }
}

void BattleMap::addMonsterSpawner(const BattleSpawnerPlan& plan) {
    auto& node = MonsterSpawners.emplace_back();
    node.SpawnerIndex = int(MonsterSpawners.size()) - 1;
    bool hasLine = plan.Line >= 0 && plan.Line < int(Lines.size());
    // A spawner with a wrong line number stays in the list, so that later ones keep their indices.
    // It has no PushLine, and makeHandler returns none for it.
    if (!hasLine) return;

    node.PushLine = &Lines[std::size_t(plan.Line)];
    auto& middle = *node.PushLine->GeneratePathInMiddle();
    node.Self = placeBeside(middle, plan.At, PathNodeDirection::Reverse);
}

std::vector<int> BattleMap::SoldierSpawerNumbers() const {
    std::vector<int> numbers;
    for (auto& node : SoldierSpawners) numbers.push_back(node.SpawnerIndex);
    return numbers;
}

void BattleMap::ResetSoldierPushPercent() {
    // Going through the soldiers' nodes is enough: addLine gives each line one of them, and
    // monsters report to the same Rate.
    for (auto& node : SoldierSpawners) node.ResetPushPercent();
}

void BattleMap::CalcSoldierSpawnerPoint() {
    for (auto& node : SoldierSpawners) node.CalcSpawnerPoint();
}

BattleSpawnerNode* BattleMap::getSpawnerNode(std::deque<BattleSpawnerNode>& nodes, int index) {
    // An index is the node's place in the list, so a number drawn from the list's size can be
    // looked up like a given one.
    if (index < 0) index = random_.below(0, int(nodes.size()));
    auto node = std::ranges::find(nodes, index, &BattleSpawnerNode::SpawnerIndex);
    return node == nodes.end() ? nullptr : &*node;
}

std::unique_ptr<ICharacter_PathHandler> BattleMap::makeHandler(int spawnerIndex, int camp, bool isMiddle) {
    bool isPlayers = camp == PlayerCamp;
    auto* node = getSpawnerNode(isPlayers ? SoldierSpawners : MonsterSpawners, spawnerIndex);
    if (!node || !node->PushLine) return nullptr;

    auto& line = *node->PushLine;
    auto* path = isMiddle ? line.GeneratePathInMiddle() : line.GeneratePathInRandom(random_);
    if (!path) return nullptr;

    auto direction = isPlayers ? PathNodeDirection::Forward : PathNodeDirection::Reverse;
    // The handler keeps references to these three and copies none of them.
    return std::make_unique<Character_PathHandler>(*this, *node, *path, direction);
}

void BattleMap::setPortal(int spawnerIndex, bool isOpen) {
    for (auto& node : MonsterSpawners)
        if (node.SpawnerIndex == spawnerIndex) node.IsPortalOpen = isOpen;
}

}  // namespace pelagor
