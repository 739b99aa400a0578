#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/core/Event.h"

// Translates what other players write, through a web service. Its host is "translateHost" in
// assets/config/connection.json, where the top-level domain is left out.
class Translator {
public:
    // The result is the translation or, without success, an error message.
    using Callback = std::function<void(bool isSucceed, const std::string& sourceText, const std::string& result)>;

    // Does nothing for an empty text. In texts of other players blocked words are replaced after the translation.
    static void Translate(const std::string& sourceText, int32_t userId, const std::string& targetLanguageCode,
                          Callback callback);
    // Raised for every result, after the callback: success, source text, result.
    static inline engine::GameEvent<bool, std::string, std::string> Event_TranslateFinish;
};
