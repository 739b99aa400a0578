#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace engine {

// One end of a connection: a numeric address, as IPv4 or IPv6, and a port.
struct EndPoint {
    std::string address;
    uint16_t port = 0;

    std::string Text() const;  // "127.0.0.1:80", "[::1]:80"
    bool operator==(const EndPoint&) const = default;
};

// Looks up the addresses of a host and waits for them. Empty when the name has no address.
std::vector<std::string> AddressesOf(const std::string& host);

// Looks up the addresses of a host in the background. `found` is called on the main thread, from the ActionQueue of the
// game that asked, and not at all when that game has ended.
void FindAddresses(const std::string& host, std::function<void(const std::vector<std::string>&)> found);

}  // namespace engine
