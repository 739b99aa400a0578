#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// One message as it travels: which it is, the number of the request it belongs to, and its body, if any. An empty body
// is not the same as none.
struct MsgData {
    int32_t cmd = 0;
    int32_t flow = 0;
    std::optional<std::string> data;
    bool isSucceed = false;  // set by whoever understands the body
};

// The 15 bytes before every message, numbers with their high byte first:
// totalLength (what follows that field), 'A', 'C', cmd, encryptCode, flow.
struct MsgHeader {
    static constexpr size_t HEADER_LENGTH = 15;
    static constexpr std::string_view FLAG = "AC";

    int32_t totalLength = 0;
    std::array<char, 2> flag = {FLAG[0], FLAG[1]};
    int32_t cmd = 0;
    uint8_t encryptCode = 0;
    int32_t flow = 0;

    static MsgHeader Parse(std::string_view bytes);
    std::string GetBytes() const;
};

// Frames for the connection with the game server. Bodies travel with each byte replaced by another, one table for each
// direction.
class MsgTool {
public:
    // A read that makes no sense. The stream may still be in step afterwards.
    struct Damaged : std::runtime_error {
        using runtime_error::runtime_error;
    };
    // A frame larger than any message can be: this connection has to end.
    struct Oversized : std::runtime_error {
        using runtime_error::runtime_error;
    };

    MsgTool(const std::vector<uint8_t>& encryptMap, const std::vector<uint8_t>& decryptMap);

    // Safe on every thread.
    std::string Encode(const MsgData& message) const;

    // The messages that these bytes complete. What is still incomplete waits for the next read.
    std::vector<MsgData> Decode(std::string_view bytes);

    // For a new connection, where the rest of an old frame would put everything out of step.
    void Clear() { buffCache.clear(); }

private:
    MsgData Unpack(const MsgHeader& header, std::string_view payload) const;

    std::vector<uint8_t> encryptMap;
    std::vector<uint8_t> decryptMap;
    std::string buffCache;
};
