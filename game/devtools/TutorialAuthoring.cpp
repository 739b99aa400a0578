#include "game/devtools/TutorialAuthoring.h"

#include "engine/assets/Files.h"
#include "engine/input/Input.h"
#include "engine/scene/Area.h"
#include "engine/ui/Canvas.h"
#include "game/core/Debug.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/features/tutorial/TutorialUIDataEditor.h"
#include "game/features/tutorial/TutorialUIModel.h"
#include "game/map/widgets/MapSceneMgr.h"
#include "game/ui/dialogs/ConfirmUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using engine::Files, engine::Input, engine::Key;

COMPONENT(TutorialAuthoring)

std::string TutorialAuthoring::DataInput(const std::string& file, const TutorialUIData& step)
{
    std::vector<TutorialUIData> steps;
    if (!file.empty()) steps = engine::FromJson<std::vector<TutorialUIData>>(file);
    std::erase_if(steps, [&step](const TutorialUIData& one) {
        return one.tutorialId == step.tutorialId && one.intervalId == step.intervalId;
    });
    steps.push_back(step);
    return engine::ToJson(steps);
}

void TutorialAuthoring::Update()
{
    if (Input::WentDown(Key::F8)) {
        isOn = !isOn;
        if (isOn) return MapSceneMgr::ShowFullSceneMask(this);
        MapSceneMgr::CloseFullSceneMask(this);
        if (overlay) OpenTip();
        overlay = {};
    }
    if (isOn && overlay) ChangeStepByKeys();
    if (isOn && Input::IsButtonHeld(1)) return Drag();
    held = {};
}

void TutorialAuthoring::ChangeStepByKeys()
{
    TutorialUIData step = overlay->MergerTutorialUIData();
    auto type = TutorialType(step.tutorialType);
    auto uiType = TutorialUIType(step.tutorialUiType);
    int32_t hole = step.click.index;
    for (int32_t number = 0; number <= 7; number++) {
        if (!Input::WentDown(Key(int32_t(Key::Digit0) + number))) continue;
        if (number == 0) {
            uiType = uiType == TutorialUIType::Mandatory ? TutorialUIType::NoMandatory : TutorialUIType::Mandatory;
        } else if (number == 7) {
            hole = 1 - hole;
        } else {
            type = TutorialType(number - 1);
        }
        overlay->RefreshInspector(type, uiType, hole);
    }
}

// Moves the part of a step that was nearest to the pointer when the left mouse button went down.
void TutorialAuthoring::Drag()
{
    auto place = [](const TutorialUIDataEditor& step) {
        return step.node->Get<engine::Canvas>()->ScreenToCanvas(Input::PointerPlace());
    };
    if (!held) {
        float nearest = std::numeric_limits<float>::max();
        for (const auto& [section, state] : TutorialModel::TutorialStateDict()) {
            TutorialUIDataEditor* step = TutorialUIModel::OverlayOf(section);
            if (!step) continue;
            for (Node* slot : {step->click, step->indicating, step->move, step->dialogue}) {
                Vec2 middle = step->node->Get<engine::Canvas>()->WorldToCanvas(slot->WorldPosition());
                float distance = (middle - place(*step)).Length();
                if (!slot->IsActive() || distance >= nearest) continue;
                nearest = distance;
                held = slot;
                overlay = step;
            }
        }
    } else if (overlay) {
        held->area->SetAnchored(held->area->Anchored() + place(*overlay) - pointer);
    }
    if (overlay) pointer = place(*overlay);
}

void TutorialAuthoring::OpenTip()
{
    TutorialUIData step = overlay->MergerTutorialUIData();
    auto* question = UIMgr::ShowUI<ConfirmUI>(UIDef::ConfirmUI);
    question->SetContentText(Format("配置表中已经存在 区间{0} 索引{1}的配置信息，是否替换？",
                                    TutorialModel::NameOf(TutorialSection(step.intervalId)), step.tutorialId));
    question->SetYesButtonText("替换");
    question->SetNoButtonText("取消");
    question->SetIsDestructive(true);
    question->SetCallback([step](bool yes) {
        if (yes) Serialize(step);
    });
}

void TutorialAuthoring::Serialize(const TutorialUIData& step)
{
    std::string_view section = TutorialModel::NameOf(TutorialSection(step.intervalId));
    std::string path = Format("assets/guide/{0}.json", section);
    bool isWritten = Files::Write(path, DataInput(Files::ReadText(path).value_or(""), step));
    Debug::Log(Format(isWritten ? "区间{0} 索引{1}的配置信息已写入 {2}" : "区间{0} 索引{1}的配置信息无法写入 {2}",
                      section, step.tutorialId, path));
}
