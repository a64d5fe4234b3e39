#pragma once

// A thread that does one job after the other, beside the game. It begins with the first.

#include <condition_variable>
#include <deque>
#include <functional>
#include <future>
#include <mutex>
#include <thread>

class Worker {
public:
    Worker() = default;
    Worker(const Worker&) = delete;
    ~Worker(); // after the present job; those behind it are dropped

    std::future<void> add(std::function<void()> job); // done right here when the system has no thread left
    void wait();                                      // for all

private:
    void run();

    std::mutex _mutex;
    std::condition_variable _changed;
    std::deque<std::packaged_task<void()>> _jobs;
    bool _isEnding = false;
    std::thread _thread;
};
