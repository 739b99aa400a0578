#include "game/features/tutorial/TutorialModel.h"

#include <algorithm>

#include "engine/assets/Json.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/analytics/GuideLogUpLoad.h"
#include "game/core/Debug.h"
#include "game/features/tutorial/TutorialUIModel.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/storage/LocalCache.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Json;
using Section = TutorialSection;

namespace {

// The version of the steps. Players whose saved progress has another version skip the tutorial.
constexpr int32_t VersionNumber = 1;

constexpr std::pair<Section, const char*> sections[] = {
    {Section::Save, "Save"},
    {Section::RescueAncientGod, "RescueAncientGod"},
    {Section::APNotEnough, "APNotEnough"},
    {Section::Evilforest, "Evilforest"},
    {Section::UnlockingPlunder, "UnlockingPlunder"},
    {Section::PlunderFighting, "PlunderFighting"},
    {Section::PlunderWin, "PlunderWin"},
    {Section::PlunderFail, "PlunderFail"},
    {Section::PurificationHouse, "PurificationHouse"},
    {Section::DailyChest, "DailyChest"},
};

struct State {
    TutorialModel::Indices index;
    TutorialModel::States state;
    std::vector<Section> unlockSectionList;  // open sections whose step is still to be shown, the first one first
};
engine::PerGame<State> S;

// ---- the steps, which the table lists section by section

std::vector<const TutorialTableData*> StepsOf(Section section)
{
    std::vector<const TutorialTableData*> steps;
    for (const TutorialTableData* row : TableDataMgr::GetAllTutorialTableDatas()) {
        if (row->section == int32_t(section)) steps.push_back(row);
    }
    return steps;
}

int32_t GetTutorialStartIndex(Section section)
{
    auto steps = StepsOf(section);
    return steps.empty() ? -1 : steps.front()->id;
}

int32_t GetTutorialEndIndex(Section section)
{
    auto steps = StepsOf(section);
    return steps.empty() ? -1 : steps.back()->id;
}

int32_t StepWidth(Section section, int32_t index, int32_t TutorialTableData::* way)
{
    const TutorialTableData* row = TableDataMgr::GetSingleTutorialTableData(index);
    return row && row->section == int32_t(section) ? row->*way : 1;
}

// ---- progress

void SaveGameDataToServer()
{
    for (const auto& [section, index] : S().index) {
        Debug::LogFormat("TutorialLog:{0}:{1}", TutorialModel::NameOf(section), index);
    }
    NetMgr::SendString(NetAPIDef::eCTS_GAMESER_SAVE_TUTORIAL, TutorialModel::SavedText());
}

void Skip(Section section)
{
    TutorialModel::HideCurrentStep(section);
    S().index[section] = GetTutorialEndIndex(section) + 1;
    TutorialModel::Finish(section);
}

constexpr const char* unreadable = "引导数据解析错误  格式不对!";

// A whole number, which may also be saved as text.
int32_t NumberIn(const Json& saved)
{
    bool isText = saved.GetKind() == Json::Kind::Text;
    auto number = isText ? engine::text::ToInt(saved.As<std::string>()) : std::nullopt;
    return number ? *number : saved.As<int32_t>();
}

// Reads the saved progress. Returns false if it is of another version of the steps, or unreadable, which is also
// logged.
bool Restore(const std::string& saved)
{
    const auto known = Json::TryParse(saved);
    if (!known || known->GetKind() != Json::Kind::Object) {
        Debug::LogError(unreadable);
        return false;
    }
    bool isNew = std::ranges::none_of(sections, [&](const auto& one) { return known->Find(one.second); });
    if (isNew) return true;
    const Json* version = known->Find("VERSION");
    if (!version || NumberIn(*version) != VersionNumber) return false;
    for (auto [section, name] : sections) {
        const Json* step = known->Find(name);
        const int32_t index = S().index[section] = step ? NumberIn(*step) : GetTutorialStartIndex(section);
        Debug::LogFormat("TutorialLog:初始化引导数据{0}*{1}", name, index);
    }
    return true;
}

// After a restart some steps are skipped, and others begin again with the first step of their group, as the table says.
void InitAdjustTutorialIndex()
{
    for (const TutorialTableData* row : TableDataMgr::GetAllTutorialTableDatas()) {
        int32_t* index = S().index.Find(Section(row->section));
        if (index && *index == row->id) *index = row->skipIndex;
    }
}

void TutorialIndexChangeOver(Section section, int32_t reported)
{
    int32_t index = S().index.At(section);
    if (index > GetTutorialEndIndex(section)) {
        TutorialModel::Finish(section);
        TutorialModel::Event_CheckTutorialState().Raise();
        TutorialModel::CheckToShowTutorial();
    } else if (!TutorialModel::IsTutorialComplete(section)) {  // a handler may have ended the section just now
        TutorialUIModel::ShowUI(section, index);
    }
    TutorialModel::Event_IndexChangeEnd().Raise(index, section);
    AnalyticsModel::UserDefineEvent(SelfEvent::TUTORIAL, reported);
    SaveGameDataToServer();
}

void ChangeIndex(Section section, int32_t next, int32_t reported)
{
    int32_t before = std::exchange(S().index[section], next);
    TutorialUIModel::CloseUI(section, before);
    Debug::LogFormat("TutorialLog:区间{0} : 当前索引{1}", TutorialModel::NameOf(section), before);
    Debug::LogFormat("TutorialLog:区间{0} :变化后索引 {1}", TutorialModel::NameOf(section), next);
    if (next > before) TutorialModel::Event_RuntimeAdjustIndex().Raise();
    TutorialIndexChangeOver(section, reported);
}

}  // namespace

