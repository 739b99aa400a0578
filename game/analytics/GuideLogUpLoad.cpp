#include "game/analytics/GuideLogUpLoad.h"

#include "engine/assets/Files.h"
#include "engine/desktop/Device.h"
#include "engine/Names.h"
#include "game/analytics/UploadLog.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"

using engine::ToText;

namespace {

constexpr int32_t lastLevel = 8;
constexpr int64_t largest = 1 << 20;  // bytes
enum class GuideLogType { Finger = 1, MapObject, GuideEvent, ErrorLog };
enum class GuideLog_SceneType { Nil, BaseCamp, ChapterSelect, Chapter, Plunder };

struct State {
    std::string unsaved;
    int32_t chapter = 0;
    std::optional<engine::HttpCall> upload;
};
PerGame<State> S;

// Nil where nothing is logged.
GuideLog_SceneType GetGuideLogSceneType()
{
    using enum GuideLog_SceneType;
    if (OnIsland()) return BaseCamp;
    if (GlobalVariable::GameState() == GameState::ChooseLevelMode) return ChapterSelect;
    return InChapter() ? Chapter : InRaid() ? Plunder : Nil;
}

std::string Pair(Vec2 place) { return Format("[{0},{1}]", int32_t(place.x), int32_t(place.y)); }

void Write(GuideLogType kind, const std::string& operation, GuideLog_TargetType target, const std::string& objectId,
           const std::string& screenPlace = "", const std::string& cell = "")
{
    const GuideLog_SceneType scene = GetGuideLogSceneType();
    if (scene == GuideLog_SceneType::Nil || GuideLogUpLoad::IsStop()) return;
    Vec2 screen = engine::Device::ScreenSize();
    std::string chapter = scene == GuideLog_SceneType::ChapterSelect ? "" : ToText(S().chapter);
    std::string fields[] = {ToText(PlayerData::UserID()),
                            ToText(PlayerData::Level()),
                            ToText(int32_t(kind)),
                            operation,
                            ToText(int32_t(target)),
                            ToText(TimerMgr::GetMillisecond()),
                            ToText(int32_t(scene)),
                            chapter,
                            screenPlace,
                            cell,
                            Pair(screen),
                            Format("{0:.00}", screen.x / screen.y),
                            objectId};
    std::string& all = S().unsaved;
    for (const std::string& field : fields) all += field + "|";
    all.back() = '\n';
}

}  // namespace

bool GuideLogUpLoad::IsStop()
{
    int32_t lastDigit = PlayerData::UserID() % 10;
    return lastDigit < 1 || lastDigit > 3 || PlayerData::Level() > lastLevel;
}

void GuideLogUpLoad::GuideLogFinger(GuideLog_FingerType finger, GuideLog_TargetType target, int32_t objectId,
                                    Vec2 place, const std::string& cell)
{
    Write(GuideLogType::Finger, ToText(int32_t(finger)), target, objectId ? ToText(objectId) : "", Pair(place), cell);
}

void GuideLogUpLoad::GuideLogMapObjectEvent(GuideLog_MapObjectType what, const std::string& objectId)
{
    if (what == GuideLog_MapObjectType::Nil) return;
    Write(GuideLogType::MapObject, ToText(int32_t(what)), GuideLog_TargetType::MapObject, objectId);
}

void GuideLogUpLoad::GuideLogGuideEvent(const std::string& guideId)
{
    Write(GuideLogType::GuideEvent, guideId, GuideLog_TargetType::Nil, "");
}

void GuideLogUpLoad::ErrorLogGuideEvent(const std::string& errorMessage)
{
    Write(GuideLogType::ErrorLog, errorMessage, GuideLog_TargetType::Nil, "");
}

void GuideLogUpLoad::SaveFile()
{
    State& s = S();
    bool isUploading = s.upload && s.upload->Started() && !s.upload->Ended();
    if (IsStop() || isUploading) return;
    std::string path = engine::Files::Persistent("GuideLog/guideLog.txt");
    engine::Files::MakeFolderOf(path);
    if (engine::Files::Size(path) > largest) engine::Files::Delete(path);  // starts a new log
    if (engine::Files::Append(path, s.unsaved)) s.unsaved.clear();
    s.upload = UploadLog::DoUpload(path, "GuideLog");
}

void GuideLogUpLoad::SetChapter(int32_t index) { S().chapter = index; }

GuideLog_MapObjectType GuideLogUpLoad::GetMapObjectType(int32_t action)
{
    using enum GuideLog_MapObjectType;
    constexpr GuideLog_MapObjectType codes[] = {Nil, Add, Update, Delete, Merge, Move, TapOutput, Survival, Derivative};
    return action > 0 && action < int32_t(std::size(codes)) ? codes[action] : Nil;
}
