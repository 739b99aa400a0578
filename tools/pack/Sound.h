#pragma once
#include <array>
#include <string>
#include <vector>

namespace pack {

constexpr int soundRate = 32000;

// A sound while it is being made: left and right from -1 to 1. A looping one is a ring, so that what is still ringing
// at its end is heard at its beginning.
struct Sound {
    std::string name;
    bool loop = false;
    std::vector<std::array<float, 2>> samples;
};

// One note or burst of noise of a simple synthesiser.
struct Tone {
    std::string timbre = "sine";
    float at = 0, length = 0.2f;     // seconds; the note may ring on after its length
    float pitch = 440, slideTo = 0;  // Hz; for noise the middle of its frequency band
    float volume = 0.5f, pan = 0;    // pan from -1, left, to 1
    float attack = 0;                // seconds; 0 takes the timbre's own
    float wobble = 0;                // how far the pitch swings, in half-tones
};

bool IsTimbre(const std::string& name);
void Play(Sound& onto, const Tone& tone);
void AddEcho(Sound& sound, float amount);
float Loudness(const Sound& sound);       // in LUFS, as broadcasters measure what an ear hears
void Finish(Sound& sound, float wanted);  // sets the loudness, and cuts off silence at the end

std::string ToOgg(const Sound& sound);

}  // namespace pack