const char* TutorialModel::NameOf(Section section)
{
    auto found = std::ranges::find(sections, section, [](const auto& one) { return one.first; });
    return found == std::end(sections) ? "" : found->second;
}

// ---- loading and saving

void TutorialModel::InitTutorialData(const std::string& saved)
{
    State& s = S();
    HideAllSteps();
    s.index.Clear();
    s.state.Clear();
    s.unlockSectionList.clear();
    for (auto [section, name] : sections) {
        s.index[section] = GetTutorialStartIndex(section);
        s.state[section] = TutorialState::Lock;
    }
    bool isRead = false, isCurrent = false;
    engine::Guard("the progress of the tutorial", [&] {
        isCurrent = saved.empty() || Restore(saved);
        isRead = true;
    });
    if (!isRead) Debug::LogError(unreadable);
    if (!isCurrent) SkipAllTutorial();  // the saved progress is unreadable or of another version
    Event_CheckTutorialState().Raise();
    InitAdjustTutorialIndex();
    for (const auto& [section, index] : s.index) {
        Debug::LogFormat("TutorialLog:{0}index: {1}**", NameOf(section), index);
    }
    SaveGameDataToServer();
}

std::string TutorialModel::LoadCacheData()
{
    for (auto row : LocalCache::LoadTable("tutorial_data")) return row["value"].Text();
    return "";
}

void TutorialModel::SaveTutorialData()
{
    if (S().index.Empty()) return;  // the progress is not loaded yet
    LocalCache::Store().Run("REPLACE INTO tutorial_data VALUES (?, ?)", "DATA", SavedText());
}

std::string TutorialModel::SavedText()
{
    std::vector<Json::Member> all = {{"VERSION", engine::ToText(VersionNumber)}};
    for (const auto& [section, index] : S().index) all.emplace_back(NameOf(section), index);
    return Json::Object(std::move(all)).ToText();
}

// ---- from step to step

void TutorialModel::NextStep(Section section, int32_t index)
{
    if (index != GetSectionIndex(section) || IsTutorialComplete(section)) return;
    ChangeIndex(section, index + StepWidth(section, index, &TutorialTableData::nextStepCount), index);
}

void TutorialModel::PreviousStep(Section section, int32_t index)
{
    if (index != GetSectionIndex(section)) {
        return Debug::LogErrorFormat("区间{0} : 当前索引{1}  与传入索引 {2} 不匹配", NameOf(section),
                                     GetSectionIndex(section), index);
    }
    Debug::LogFormat("引导回退一步 :  PreviousStep{0}", index);
    GuideLogUpLoad::GuideLogGuideEvent(engine::ToText(index));
    ChangeIndex(section, index - StepWidth(section, index, &TutorialTableData::previousStepCount), index);
}

