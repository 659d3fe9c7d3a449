/*
 * Runs a numbered piece of work on up to three lasting helper threads plus the calling one. All of
 * them draw part numbers from one shared counter until it reaches the count. The job's fields
 * serve one run at a time, so runs must not overlap or nest.
 */
#include "base/parallel.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace pelagor {

namespace {

// A few threads that wait for work. They never end: the program's exit takes them along.
class Helpers {
public:
    Helpers() {
        int cores = int(std::thread::hardware_concurrency());
        for (int i = 1; i < std::min(cores, 4); ++i) std::thread([this] { help(); }).detach();
    }

    void run(int parts, const std::function<void(int)>& work) {
        {
            std::lock_guard lock(mutex_);
            work_ = &work;
            parts_ = parts;
            next_ = 0;
        }
        wake_.notify_all();
        takeParts(work);
        std::unique_lock lock(mutex_);
        // By now every part is handed out, but helpers may still be in theirs, and they use the
        // caller's function by reference.
        idle_.wait(lock, [this] { return busy_ == 0; });
        work_ = nullptr;
    }

private:
    void takeParts(const std::function<void(int)>& work) { for (int part; (part = next_++) < parts_;) work(part); }

    void help() {
        for (std::unique_lock lock(mutex_);;) {
            wake_.wait(lock, [this] { return work_ && next_ < parts_; });
            // Counted under the same lock as the check, so run can't miss a helper that is about
            // to start.
            ++busy_;
            auto& work = *work_;
            lock.unlock();
            takeParts(work);
            lock.lock();
            if (--busy_ == 0) idle_.notify_one();
        }
    }

    std::mutex mutex_;
    std::condition_variable wake_, idle_;
    const std::function<void(int)>* work_ = nullptr;
    int parts_ = 0, busy_ = 0;
    std::atomic<int> next_ = 0;
};

}  // namespace

void inParallel(int parts, const std::function<void(int)>& work) {
    // Never deleted, because the detached threads go on using its mutex.
    static auto& helpers = *new Helpers;
    helpers.run(parts, work);
}

}  // namespace pelagor
