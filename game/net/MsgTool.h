#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// One message of the connection with the game server.
struct MsgData {
    int32_t cmd = 0;                  // the kind of message, an id of NetAPIDef
    int32_t flow = 0;                 // the number of the request; an answer has that of its request
    std::optional<std::string> data;  // the body; nullopt if the message has none
    bool isSucceed = false;           // set by NetAPI::Parse

    std::string ToString() const;  // "cmd:12817, flow:2"
};

// The 15 bytes before every message, numbers with their high byte first:
// totalLength (the bytes after this field), 'A', 'C', cmd, encryptCode, flow.
struct MsgHeader {
    static constexpr size_t HEADER_LENGTH = 15;
    static constexpr std::string_view FLAG = "AC";

    int32_t totalLength = 0;
    std::array<char, 2> flag = {FLAG[0], FLAG[1]};
    int32_t cmd = 0;
    uint8_t encryptCode = 0;  // a checksum of the payload
    int32_t flow = 0;

    static MsgHeader Parse(std::string_view bytes);
    std::string GetBytes() const;
};

// Turns messages into the bytes of the connection with the game server, and back. Each byte of a body is replaced by
// another one; there is a table of replacements for each direction.
class MsgTool {
public:
    // The received bytes cannot be decoded and were dropped. Later messages may be readable again.
    struct Damaged : std::runtime_error {
        using runtime_error::runtime_error;
    };
    // A frame larger than any message can be: this connection has to end.
    struct Oversized : std::runtime_error {
        using runtime_error::runtime_error;
    };

    MsgTool(const std::vector<uint8_t>& encryptMap, const std::vector<uint8_t>& decryptMap);

    // May be called on any thread. Without `encrypt`, the body stays as it is.
    std::string Encode(const MsgData& message, bool encrypt = true) const;

    // Returns the messages that these bytes complete. The start of an incomplete one is kept for the next call.
    std::vector<MsgData> Decode(std::string_view bytes, bool decrypt = true);

    // Drops the start of an incomplete message. Needed for a new connection, whose first message it would garble.
    void Clear() { buffCache.clear(); }

private:
    MsgData Unpack(const MsgHeader& header, std::string_view payload, bool decrypt) const;

    std::vector<uint8_t> encryptMap;
    std::vector<uint8_t> decryptMap;
    std::string buffCache;
};
