#include "tools/pack/SoundArchive.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/assets/Archive.h"
#include "engine/assets/Files.h"
#include "engine/core/Text.h"
#include "tools/pack/Parallel.h"

namespace pack {
namespace {

float NeedPitch(const Line& line, const std::string& text)
{
    float pitch = ReadPitch(text);
    if (pitch <= 0) line.Fail("not a pitch: " + text);
    return pitch;
}

// What every tone of a line has in common.
Tone ReadTone(Line& line, const std::string& timbre)
{
    if (!IsTimbre(timbre)) line.Fail("unknown timbre: " + timbre);
    Tone tone{timbre};
    tone.volume = line.TakeNumber("vol", 0.5f);
    tone.pan = std::clamp(line.TakeNumber("pan", 0), -1.f, 1.f);
    tone.attack = line.TakeNumber("attack", 0);
    tone.wobble = line.TakeNumber("wobble", 0);
    return tone;
}

// Several pitches follow each other by a step: "kalimba C5,E5,G5 0.3 step=0.07".
void AddTones(Sound& sound, Line line)
{
    if (line.words.size() != 3) line.Fail("a tone has a timbre, pitches and a length in seconds");
    Tone tone = ReadTone(line, line.words[0]);
    tone.at = line.TakeNumber("at", 0);
    tone.length = line.Number(line.words[2]);
    if (tone.length <= 0 || tone.at < 0) line.Fail("a tone lasts some time, and begins in the sound");
    if (line.Has("to")) tone.slideTo = NeedPitch(line, line.Take("to"));
    float step = line.TakeNumber("step", tone.length);
    line.Finish();
    for (const std::string& pitch : engine::text::Split(line.words[1], ',')) {
        tone.pitch = NeedPitch(line, pitch);
        Play(sound, tone);
        tone.at += step;
    }
}

struct Part {
    std::vector<Tone> tones;
    float length = 0;
};

Part ReadPart(Line& line, float step)
{
    if (line.words.size() < 3) line.Fail("a part has a section, a timbre and notes");
    Part part;
    Tone tone = ReadTone(line, line.words[1]);
    line.Finish();
    for (size_t i = 2; i < line.words.size(); ++i) {
        if (line.words[i] == "|") continue;
        auto note = engine::text::Split(line.words[i], ':');
        float steps = note.size() > 1 ? line.Number(note[1]) : 1;
        tone.at = part.length;
        tone.length = steps * step;
        part.length += tone.length;
        if (note[0] == ".") continue;
        for (const std::string& pitch : engine::text::Split(note[0], '+')) {
            tone.pitch = NeedPitch(line, pitch);
            part.tones.push_back(tone);
        }
    }
    return part;
}

void AddMusic(Sound& sound, std::vector<Line>& lines, float tempo, const std::vector<std::string>& order)
{
    std::map<std::string, std::vector<Part>> sections;
    for (size_t i = 1; i < lines.size(); ++i) {
        auto& parts = sections[lines[i].words[0]];
        parts.push_back(ReadPart(lines[i], 30 / tempo));
        if (std::abs(parts.back().length - parts[0].length) > 0.001f) {
            lines[i].Fail("this part lasts " + std::to_string(std::lround(parts.back().length * tempo / 30)) +
                          " half beats, the first of its section " +
                          std::to_string(std::lround(parts[0].length * tempo / 30)));
        }
    }
    float length = 0;
    for (const std::string& name : order) {
        if (!sections.contains(name)) lines[0].Fail("unknown section: " + name);
        length += sections[name][0].length;
    }
    sound.loop = true;
    sound.samples.resize(size_t(length * soundRate));
    float begin = 0;
    for (const std::string& name : order) {
        for (const Part& part : sections[name]) {
            for (Tone tone : part.tones) {
                tone.at += begin;
                Play(sound, tone);
            }
        }
        begin += sections[name][0].length;
    }
}

}  // namespace

float ReadPitch(const std::string& text)
{
    if (auto hertz = engine::text::ToDouble(text)) return float(*hertz);
    constexpr int halfTones[] = {9, 11, 0, 2, 4, 5, 7};  // A to G, from C
    if (text.size() < 2 || text[0] < 'A' || text[0] > 'G') return 0;
    bool sharp = text[1] == '#';
    auto octave = engine::text::ToInt(text.substr(sharp ? 2 : 1));
    if (!octave) return 0;
    int fromA4 = halfTones[text[0] - 'A'] + int(sharp) - 9 + 12 * (*octave - 4);
    return 440 * std::exp2(float(fromA4) / 12);
}

Sound MakeSound(std::vector<Line> lines)
{
    Line& head = lines[0];
    if (head.words.size() != 1) head.Fail("a sound begins with its name alone; its tones stand indented below");
    if (lines.size() < 2) head.Fail("a sound without tones: " + head.words[0]);
    Sound sound{head.words[0]};
    float tempo = head.TakeNumber("tempo", 0), echo = head.TakeNumber("echo", 0);
    float loud = head.TakeNumber("loud", -20);
    auto order = engine::text::Split(head.Take("order", "A"), ',');
    head.Finish();
    if (tempo > 0) {
        AddMusic(sound, lines, tempo, order);
    } else {
        for (size_t i = 1; i < lines.size(); ++i) AddTones(sound, lines[i]);
    }
    AddEcho(sound, echo);
    Finish(sound, loud);
    return sound;
}

void WriteSounds(const std::string& folder, const std::string& path)
{
    std::vector<std::vector<Line>> sounds;
    for (const std::string& file : engine::Files::List(folder, "*.txt")) {
        bool first = true;
        for (Line& line : Line::ReadFile(folder + "/" + file)) {
            if (line.indented && first) line.Fail("a sound begins at the left, with its name");
            if (!line.indented) sounds.emplace_back();
            sounds.back().push_back(std::move(line));
            first = false;
        }
    }
    // Begin with music, because it takes longest.
    std::stable_sort(sounds.begin(), sounds.end(),
                     [](auto& a, auto& b) { return a[0].Has("tempo") && !b[0].Has("tempo"); });
    engine::Archive::Entries entries(sounds.size());
    Parallel(int(sounds.size()), [&](int i) {
        Sound sound = MakeSound(std::move(sounds[i]));
        entries[i] = {sound.name + ".ogg", ToOgg(sound)};
    });
    std::sort(entries.begin(), entries.end());
    for (size_t i = 1; i < entries.size(); ++i) {
        if (entries[i].first == entries[i - 1].first)
            throw Failure(folder + ": two sounds are named " + entries[i].first);
    }
    if (!engine::Archive::Create(path, entries)) throw Failure(path + ": cannot be written");
}

}  // namespace pack
