#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/core/Event.h"

// Translates what other players write, through the web service that assets/config/connection.json names as
// "translateHost", without the last part of its name.
class Translator {
public:
    // With the translation, or with what went wrong.
    using Callback = std::function<void(bool isSucceed, const std::string& sourceText, const std::string& result)>;

    // Of an empty text nobody hears again. What others wrote comes back without blocked words.
    static void Translate(const std::string& sourceText, int32_t userId, const std::string& targetLanguageCode,
                          Callback callback);
    // Every result, after its own callback.
    static engine::Event<bool, std::string, std::string>& Event_TranslateFinish();
};
