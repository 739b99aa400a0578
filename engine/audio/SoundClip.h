#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/assets/Asset.h"

namespace engine {

// A sound, kept as the bytes of its Ogg Vorbis file. Its name is that of the file, without the folder.
class SoundClip : public Asset {
public:
    SoundClip(std::string name, std::string bytes);  // throws when the bytes are no Ogg Vorbis file

    // The packaged sound of that name. Null when there is none, which is logged once.
    static std::shared_ptr<SoundClip> Find(std::string_view name);

    const std::string bytes;
    const double seconds;

    // A cache for the SoundDevice, which keeps the decoded sound here.
    mutable std::shared_ptr<void> prepared;
};

}  // namespace engine
