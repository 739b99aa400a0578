#pragma once
#include <optional>
#include <string>

#include "engine/assets/Record.h"
#include "engine/core/Log.h"

// What the player has paid for and what has no result yet, such as a fight with a boss. It is noted before it begins,
// forgotten when its result has been told, and taken up at the next login, so it counts once however the game ends. Of
// each kind there is one at a time.
//     constexpr Unfinished<Attack> attack("boss attack");  // any record
template <class T>
class Unfinished;

// The notes of whoever is logged in, on the disk at once.
class UnfinishedNotes {
    template <class T>
    friend class Unfinished;
    static void Write(const char* name, const std::string& text);
    static std::string Read(const char* name);  // empty without one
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
        std::optional<T> matter;  // what is damaged is lost, but keeps nobody out
        if (!text.empty()) engine::Guard(name, [&] { matter = engine::FromJson<T>(text); });
        return matter;
    }
    void Forget() const { UnfinishedNotes::Erase(name); }

private:
    const char* name;
};
