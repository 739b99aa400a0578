#include "game/features/tutorial/TutorialUIModel.h"

#include "engine/assets/Asset.h"
#include "engine/assets/Resources.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/ui/RichText.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/analytics/GuideLogUpLoad.h"
#include "game/core/ComponentPool.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/features/tutorial/TutorialUIDataEditor.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Vec2, engine::Vec3;
using Section = TutorialSection;

namespace {

struct State {
    ComponentPool<TutorialUIDataEditor> guidanCanvasUI{"GuidanCanvasUI"};
    engine::Dict<Section, engine::Ref<TutorialUIDataEditor>> tutorialUIDic;
    std::vector<Section> waiting;  // sections whose captain waits until another section has finished speaking
    bool playUIAnimation = true;
};
engine::PerGame<State> S;

// The captain of one section does not interrupt that of another.
bool IsAnotherSectionSpeaking(Section section)
{
    for (const auto& [other, overlay] : S().tutorialUIDic) {
        if (other != section && overlay && overlay->IsSpeaking()) return true;
    }
    return false;
}

}  // namespace

ConversionType::Vector4 ConversionType::StringToVector4(const std::string& text)
{
    Vector4 numbers{};
    const std::vector<std::string> parts = engine::text::Split(text, ',');
    for (size_t i = 0; i < std::min(parts.size(), numbers.size()); i++) {
        numbers[i] = float(engine::text::ToDouble(parts[i]).value_or(0));
    }
    return numbers;
}

Vec2 ConversionType::StrToVector2(const std::string& text) { return StrToVector3(text).XY(); }

Vec3 ConversionType::StrToVector3(const std::string& text)
{
    const Vector4 numbers = StringToVector4(text);
    return {numbers[0], numbers[1], numbers[2]};
}

engine::Rect ConversionType::StrToRect(const std::string& text)
{
    const Vector4 numbers = StringToVector4(text);
    return {numbers[0], numbers[1], numbers[2], numbers[3]};
}

std::string ConversionType::Vector2ToStr(Vec2 value) { return engine::Format("{0},{1}", value.x, value.y); }
std::string ConversionType::Vector3ToStr(Vec3 value)
{
    return engine::Format("{0},{1},{2}", value.x, value.y, value.z);
}
std::string ConversionType::Vector4ToString(const Vector4& value)
{
    return engine::Format("{0},{1},{2},{3}", value[0], value[1], value[2], value[3]);
}
std::string ConversionType::RectToStr(const engine::Rect& value)
{
    return Vector4ToString({value.x, value.y, value.width, value.height});
}

// ---- layouts and words

std::vector<TutorialUIData> TutorialUIModel::Deserialize(Section section)
{
    std::vector<TutorialUIData> steps;
    auto text = engine::Resources::Load<engine::TextAsset>("guide/" + std::string(TutorialModel::NameOf(section)));
    if (text) engine::Guard(text->name, [&] { steps = engine::FromJson<std::vector<TutorialUIData>>(text->text); });
    return steps;
}

std::optional<TutorialUIData> TutorialUIModel::FindUIdata(Section section, int32_t id)
{
    for (TutorialUIData& step : Deserialize(section)) {
        if (step.intervalId == int32_t(section) && step.tutorialId == id) return std::move(step);
    }
    return {};
}

std::string TutorialUIModel::LoadTextString(const TutorialTableData& step, TutorialMark mark)
{
    switch (mark) {
        case TutorialMark::Dialogue_Schedule_Text:
            return step.Schedule;
        case TutorialMark::Dialogue_Title_Text:
            return L10NMgr::GetText(step.title);
        case TutorialMark::Dialogue_Msg_Text:
            return L10NMgr::GetText(step.speakIndex, engine::RichText::Escape(PlayerData::UserName()));
        case TutorialMark::DoubleText:
            return L10NMgr::GetText(Words::HarvestMe);
        default:
            return " ";
    }
}

// ---- steps come and go

