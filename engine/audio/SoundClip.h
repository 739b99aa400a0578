#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/assets/Asset.h"

namespace engine {

// A sound, as an Ogg Vorbis file holds it. Its name is that of the file alone.
class SoundClip : public Asset {
public:
    SoundClip(std::string name, std::string bytes);  // throws when the bytes are no such file

    // The packaged sound of that name; null, and once a line in the log, when there is none.
    static std::shared_ptr<SoundClip> Find(std::string_view name);

    const std::string bytes;
    const double seconds;

    // Kept here by the device that plays it, in the form that it needs.
    mutable std::shared_ptr<void> prepared;
};

}  // namespace engine
