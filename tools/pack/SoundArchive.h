#pragma once
#include <string>
#include <vector>

#include "tools/pack/Line.h"
#include "tools/pack/Sound.h"

namespace pack {

// "A4", "F#5" or a number of Hz; 0 when it is neither.
float ReadPitch(const std::string& text);

// The sound of a line and of the indented lines below it. With a tempo these are parts of a piece of music:
//     sfx_get_coin                               a sound
//       bell B5 0.08 vol=0.5                     timbre, pitches, seconds
//       bell E6 0.4 at=0.08
//     sfx_bgm tempo=76 order=A,B,A               music: beats a minute, the order of its sections
//       A harp C4 E4 G4:2 . | C3+G3+E4:4         a section's notes, each half a beat or as many as stand behind ":"
Sound MakeSound(std::vector<Line> lines);

// All sounds that the lists of a folder describe, as OGG files in one archive.
void WriteSounds(const std::string& folder, const std::string& path);

}  // namespace pack