bool TutorialUIModel::IsForCurrentMap(Section section)
{
    switch (section) {
        case Section::RescueAncientGod:
            return InChapter();
        case Section::UnlockingPlunder:
        case Section::PlunderWin:
        case Section::PlunderFail:
        case Section::PurificationHouse:
        case Section::DailyChest:
            return OnIsland();
        default:
            return true;
    }
}

void TutorialUIModel::ShowUI(Section section, int32_t id)
{
    State& s = S();
    if (!IsForCurrentMap(section)) return;
    const TutorialTableData* row = TableDataMgr::GetSingleTutorialTableData(id);
    if (row && row->speakIndex && IsAnotherSectionSpeaking(section)) return s.waiting.push_back(section);
    if (PlayerProfile::LoadFristTutorial() == 0) {
        AnalyticsModel::UserDefineEvent(SelfEvent::FRIST_TUTORIAL);
        PlayerProfile::SaveFristTutorial(1);
    }
    Debug::LogFormat("intervalGuidId:{0}Id:{1}", TutorialModel::NameOf(section), id);
    auto layout = FindUIdata(section, id);
    if (!layout) {
        return Debug::LogFormat("UI配置表里不存在 intervalGuidId:{0} id:{1}", TutorialModel::NameOf(section), id);
    }
    auto& overlay = s.tutorialUIDic[section];
    if (!overlay) overlay = s.guidanCanvasUI.GetInstance();
    if (!overlay) return;
    static const TutorialTableData noWords{};
    overlay->ShowUI(*layout, row ? *row : noWords);
    AnalyticsModel::StatisticalGuidance(id);
    bool isChoosing = GlobalVariable::GameState() == GameState::ChooseLevelMode;
    if (section != Section::APNotEnough || isChoosing) GuideLogUpLoad::GuideLogGuideEvent(engine::ToText(id));
}

void TutorialUIModel::CloseUI(Section section, int32_t id)
{
    constexpr int32_t lineUpDone = 14120;
    std::erase(S().waiting, section);
    if (TutorialUIDataEditor* overlay = OverlayOf(section)) overlay->node->SetActive(false);
    Event_OneTutorialClose().Raise(section, id);
    if (section == Section::UnlockingPlunder && id == lineUpDone) {
        AnalyticsModel::UserDefineEvent(SelfEvent::Trigger_Guide_ID_14130);
    }
}

void TutorialUIModel::ShowWaitingSteps()
{
    for (Section section : std::exchange(S().waiting, {})) TutorialModel::ShowCurrentStep(section);
}

void TutorialUIModel::RecycleInstance(Section section)
{
    auto* overlay = S().tutorialUIDic.Find(section);
    if (!overlay) return Debug::Log("归池异常词典中不存在此帮助区间");
    if (*overlay) S().guidanCanvasUI.RecycleInstance(overlay->Get());
    S().tutorialUIDic.Remove(section);
}

TutorialUIDataEditor* TutorialUIModel::OverlayOf(Section section)
{
    auto* overlay = S().tutorialUIDic.Find(section);
    return overlay && *overlay && (*overlay)->node->IsActive() ? overlay->Get() : nullptr;
}

bool TutorialUIModel::IsUIActive(Section section) { return OverlayOf(section) != nullptr; }

void TutorialUIModel::ChangDragAnimation(Section section, Vec3 from, Vec3 to, float time)
{
    if (TutorialUIDataEditor* overlay = OverlayOf(section)) overlay->ChangeDragAnimation(from, to, time);
}

void TutorialUIModel::ChangeClickPostion(Section section, Vec3 click, Vec3 indicating)
{
    TutorialUIDataEditor* overlay = OverlayOf(section);
    if (!overlay) return Debug::Log("设置拖动动画异常 词典中不存在此帮助区间");
    if (overlay->indicating->IsActive()) return overlay->ChangeClickPostion(click, indicating);
    Debug::LogFormat("{0}该区间当前类型不属于点击类型 但是在播放拖动动画", TutorialModel::NameOf(section));
}

bool& TutorialUIModel::playUIAnimation() { return S().playUIAnimation; }
