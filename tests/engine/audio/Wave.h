#pragma once
#include <memory>
#include <string>

#include "engine/audio/SoundClip.h"

// A hum of that length, with a chunk before the sound that players skip.
std::shared_ptr<engine::SoundClip> Clip(std::string name, double seconds);
