/*
 * Asks the system's list of interfaces, without sending anything, unless the driver's switch has
 * decided already.
 */
#include "platform/net/Network.hpp"

#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>

bool Network::isReachable() const {
    if (_isOff) return !*_isOff;
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return false;
    bool found = false;
    for (const ifaddrs* i = all; i; i = i->ifa_next) {
        const bool isUp = (i->ifa_flags & IFF_RUNNING) && !(i->ifa_flags & IFF_LOOPBACK);
        // An interface may have no address at all, and then ifa_addr is null.
        const int family = i->ifa_addr ? i->ifa_addr->sa_family : AF_UNSPEC;
        found |= isUp && (family == AF_INET || family == AF_INET6);
    }
    freeifaddrs(all);
    return found;
}
