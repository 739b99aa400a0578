#include "game/tables/L10NMgr.h"

#include <deque>

#include "engine/core/Game.h"
#include "engine/ui/Label.h"
#include "game/core/Debug.h"
#include "game/core/GameConfig.h"
#include "game/core/ResMgr.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/TextDataSet.h"

using enum LanguageTypeEnum;

namespace {

constexpr int32_t probe = 10010101;  // a language is offered if it has this text

struct State {
    const TextDataSet* textData = nullptr;
    LanguageTypeEnum gameLanguageType = English;
    LanguageTypeEnum savedLanguageType = English;
    std::vector<LanguageTypeEnum> allLanguageList;
    std::vector<LanguageTypeEnum> validLanguageList;
    bool initialized = false;
};
engine::PerGame<State> S;

// Reads all texts. Like rows of tables they live as long as the process, and unchanged ones are not read again.
const TextDataSet* Load()
{
    struct Known {
        std::string source;
        TextDataSet texts;
    };
    static std::deque<Known> known;
    auto asset = ResMgr::Load<engine::TextAsset>("TextDataSet");
    if (!asset) return nullptr;
    for (const Known& one : known) {
        if (one.source == asset->text) return &one.texts;
    }
    return &known.emplace_back(Known{asset->text, TextDataSet(asset->text)}).texts;
}

constexpr std::pair<LanguageTypeEnum, TextColumn> languages[] = {
    {Chinese, TextColumn::CN},  {English, TextColumn::EN},  {HongKong, TextColumn::TC},    {Spanish, TextColumn::ES},
    {German, TextColumn::DE},   {French, TextColumn::FR},   {Japan, TextColumn::JA},       {Russia, TextColumn::RU},
    {Italiano, TextColumn::IT}, {Korea, TextColumn::KO},    {Arabic, TextColumn::AR},      {Portugal, TextColumn::PT},
    {Dutch, TextColumn::NL},    {Thailand, TextColumn::TH}, {Polski, TextColumn::PL},      {Vietnamese, TextColumn::VT},
    {Malay, TextColumn::ML},    {Turkey, TextColumn::TR},   {Philippines, TextColumn::PH}, {Indonesia, TextColumn::ID}};

TextColumn ColumnOf(LanguageTypeEnum type)
{
    const auto* found = std::ranges::find(languages, type, &std::pair<LanguageTypeEnum, TextColumn>::first);
    return found == std::end(languages) ? TextColumn::EN : found->second;
}

}  // namespace

void L10NMgr::Init()
{
    State& s = S();
    if (s.initialized) return;
    s.textData = Load();
    s.gameLanguageType = s.savedLanguageType = Chinese;
    auto language = EnumNamesOf(Chinese).Find(GameConfig::Get().Language);
    if (language) s.gameLanguageType = LanguageTypeEnum(*language);
    if (!language) Debug::LogErrorFormat("There is no language {0}", GameConfig::Get().Language);
    s.allLanguageList.push_back(Chinese);
    engine::Label::SetTexts([](int32_t id) { return GetText(id); });
    FindAllValidLanguage();
    s.initialized = true;
}

void L10NMgr::ReInit()
{
    ResMgr::UnloadAssetBundle("textdataset");
    S().textData = Load();
    FindAllValidLanguage();
}

const std::string& L10NMgr::GetText(int32_t id)
{
    static const std::string none;
    const TextTableData* row = S().textData ? S().textData->GetDataByID(id) : nullptr;
    if (!row) return none;
    return row->In(ColumnOf(S().gameLanguageType));
}

std::string L10NMgr::Level(int32_t level)
{
    constexpr int32_t levelText = 23300006;
    return GetText(levelText, level);
}

std::vector<std::string> L10NMgr::InAllLanguages(int32_t id)
{
    const TextTableData* row = S().textData ? S().textData->GetDataByID(id) : nullptr;
    return row ? row->texts : std::vector<std::string>();
}

const std::string& L10NMgr::Choose(const std::string& chinese, const std::string& english)
{
    return S().gameLanguageType == Chinese ? chinese : english;
}

LanguageTypeEnum L10NMgr::GetGameLanguageType() { return S().gameLanguageType; }
LanguageTypeEnum L10NMgr::SavedLanguageType() { return S().savedLanguageType; }

void L10NMgr::SetGameLanguageType(LanguageTypeEnum type)
{
    S().savedLanguageType = type;
    PlayerProfile::SaveGameLanguageType(int32_t(type));
}

void L10NMgr::FindAllValidLanguage()
{
    State& s = S();
    s.validLanguageList.clear();
    const TextTableData* row = s.textData ? s.textData->GetDataByID(probe) : nullptr;
    if (!row) return;
    for (auto [language, column] : languages) {
        if (!row->In(column).empty()) s.validLanguageList.push_back(language);
    }
}

const std::vector<LanguageTypeEnum>& L10NMgr::ValidLanguageList() { return S().validLanguageList; }
const std::vector<LanguageTypeEnum>& L10NMgr::AllLanguageList() { return S().allLanguageList; }

const std::string& L10NMgr::GetCountryName(LanguageTypeEnum type) { return GetText(int32_t(type)); }
const std::string& L10NMgr::GetCurrentCountryName() { return GetCountryName(GetGameLanguageType()); }
