#include "app/Offered.hpp"

#include "app/Config.hpp"
#include "app/Main.hpp"
#include "platform/services/Services.hpp"

using Config::CONFIG;

namespace {
const Services& services() {
    return Main::instance().services();
}
} // namespace

bool Offered::purchases() {
    return services().isPhone || services().store->isSupported();
}
bool Offered::policy() {
    return account() || !CONFIG.terms.empty() || !CONFIG.policy.empty();
}
bool Offered::account() {
    return services().isPhone || !CONFIG.backend.empty();
}
bool Offered::support() {
    return services().isPhone || !CONFIG.support.empty();
}
