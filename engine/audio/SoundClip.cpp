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

// The first page of an Ogg file contains the sample rate, the last one the number of samples.
double SecondsOf(std::string_view ogg)
{
    ByteReader first(ogg);
    bool isOgg = first.Take(4) == "OggS" && first.Take(22);                   // skips other fields of the page header
    first.Take(first.Number<uint8_t>().value_or(0));                          // skips the segment table
    bool isVorbis = isOgg && first.Take(7) == "\x01vorbis" && first.Take(5);  // skips version and channels
    uint32_t rate = isVorbis ? first.Number<uint32_t>().value_or(0) : 0;

    ByteReader last(ogg.substr(isOgg ? ogg.rfind("OggS") : 0));
    last.Take(6);  // skips "OggS", version and flags
    int64_t samples = last.Number<int64_t>().value_or(-1);
    if (!rate || samples < 0) throw std::runtime_error("this is no Ogg Vorbis file");
    return double(samples) / rate;
}

}  // namespace

SoundClip::SoundClip(std::string name, std::string bytes)
    : Asset(name.substr(name.rfind('/') + 1)), bytes(std::move(bytes)), seconds(SecondsOf(this->bytes))
{
}

std::shared_ptr<SoundClip> SoundClip::Find(std::string_view name)
{
    auto clip = Resources::Load<SoundClip>("sounds/" + std::string(name));
    if (!clip && S().missing.emplace(name).second) Log::Warning("There is no sound \"" + std::string(name) + "\"");
    return clip;
}

}  // namespace engine
