#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/assets/Record.h"
#include "engine/core/Format.h"
#include "game/tables/Words.h"

// The languages. Each value is the id of the text with the language's name.
enum class LanguageTypeEnum : int32_t {
    America = 25900008,
    Australia = 25900010,
    Chinese = 27800023,
    English = 27800024,
    HongKong = 27800029,
    Japan = 27800030,
    Spanish = 27800031,
    French = 27800033,
    German = 27800034,
    Russia = 27800035,
    Portugal = 27800037,
    Italiano = 27800038,
    Korea = 27800039,
    Turkey = 27800040,
    Dutch = 27800041,
    Arabic = 27800042,
    Thailand = 27800043,
    Svenska = 27800044,
    Dansk = 27800045,
    Vietnamese = 27800046,
    Norwegian = 27800047,
    Polski = 27800048,
    Finnish = 27800049,
    Indonesia = 27800050,
    Abrit = 27800051,
    Greek = 27800052,
    Romanian = 27800053,
    Hungarian = 27800054,
    Czech = 27800055,
    Catalan = 27800056,
    Slovencina = 27800057,
    Ukrainian = 27800058,
    Croatian = 27800059,
    Malay = 27800060,
    Hindi = 27800061,
    Philippines = 27800074,
};
ENUM_NAMES(LanguageTypeEnum, America, Australia, Chinese, English, HongKong, Japan, Spanish, French, German, Russia,
           Portugal, Italiano, Korea, Turkey, Dutch, Arabic, Thailand, Svenska, Dansk, Vietnamese, Norwegian, Polski,
           Finnish, Indonesia, Abrit, Greek, Romanian, Hungarian, Czech, Catalan, Slovencina, Ukrainian, Croatian,
           Malay, Hindi, Philippines)

// All texts that players read, by their ids, in the language with which the game was started. When the player chooses
// another language, it is only stored: the texts stay as they are.
class L10NMgr {
public:
    static void Init();
    static void ReInit();  // reads the texts again after an update; labels keep their old text until it is set again

    // Empty when there is no such text. The values stand in place of {0}, {1} and so on.
    static const std::string& GetText(int32_t id);
    static std::string GetText(int32_t id, const auto&... values) { return engine::Format(GetText(id), values...); }
    static std::string Level(int32_t level);  // "Lv.7"
    static std::vector<std::string> InAllLanguages(int32_t id);
    // Returns the argument itself, for fields of tables that hold a text instead of its id.
    static std::string GetText(std::string textKey) { return textKey; }

    // The text in the game's language, for texts that come in Chinese and English only.
    static const std::string& Choose(const std::string& chinese, const std::string& english);

    static LanguageTypeEnum GetGameLanguageType();
    static void SetGameLanguageType(LanguageTypeEnum type);  // only stores the language
    static LanguageTypeEnum SavedLanguageType();

    static void FindAllValidLanguage();
    static const std::vector<LanguageTypeEnum>& ValidLanguageList();  // languages in which there are texts
    static const std::vector<LanguageTypeEnum>& AllLanguageList();    // languages that an alliance may choose

    static const std::string& GetCountryName(LanguageTypeEnum type);
    static const std::string& GetCurrentCountryName();
};
