#include "game/net/MsgTool.h"

#include "engine/core/Format.h"
#include "engine/core/Log.h"

namespace {

// In bytes. A message of many empty records takes fifty times as much memory once it is parsed.
constexpr int64_t MaxPayload = 8 << 20;
constexpr size_t LengthSize = 4;  // bytes of totalLength, and of the body's length at the start of a payload
constexpr int32_t CountedHeader = MsgHeader::HEADER_LENGTH - LengthSize;  // header bytes that totalLength includes

void Put(std::string& out, int32_t value)
{
    for (int shift = 24; shift >= 0; shift -= 8) out += char(uint32_t(value) >> shift);
}

int32_t Get(std::string_view bytes, size_t at)
{
    uint32_t value = 0;
    for (size_t i = at; i < at + 4; ++i) value = value << 8 | uint8_t(bytes[i]);
    return int32_t(value);
}

}  // namespace

std::string MsgData::ToString() const { return engine::Format("cmd:{0}, flow:{1}", cmd, flow); }

MsgHeader MsgHeader::Parse(std::string_view bytes)
{
    return {Get(bytes, 0), {bytes[4], bytes[5]}, Get(bytes, 6), uint8_t(bytes[10]), Get(bytes, 11)};
}

std::string MsgHeader::GetBytes() const
{
    std::string bytes;
    Put(bytes, totalLength);
    bytes.append(flag.data(), flag.size());
    Put(bytes, cmd);
    bytes += char(encryptCode);
    Put(bytes, flow);
    return bytes;
}

MsgTool::MsgTool(const std::vector<uint8_t>& encryptMap, const std::vector<uint8_t>& decryptMap)
    : encryptMap(encryptMap), decryptMap(decryptMap)
{
    if (encryptMap.size() != 256 || decryptMap.size() != 256) throw std::invalid_argument("a map needs 256 bytes");
}

std::string MsgTool::Encode(const MsgData& message, bool encrypt) const
{
    MsgHeader header{.totalLength = CountedHeader, .cmd = message.cmd, .flow = message.flow};
    if (!message.data) return header.GetBytes();

    std::string payload;
    payload.reserve(LengthSize + message.data->size());
    Put(payload, int32_t(message.data->size()));
    payload += *message.data;
    header.totalLength += int32_t(payload.size());
    if (!encrypt) return header.GetBytes() + payload;
    for (char& byte : payload) {
        header.encryptCode -= uint8_t(byte);
        byte = char(encryptMap[uint8_t(byte)]);
    }
    return header.GetBytes() + payload;
}

std::vector<MsgData> MsgTool::Decode(std::string_view bytes, bool decrypt)
{
    buffCache += bytes;
    std::vector<MsgData> frames;
    std::string_view rest = buffCache;
    while (rest.size() >= MsgHeader::HEADER_LENGTH) {
        auto header = MsgHeader::Parse(rest);
        if (std::string_view(header.flag.data(), header.flag.size()) != MsgHeader::FLAG) {
            engine::Log::Error("校验码 'A''C'验证失败");
            Clear();
            return frames;
        }
        int64_t length = std::max<int64_t>(int64_t(header.totalLength) - CountedHeader, 0);
        if (length > MaxPayload) {
            Clear();
            throw Oversized(engine::Format("frame 0x{0:X} announces {1} bytes", header.cmd, length));
        }
        if (rest.size() < MsgHeader::HEADER_LENGTH + size_t(length)) break;
        try {
            frames.push_back(Unpack(header, rest.substr(MsgHeader::HEADER_LENGTH, size_t(length)), decrypt));
        } catch (const Damaged&) {
            Clear();
            throw;
        }
        rest.remove_prefix(MsgHeader::HEADER_LENGTH + size_t(length));
    }
    buffCache.erase(0, buffCache.size() - rest.size());
    return frames;
}

MsgData MsgTool::Unpack(const MsgHeader& header, std::string_view payload, bool decrypt) const
{
    MsgData message{.cmd = header.cmd, .flow = header.flow};
    if (payload.empty()) return message;
    if (payload.size() < LengthSize) throw Damaged(engine::Format("frame 0x{0:X} is too short", header.cmd));

    auto unscramble = [this, decrypt](std::string_view bytes) {
        if (!decrypt) return std::string(bytes);
        std::string plain(bytes.size(), '\0');
        std::ranges::transform(bytes, plain.begin(), [this](char byte) { return char(decryptMap[uint8_t(byte)]); });
        return plain;
    };
    int32_t length = Get(unscramble(payload.substr(0, LengthSize)), 0);
    if (length < 0) throw Damaged(engine::Format("frame 0x{0:X} has a body of {1} bytes", header.cmd, length));
    payload.remove_prefix(LengthSize);
    if (size_t(length) < payload.size()) engine::Log::Error("包体数据中包含不止一项数据");
    message.data = unscramble(payload.substr(0, size_t(length)));
    return message;
}
