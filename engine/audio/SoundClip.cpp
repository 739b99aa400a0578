#include "engine/audio/SoundClip.h"

#include <set>
#include <stdexcept>

#include "engine/assets/Bytes.h"
#include "engine/assets/Resources.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"

namespace engine {

namespace {

struct State {
    std::set<std::string, std::less<>> missing;
};
PerGame<State> S;

// A wave file is a list of chunks: four letters, a length, the bytes. "fmt " tells how many of them make a second.
double SecondsOf(std::string_view wave)
{
    ByteReader reader(wave);
    uint32_t bytesASecond = 0;
    if (reader.Take(4) != "RIFF" || !reader.Take(4) || reader.Take(4) != "WAVE") {
        throw std::runtime_error("this is no wave file");
    }
    for (;;) {
        auto kind = reader.Take(4);
        auto length = reader.Number<uint32_t>();
        if (!kind || !length) throw std::runtime_error("this wave file holds no sound");
        if (kind == "data" && bytesASecond) {
            return double(std::min<size_t>(*length, reader.Left())) / bytesASecond;
        }
        auto chunk = reader.Take(*length + (*length & 1));
        if (chunk && kind == "fmt ") {
            ByteReader format(*chunk);
            format.Take(8);
            bytesASecond = format.Number<uint32_t>().value_or(0);
        }
    }
}

}  // namespace

SoundClip::SoundClip(std::string name, std::string bytes)
    : Asset(std::move(name)), wave(std::move(bytes)), seconds(SecondsOf(wave))
{
}

std::shared_ptr<SoundClip> SoundClip::Find(std::string_view name)
{
    auto clip = Resources::Load<SoundClip>("sounds/" + std::string(name));
    if (!clip && S().missing.emplace(name).second) Log::Warning("There is no sound \"" + std::string(name) + "\"");
    return clip;
}

}  // namespace engine
