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

// The addresses of a host, in the order of the lookup, for which this waits; none when the name has no address.
std::vector<std::string> AddressesOf(const std::string& host);

// The same in the background. The addresses come through the posted actions of the game that asked.
void FindAddresses(const std::string& host, std::function<void(const std::vector<std::string>&)> found);

}  // namespace engine
