#include "tests/engine/audio/Wave.h"

#include "engine/assets/Bytes.h"

using engine::PutNumber;

std::shared_ptr<engine::SoundClip> Clip(std::string name, double seconds)
{
    constexpr uint32_t rate = 8000;
    std::string format, sound, wave = "RIFF";
    for (int i = 0; i < int(seconds * rate); i++) sound += i / 20 % 2 ? '\x60' : '\xA0';
    PutNumber<uint16_t>(format, 1);  // plain samples
    PutNumber<uint16_t>(format, 1);  // one channel
    PutNumber<uint32_t>(format, rate);
    PutNumber<uint32_t>(format, rate);
    PutNumber<uint16_t>(format, 1);
    PutNumber<uint16_t>(format, 8);
    PutNumber<uint32_t>(wave, uint32_t(4 + 3 * 8 + format.size() + 4 + sound.size()));
    wave += "WAVE";
    using Chunk = std::pair<std::string, std::string>;
    for (const auto& [kind, bytes] : {Chunk{"fmt ", format}, Chunk{"LIST", "odd"}, Chunk{"data", sound}}) {
        wave += kind;
        PutNumber<uint32_t>(wave, uint32_t(bytes.size()));
        wave += bytes;
        if (bytes.size() & 1) wave += '\0';
    }
    return std::make_shared<engine::SoundClip>(std::move(name), wave);
}
