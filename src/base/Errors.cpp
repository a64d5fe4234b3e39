#include "base/Errors.hpp"

#include <cstdlib>
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

namespace {
constexpr int MOST = 24;
thread_local void* places[MOST];
thread_local int count = 0;
thread_local const void* lastError = nullptr; // which was thrown there
} // namespace

// In place of the library's own, which it calls: when somebody catches an error, the functions that threw it are gone.
extern "C" void __cxa_throw(void* error, std::type_info* type, void (*destroy)(void*)) {
    static const auto libraryThrow = reinterpret_cast<decltype(&__cxa_throw)>(dlsym(RTLD_NEXT, "__cxa_throw"));
    count = backtrace(places, MOST);
    lastError = error;
    libraryThrow(error, type, destroy);
    std::abort();
}

std::string Errors::thrownIn() {
    const std::exception_ptr current = std::current_exception();
    static_assert(sizeof current == sizeof lastError);
    if (*reinterpret_cast<const void* const*>(&current) != lastError) return {}; // another one was thrown since
    std::string names;
    for (int i = 1; i < count; ++i) { // the first one is the one above
        // A call that never returns may end its function: what comes behind it is another one.
        Dl_info place;
        if (!dladdr(static_cast<char*>(places[i]) - 1, &place) || !place.dli_sname) continue;
        char* name = abi::__cxa_demangle(place.dli_sname, nullptr, nullptr, nullptr);
        names += std::string("\n") + (name ? name : place.dli_sname);
        std::free(name);
    }
    return names;
}
