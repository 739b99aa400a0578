#include "game/storage/SecurityTool.h"

// DES is outdated, but the settings on players' devices are encrypted with it.
#define OPENSSL_SUPPRESS_DEPRECATED
#include <openssl/des.h>

#include "engine/assets/Bytes.h"
#include "game/core/ConnectionConfig.h"

namespace {

constexpr size_t BlockSize = 8;

void ToBlock(const std::string& text, DES_cblock& block)
{
    if (text.size() != BlockSize) throw std::runtime_error("desKey and desIv need 8 characters each");
    std::memcpy(block, text.data(), BlockSize);
}

// The length must be a multiple of BlockSize.
std::string Des(const std::string& bytes, int direction)
{
    const ConnectionConfig& config = ConnectionConfig::Get();
    DES_cblock key, vector;
    ToBlock(config.desKey, key);
    ToBlock(config.desIv, vector);
    DES_key_schedule schedule;
    DES_set_key_unchecked(&key, &schedule);
    std::string result(bytes.size(), 0);
    DES_ncbc_encrypt(reinterpret_cast<const unsigned char*>(bytes.data()),
                     reinterpret_cast<unsigned char*>(result.data()), long(bytes.size()), &schedule, &vector,
                     direction);
    return result;
}

}  // namespace

// Pads the last block as PKCS#7 does: each added byte holds the number of added bytes.
std::string SecurityTool::EncryptString(std::string_view stringToEncrypt)
{
    std::string bytes(stringToEncrypt);
    size_t added = BlockSize - bytes.size() % BlockSize;
    bytes.append(added, char(added));
    return engine::ToBase64(Des(bytes, DES_ENCRYPT));
}

std::optional<std::string> SecurityTool::DecryptString(std::string_view stringToDecrypt)
{
    auto bytes = engine::FromBase64(stringToDecrypt);
    if (!bytes || bytes->empty() || bytes->size() % BlockSize != 0) return {};
    std::string text = Des(*bytes, DES_DECRYPT);
    auto added = size_t(static_cast<unsigned char>(text.back()));
    if (added == 0 || added > BlockSize || !text.ends_with(std::string(added, char(added)))) return {};
    text.resize(text.size() - added);
    return text;
}
