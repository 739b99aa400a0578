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
    static void Drop(const char* name, const std::string& text, const char* why);  // it would keep the player out
};

template <class T>
class Unfinished {
public:
    explicit constexpr Unfinished(const char* name) : name(name) {}

    void Note(const T& matter) const { UnfinishedNotes::Write(name, engine::ToJson(matter)); }
    std::optional<T> Noted() const
    {
        std::string text = UnfinishedNotes::Read(name);
        if (text.empty()) return {};
        try {
            return engine::FromJson<T>(text);
        } catch (const engine::JsonError& error) {
            UnfinishedNotes::Drop(name, text, error.what());
            return {};
        }
    }
    void Forget() const { UnfinishedNotes::Erase(name); }

private:
    const char* name;
};
