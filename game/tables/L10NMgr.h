#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/assets/Record.h"
#include "game/tables/Words.h"

// A language by the id of the text that says its name.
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

// Every text that a player reads, by its id, in the language that the game was started with. Another one that the
// player chooses is remembered, and texts do not follow it.
class L10NMgr {
public:
    static void Init();
    static void ReInit();  // after an update; labels keep their words until somebody sets them again

    // Empty when there is none. Fill {0} and the like with engine::Format.
    static const std::string& GetText(int32_t id);
    static std::string Level(int32_t level);  // "Level 7"
    static std::vector<std::string> InAllLanguages(int32_t id);
    // For cells of tables that already hold the words.
    static std::string GetText(std::string textKey) { return textKey; }

    // Of words that come in two languages.
    static const std::string& Choose(const std::string& chinese, const std::string& english);

    static LanguageTypeEnum GetGameLanguageType();
    static void SetGameLanguageType(LanguageTypeEnum type);  // only remembers it
    static LanguageTypeEnum SavedLanguageType();

    static void FindAllValidLanguage();
    static const std::vector<LanguageTypeEnum>& ValidLanguageList();  // those with texts
    static const std::vector<LanguageTypeEnum>& AllLanguageList();    // those that an alliance may speak

    static const std::string& GetCountryName(LanguageTypeEnum type);
    static const std::string& GetCurrentCountryName();
};
