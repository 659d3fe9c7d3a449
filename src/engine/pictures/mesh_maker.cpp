/*
 * Makes meshes when they are first wanted, at once or on a worker thread. mesh() makes a missing
 * one on the spot, while hasMesh() only queues an order and tells whether the mesh is there. The
 * worker takes orders one by one and posts each result, and the posted function fills the slot. So
 * work() itself writes no slot, and the lock guards just the queue and the running flag.
 */
#include "base/main_thread.h"
#include "engine/objects/stage.h"
#include "engine/pictures/shapes.h"

#include <deque>
#include <future>
#include <mutex>
#include <optional>
#include <utility>

namespace pelagor {

static std::shared_ptr<const ShapeGroups> shapeGroups() {
    static const auto none = std::make_shared<const ShapeGroups>();
    auto groups = stage().assets.load<ShapeGroups>("Shapes");
    return groups ? groups : none;
}

// Makes the meshes that scenes need for the first time, on another thread, because the largest take longer than a
// frame.
class MeshMaker {
public:
    ~MeshMaker() { finish(); }

    void add(const Shapes& shapes, Detail detail) {
        std::lock_guard guard(lock_);
        // The groups are loaded by the caller and travel with the order, so the worker need not
        // ask the stage.
        orders_.push_back({shapes, detail, shapeGroups()});
        if (std::exchange(works_, true)) return;
        // Replacing the old future waits for its task. That task cannot need the lock any more, as
        // its last next() has set works_ to false.
        thread_ = std::async(std::launch::async, [this] { work(); });
    }

    void finish() {
        {
            std::lock_guard guard(lock_);
            // Dropped orders are unmarked, so that hasMesh() can order them again.
            for (auto& order : orders_) slotOf(order).comes = false;
            orders_.clear();
        }
        // Waits without the lock, because the worker needs it in next() to find the queue empty.
        if (thread_.valid()) thread_.wait();
    }

private:
    struct Order {
        Shapes shapes;
        Detail detail;
        std::shared_ptr<const ShapeGroups> groups;
    };

    static Shapes::Slot& slotOf(const Order& order) { return (*order.shapes.meshes_)[size_t(order.detail)]; }

    std::optional<Order> next() {
        std::lock_guard guard(lock_);
        works_ = !orders_.empty();
        if (!works_) return {};

        Order order = std::move(orders_.front());
        orders_.pop_front();
        return order;
    }

    void work() {
        while (auto order = next()) {
            auto mesh = order->shapes.make(order->detail, *order->groups);
            auto handOver = [order = std::move(*order), mesh] {
                auto& slot = slotOf(order);
                if (!slot.mesh) slot.mesh = mesh;  // mesh() may have made it meanwhile
            };
            post(std::move(handOver));
        }
    }

    std::mutex lock_;
    std::deque<Order> orders_;
    bool works_ = false;
    std::future<void> thread_;
};

static MeshMaker& meshMaker() {
    static MeshMaker maker;
    return maker;
}

void finishMeshes() { meshMaker().finish(); }

const Mesh& Shapes::mesh(Detail detail) const {
    auto& slot = (*meshes_)[size_t(detail)];
    if (!slot.mesh) slot.mesh = make(detail, *shapeGroups());
    return *slot.mesh;
}

bool Shapes::hasMesh(Detail detail) const {
    auto& slot = (*meshes_)[size_t(detail)];
    // The mark is set with the first order, so asking again in later frames queues nothing twice.
    if (!slot.mesh && !std::exchange(slot.comes, true)) meshMaker().add(*this, detail);
    return bool(slot.mesh);
}

}  // namespace pelagor
