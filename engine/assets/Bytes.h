#pragma once
#include <algorithm>
#include <bit>
#include <cstdint>
#include <cstring>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

namespace engine {

// Binary data is kept in std::string. Numbers in it are little-endian.
static_assert(std::endian::native == std::endian::little);

template <class T>
void PutNumber(std::string& to, T value)
{
    static_assert(std::is_arithmetic_v<T>);
    to.append(reinterpret_cast<const char*>(&value), sizeof(value));
}

// Writes the length of the text in four bytes, then the text.
inline void WriteString(std::string& to, std::string_view text)
{
    PutNumber(to, int32_t(text.size()));
    to += text;
}

// Reads bytes from front to back. A read that needs more bytes than are left returns nullopt.
class ByteReader {
public:
    explicit ByteReader(std::string_view bytes) : rest(bytes) {}

    template <class T>
    std::optional<T> Number()
    {
        static_assert(std::is_arithmetic_v<T>);
        auto bytes = Take(sizeof(T));
        if (!bytes) return {};
        T value;
        std::memcpy(&value, bytes->data(), sizeof(T));
        return value;
    }
    std::optional<std::string_view> Take(size_t count)
    {
        if (count > rest.size()) return {};
        auto taken = rest.substr(0, count);
        rest.remove_prefix(count);
        return taken;
    }
    std::optional<bool> ReadBoolean()  // every byte but 0 means true
    {
        auto byte = Number<uint8_t>();
        return byte ? std::optional(*byte != 0) : std::nullopt;
    }
    std::optional<std::string_view> ReadString()  // what WriteString has written; empty if the length is below 1
    {
        auto length = Number<int32_t>();
        return length ? Take(size_t(std::max(*length, 0))) : std::nullopt;
    }
    size_t Left() const { return rest.size(); }

private:
    std::string_view rest;
};

// These three return lower-case hexadecimal digits.
std::string Md5(std::string_view bytes);
std::string Sha1(std::string_view bytes);
std::string ToHex(std::string_view bytes);

std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);  // nullopt if the text is not Base64

}  // namespace engine
