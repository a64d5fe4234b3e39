/*
 * Runs jobs in the order they were added, on a thread of its own. A job's end or exception reaches
 * its future; _mutex guards the queue and _isEnding, and _changed wakes both the thread and
 * wait().
 */
#include "platform/files/Worker.hpp"

#include <system_error>

Worker::~Worker() {
    {
        std::lock_guard lock(_mutex);
        _isEnding = true;
    }
    _changed.notify_all();
    if (_thread.joinable()) _thread.join();
}

std::future<void> Worker::add(std::function<void()> job) {
    std::packaged_task<void()> task(std::move(job));
    std::future<void> result = task.get_future();
    try {
        if (!_thread.joinable()) _thread = std::thread([this] { run(); });
    } catch (const std::system_error&) {
        task();
        return result;
    }
    {
        std::lock_guard lock(_mutex);
        _jobs.push_back(std::move(task));
    }
    _changed.notify_all();
    return result;
}

void Worker::wait() {
    std::unique_lock lock(_mutex);
    _changed.wait(lock, [this] { return _jobs.empty(); });
}

void Worker::run() {
    std::unique_lock lock(_mutex);
    while (true) {
        _changed.wait(lock, [this] { return _isEnding || !_jobs.empty(); });
        // Jobs still queued are dropped with their tasks, and their futures then throw
        // broken_promise.
        if (_isEnding) return;
        auto& job = _jobs.front(); // stays where it is while others are added
        // Unlocked, or add() would have to wait for the job.
        lock.unlock();
        job();
        lock.lock();
        _jobs.pop_front(); // only now: wait() means "all done"
        _changed.notify_all();
    }
}
