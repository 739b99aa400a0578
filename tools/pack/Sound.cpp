#include "tools/pack/Sound.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <cmath>
#include <numbers>

#include "tools/pack/Line.h"

namespace pack {
namespace {

constexpr float pi = std::numbers::pi_v<float>;

struct Partial {
    float ratio, level;
    float decay;  // how much faster than the note itself it dies away
};

// What makes instruments differ: which partials sound, how softly a note begins, how long it rings.
struct Timbre {
    const char* name;
    float attack;   // seconds
    float ring;     // seconds until a third is left, at middle C; 0 holds the note for its length
    float release;  // seconds to fall silent after its length
    std::vector<Partial> partials;
};

const std::vector<Timbre>& Timbres()
{
    static const std::vector<Timbre> all = {
        {"sine", 0.003f, 0, 0.03f, {{1, 1, 0}}},
        {"soft", 0.004f, 0, 0.04f, {{1, 1, 0}, {2, 0.25f, 0}, {3, 0.12f, 0}}},
        {"reed", 0.01f, 0, 0.04f, {{1, 1, 0}, {3, 0.33f, 0}, {5, 0.2f, 0}, {7, 0.1f, 0}}},
        {"brass", 0.03f, 0, 0.08f, {{1, 1, 0}, {2, 0.6f, 0}, {3, 0.45f, 0}, {4, 0.25f, 0}, {5, 0.12f, 0}}},
        {"flute", 0.06f, 0, 0.12f, {{1, 1, 0}, {2, 0.16f, 0}, {3, 0.05f, 0}}},
        {"pad", 0.7f, 0, 1.2f, {{0.997f, 0.5f, 0}, {1.003f, 0.5f, 0}, {2.004f, 0.16f, 0}, {2.997f, 0.07f, 0}}},
        {"bass", 0.01f, 0.9f, 0.15f, {{1, 1, 1}, {2, 0.3f, 2}, {3, 0.08f, 4}}},
        {"harp", 0.002f, 0.7f, 0.9f, {{1, 1, 1}, {2, 0.45f, 1.6f}, {3, 0.22f, 2.4f}, {4, 0.12f, 3.4f}, {5, 0.05f, 5}}},
        {"wood", 0.001f, 0.16f, 0.2f, {{1, 1, 1}, {3.93f, 0.3f, 3}, {9.2f, 0.08f, 6}}},
        {"kalimba", 0.002f, 0.5f, 0.7f, {{1, 1, 1}, {2, 0.12f, 1.5f}, {5.4f, 0.16f, 7}, {8.9f, 0.05f, 14}}},
        {"bell", 0.001f, 0.6f, 1.5f, {{1, 1, 1}, {2.01f, 0.3f, 1.3f}, {2.76f, 0.35f, 2}, {5.4f, 0.2f, 3.5f}}},
        {"noise", 0.002f, 0, 0.05f, {}},
    };
    return all;
}

const Timbre* Find(const std::string& name)
{
    for (const Timbre& timbre : Timbres()) {
        if (name == timbre.name) return &timbre;
    }
    return nullptr;
}

// The sine of a part of a turn, 0 to 1, from a table: music needs hundreds of millions of them.
float Turn(float part)
{
    constexpr int size = 4096;
    static const std::vector<float> table = [] {
        std::vector<float> sines(size + 1);
        for (int i = 0; i <= size; ++i) sines[i] = std::sin(2 * pi * float(i) / size);
        return sines;
    }();
    return table[size_t(part * size)];
}

}  // namespace

bool IsTimbre(const std::string& name) { return Find(name) != nullptr; }

void Play(Sound& onto, const Tone& tone)
{
    const Timbre& timbre = *Find(tone.timbre);
    // High notes ring shorter, as on strings and bars.
    float ring = timbre.ring * std::sqrt(261.6f / tone.pitch);
    float attack = tone.attack > 0 ? tone.attack : timbre.attack, whole = tone.length + timbre.release;
    size_t first = size_t(tone.at * soundRate), count = size_t(whole * soundRate);
    if (!onto.loop && onto.samples.size() < first + count) onto.samples.resize(first + count);
    float left = tone.volume * std::sqrt((1 - tone.pan) / 2), right = tone.volume * std::sqrt((1 + tone.pan) / 2);

    struct Voice {
        float step, level, fade, phase = 0;
    };
    std::vector<Voice> voices;
    for (const Partial& partial : timbre.partials) {
        float fade = ring > 0 ? std::exp(-partial.decay / (ring * soundRate)) : 1;
        // Skip partials that are too high for the sample rate: they would be heard as wrong, lower tones.
        if (partial.ratio * std::max(tone.pitch, tone.slideTo) > soundRate * 0.45f) continue;
        voices.push_back({partial.ratio / soundRate, partial.level, fade});
    }

    float low = 0, band = 0;
    uint32_t random = 1 + uint32_t(first);
    for (size_t i = 0; i < count; ++i) {
        float time = float(i) / soundRate, pitch = tone.pitch;
        if (tone.slideTo > 0) pitch *= std::pow(tone.slideTo / tone.pitch, std::min(1.f, time / tone.length));
        if (tone.wobble > 0) {
            float swing = std::sin(2 * pi * 5.5f * time) * std::min(1.f, time * 3);
            pitch *= std::exp2(tone.wobble / 12 * swing);
        }
        float value = 0;
        for (Voice& voice : voices) {
            value += voice.level * Turn(voice.phase);
            voice.level *= voice.fade;
            voice.phase += voice.step * pitch;
            if (voice.phase >= 1) voice.phase -= 1;
        }
        if (voices.empty()) {
            random = random * 1664525 + 1013904223;
            float white = float(random >> 8) / float(1 << 23) - 1;
            // Keep only the noise around the pitch, in a band a third as wide as the pitch is high.
            float tune = 2 * std::sin(pi * std::min(pitch, soundRate / 6.f) / soundRate);
            low += tune * band;
            band += tune * (white - low - 0.35f * band);
            value = band;
        }
        if (time < attack) value *= time / attack;
        if (time > tone.length) value *= 0.5f + 0.5f * std::cos(pi * (time - tone.length) / timbre.release);
        size_t at = first + i;
        if (onto.loop) at %= onto.samples.size();
        onto.samples[at][0] += left * value;
        onto.samples[at][1] += right * value;
    }
}

void AddEcho(Sound& sound, float amount)
{
    if (amount <= 0) return;
    // Eight walls send the sound back again and again, each time softer and duller. Their distances have no common
    // divisor, so that the echoes don't add up to a tone. What comes in on the left is heard on the right, and the
    // other way round.
    struct Wall {
        size_t delay;
        int side;
        float gain;
        std::vector<float> line;
        float dull = 0;
    };
    std::vector<Wall> walls;
    for (int i = 0; i < 8; ++i) {
        constexpr float distances[] = {0.0297f, 0.0311f, 0.0371f, 0.0389f, 0.0411f, 0.0431f, 0.0437f, 0.0461f};
        size_t delay = size_t(distances[i] * 1.6f * soundRate);
        walls.push_back({delay, i % 2, 0.8f, std::vector<float>(delay)});
    }
    // For a looping sound, begin a little before its start, so that the start contains the echoes of its end.
    size_t dry = sound.samples.size(), before = sound.loop ? std::min<size_t>(dry, 2 * soundRate) : 0;
    std::vector<std::array<float, 2>> wet(sound.loop ? dry : dry + soundRate);
    for (size_t i = 0; i < before + wet.size(); ++i) {
        size_t at = i < before ? dry - before + i : i - before;
        std::array<float, 2> in{}, heard{};
        if (at < dry) in = sound.samples[at];
        for (Wall& wall : walls) {
            float& place = wall.line[i % wall.delay];
            heard[1 - wall.side] += place * 0.25f;
            wall.dull += 0.45f * (place - wall.dull);
            place = in[wall.side] + wall.gain * wall.dull;
        }
        if (i >= before) wet[at] = heard;
    }
    sound.samples.resize(wet.size());
    for (size_t i = 0; i < wet.size(); ++i) {
        for (int side = 0; side < 2; ++side) sound.samples[i][side] += amount * wet[i][side];
    }
}

// By ITU-R BS.1770: high notes count more and low ones less, and pauses don't count.
float Loudness(const Sound& sound)
{
    struct Filter {
        double b0, b1, b2, a1, a2, x1 = 0, x2 = 0, y1 = 0, y2 = 0;

        double Pass(double x)
        {
            double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
            x2 = x1, x1 = x, y2 = y1, y1 = y;
            return y;
        }
    };
    // The first filter raises high notes, as a listener's head does. The second one removes the lowest ones.
    auto shelf = [] {
        const double k = std::tan(std::numbers::pi * 1681.974450955533 / soundRate), q = 0.7071752369554196;
        const double high = std::pow(10, 3.999843853973347 / 20), band = std::pow(high, 0.4996667741545416);
        const double a0 = 1 + k / q + k * k;
        return Filter{(high + band * k / q + k * k) / a0, 2 * (k * k - high) / a0, (high - band * k / q + k * k) / a0,
                      2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
    };
    auto lowCut = [] {
        const double k = std::tan(std::numbers::pi * 38.13547087602444 / soundRate), q = 0.5003270373238773;
        const double a0 = 1 + k / q + k * k;
        return Filter{1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
    };
    // The power of each tenth of a second; a block of four of them is what an ear takes in at once.
    constexpr size_t part = soundRate / 10, block = 4;
    std::vector<double> parts(std::max(block, (sound.samples.size() + part - 1) / part));
    for (int side = 0; side < 2; ++side) {
        Filter first = shelf(), second = lowCut();
        for (size_t i = 0; i < sound.samples.size(); ++i) {
            double heard = second.Pass(first.Pass(sound.samples[i][side]));
            parts[i / part] += heard * heard / part;
        }
    }
    auto loudness = [](double power) { return -0.691 + 10 * std::log10(power + 1e-12); };
    double quietest = -70, mean = 0;
    for (double below : {0.0, 10.0}) {  // the second time without blocks 10 dB below the mean
        quietest = std::max(quietest, below > 0 ? loudness(mean) - below : quietest);
        double sum = 0;
        int count = 0;
        for (size_t i = 0; i + block <= parts.size(); ++i) {
            double power = (parts[i] + parts[i + 1] + parts[i + 2] + parts[i + 3]) / block;
            if (loudness(power) > quietest) sum += power, ++count;
        }
        mean = count > 0 ? sum / count : 0;
    }
    return float(loudness(mean));
}

void Finish(Sound& sound, float wanted)
{
    float factor = std::pow(10.f, (wanted - Loudness(sound)) / 20), highest = 0;
    for (auto& [left, right] : sound.samples) {
        left *= factor, right *= factor;
        highest = std::max({highest, std::abs(left), std::abs(right)});
    }
    if (highest > 1) throw Failure(sound.name + " cannot be that loud: its waves would be cut");
    if (sound.loop) return;

    constexpr float silence = 0.002f;
    constexpr size_t fade = soundRate / 20;
    auto heard = [](const std::array<float, 2>& s) { return std::max(std::abs(s[0]), std::abs(s[1])) > silence; };
    auto last = std::find_if(sound.samples.rbegin(), sound.samples.rend(), heard).base();
    sound.samples.erase(last, sound.samples.end());
    for (size_t i = 0; i < std::min(fade, sound.samples.size()); ++i) {
        auto& [left, right] = sound.samples[sound.samples.size() - 1 - i];
        left *= float(i) / fade, right *= float(i) / fade;
    }
}

std::string ToOgg(const Sound& sound)
{
    constexpr float quality = 0.2f;
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 2, soundRate, quality) != 0) throw Failure("the Vorbis encoder does not start");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    std::string bytes;
    ogg_page page;
    auto add = [&] {
        bytes.append(reinterpret_cast<char*>(page.header), size_t(page.header_len));
        bytes.append(reinterpret_cast<char*>(page.body), size_t(page.body_len));
    };
    ogg_packet head, remarks, books;
    vorbis_analysis_headerout(&state, &comment, &head, &remarks, &books);
    for (ogg_packet* packet : {&head, &remarks, &books}) ogg_stream_packetin(&stream, packet);
    while (ogg_stream_flush(&stream, &page)) add();

    for (size_t from = 0; from <= sound.samples.size(); from += 4096) {
        // A count of 0 tells the encoder that the sound is complete.
        size_t count = std::min<size_t>(4096, sound.samples.size() - from);
        float** buffer = vorbis_analysis_buffer(&state, int(count));
        for (size_t i = 0; i < count; ++i) {
            for (int side = 0; side < 2; ++side) buffer[side][i] = sound.samples[from + i][side];
        }
        vorbis_analysis_wrote(&state, int(count));
        if (count > 0 && count < 4096) vorbis_analysis_wrote(&state, 0);
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&state, &packet)) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page)) add();
            }
        }
    }
    while (ogg_stream_flush(&stream, &page)) add();

    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return bytes;
}

}  // namespace pack
