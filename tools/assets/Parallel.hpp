#pragma once

// Runs a piece of work for every index, on all cores. The first error ends it and is thrown on.

#include <algorithm>
#include <atomic>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

template <typename Work> void forEachIndex(size_t count, Work work) {
    std::atomic<size_t> next = 0;
    std::exception_ptr error;
    std::mutex mutex;
    auto run = [&] {
        for (size_t index; (index = next++) < count;) {
            try {
                work(index);
            } catch (...) {
                std::lock_guard lock(mutex);
                if (!error) error = std::current_exception();
                next = count;
            }
        }
    };
    std::vector<std::jthread> threads;
    const size_t helpers = std::min<size_t>(count, std::max(1u, std::thread::hardware_concurrency()));
    for (size_t i = 1; i < helpers; ++i) threads.emplace_back(run);
    run();
    threads.clear();
    if (error) std::rethrow_exception(error);
}
