#pragma once
#include <optional>
#include <string>

#include "engine/assets/Record.h"
#include "engine/core/Log.h"

// Remembers something that is not settled with the server yet, such as an attack on a boss. Its feature calls Note when
// the matter begins or changes, and Forget when nothing is left to finish. If the game ends in between, the feature
// finds the note at the next login and finishes the matter, so it counts exactly once. There is at most one note of
// each name.
//     constexpr Unfinished<Attack> attack("boss attack");  // any record
template <class T>
class Unfinished;

// Stores the notes of the logged-in player. They are on the disk when Write returns.
class UnfinishedNotes {
    template <class T>
    friend class Unfinished;
    static void Write(const char* name, const std::string& text);
    static std::string Read(const char* name);  // empty if there is no such note
    static void Erase(const char* name);
};

template <class T>
class Unfinished {
public:
    explicit constexpr Unfinished(const char* name) : name(name) {}

    void Note(const T& matter) const { UnfinishedNotes::Write(name, engine::ToJson(matter)); }
    std::optional<T> Noted() const
    {
        std::string text = UnfinishedNotes::Read(name);
        std::optional<T> matter;  // stays empty if the note is damaged, so that the login goes on
        if (!text.empty()) engine::Guard(name, [&] { matter = engine::FromJson<T>(text); });
        return matter;
    }
    void Forget() const { UnfinishedNotes::Erase(name); }

private:
    const char* name;
};
