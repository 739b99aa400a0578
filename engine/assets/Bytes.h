#pragma once
#include <bit>
#include <cstdint>
#include <cstring>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

namespace engine {

// Bytes are std::string throughout. Numbers stand in them with the lowest byte first.
static_assert(std::endian::native == std::endian::little);

template <class T>
void PutNumber(std::string& to, T value)
{
    static_assert(std::is_arithmetic_v<T>);
    to.append(reinterpret_cast<const char*>(&value), sizeof(value));
}

// Reads bytes from front to back and never past their end: what is cut short gives nothing.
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
    size_t Left() const { return rest.size(); }

private:
    std::string_view rest;
};

std::string Md5(std::string_view bytes);  // lower-case hexadecimal, as is the next
std::string Sha1(std::string_view bytes);
std::string ToHex(std::string_view bytes);

std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);  // nothing when it is no Base64

}  // namespace engine