void TutorialModel::SetStep(Section section, int32_t newIndex)
{
    if (!S().index.Contains(section)) return;
    Debug::LogFormat("TutorialLog:强行将教程改为区间{0} : 索引{1}", NameOf(section), newIndex);
    ChangeIndex(section, newIndex, newIndex);
}

void TutorialModel::SkipAllTutorial()
{
    for (auto [section, name] : sections) Skip(section);
    SaveGameDataToServer();
}

void TutorialModel::SkipChooseTutorial(Section section)
{
    Skip(section);
    SaveGameDataToServer();
}

void TutorialModel::Finish(Section section)
{
    S().state[section] = TutorialState::Finish;
    ZendraGameCallNative::EventCompleteTutorial(NameOf(section));
}

// ---- what is shown

void TutorialModel::UnLockTutorial(Section section)
{
    if (!IsTutorialLockAndNotComplete(section)) return;
    S().state[section] = TutorialState::Unlock;
    ShowCurrentStep(section);
}

void TutorialModel::LockTutorial(Section section) { S().state[section] = TutorialState::Lock; }

void TutorialModel::ShowCurrentStep(Section section)
{
    if (S().index.Contains(section)) TutorialUIModel::ShowUI(section, S().index.At(section));
}

void TutorialModel::HideCurrentStep(Section section)
{
    if (S().index.Contains(section)) TutorialUIModel::CloseUI(section, S().index.At(section));
}

void TutorialModel::HideAllSteps()
{
    for (auto [section, name] : sections) HideCurrentStep(section);
}

void TutorialModel::CheckToShowTutorial()
{
    std::vector<Section>& waiting = S().unlockSectionList;
    auto isDue = [](Section section) {
        return IsTutorialUnlockAndNotComplete(section) && TutorialUIModel::IsForCurrentMap(section);
    };
    std::erase_if(waiting, [isDue](Section section) { return !isDue(section); });
    for (auto [section, name] : sections) {
        bool isListed = std::ranges::find(waiting, section) != waiting.end();
        if (!isListed && isDue(section)) waiting.push_back(section);
    }
    if (waiting.empty()) return;
    const Section first = waiting.front();
    waiting.erase(waiting.begin());
    ShowCurrentStep(first);
}

// ---- how far the player is

int32_t TutorialModel::GetSectionIndex(Section section)
{
    const int32_t* index = S().index.Find(section);
    return index ? *index : 0;
}

bool TutorialModel::IsTutorialComplete(Section section)
{
    const int32_t* index = S().index.Find(section);
    return !index || *index > GetTutorialEndIndex(section) || S().state.At(section) == TutorialState::Finish;
}

bool TutorialModel::IsTutorialUnlockAndNotComplete(Section section)
{
    return !IsTutorialComplete(section) && S().state.At(section) == TutorialState::Unlock;
}

bool TutorialModel::IsTutorialLockAndNotComplete(Section section)
{
    return !IsTutorialComplete(section) && S().state.At(section) == TutorialState::Lock;
}

bool TutorialModel::IsTutorialUnlockAndComplete(Section section)
{
    const int32_t* index = S().index.Find(section);
    return index && *index > GetTutorialEndIndex(section) && S().state.At(section) == TutorialState::Unlock;
}

bool TutorialModel::HasAnyNotCompletedTutorial()
{
    return std::ranges::any_of(sections, [](const auto& one) { return TutorialUIModel::IsUIActive(one.first); });
}

bool TutorialModel::CheckPlunderTutorialOver()
{
    constexpr Section ends[] = {Section::PlunderWin, Section::PlunderFail};
    return std::ranges::any_of(ends, [](Section section) {
        const int32_t* index = S().index.Find(section);
        return index && *index >= GetTutorialEndIndex(section);
    });
}

bool TutorialModel::CheckAllTutorial()
{
    return std::ranges::all_of(sections, [](const auto& one) { return IsTutorialComplete(one.first); });
}

const TutorialModel::Indices& TutorialModel::TutorialCurrentIndexDict() { return S().index; }
const TutorialModel::States& TutorialModel::TutorialStateDict() { return S().state; }
