#include "game/devtools/TutorialAuthoring.h"

#include "engine/assets/Files.h"
#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/scene/Area.h"
#include "engine/ui/Canvas.h"
#include "game/core/Debug.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/features/tutorial/TutorialUIDataEditor.h"
#include "game/features/tutorial/TutorialUIModel.h"
#include "game/map/widgets/MapSceneMgr.h"

using engine::Files, engine::Input, engine::Json, engine::Key;

FIELDS(TutorialAuthoring, Component)

namespace {

// Without the members that a layout has anyway, as the files are written.
std::string Shorten(const Json& value, const Json& usual)
{
    static const Json part = Json::Parse(engine::ToJson(RefreshUIData()));
    std::string text;
    auto add = [&text](const std::string& more) { text += (text.empty() ? "" : ", ") + more; };
    switch (value.GetKind()) {
        case Json::Kind::Array:
            for (const Json& one : value.Elements()) add(Shorten(one, part));
            return "[" + text + "]";
        case Json::Kind::Object:
            for (const auto& [name, member] : value.Members()) {
                const Json* other = usual.Find(name);
                bool isAlwaysSaid = name == "anchoredPosition";
                if (!other || member != *other || isAlwaysSaid)
                    add("\"" + name + "\": " + Shorten(member, other ? *other : Json()));
            }
            return "{" + text + "}";
        default:
            return value.ToText();
    }
}

bool IsSameStep(std::string_view line, const TutorialUIData& step)
{
    auto known = Json::TryParse(line);
    return known && known->Get("tutorialId", 0) == step.tutorialId && known->Get("intervalId", 0) == step.intervalId;
}

}  // namespace

std::string TutorialAuthoring::DataInput(std::string_view file, const TutorialUIData& step)
{
    static const Json usual = Json::Parse(engine::ToJson(TutorialUIData()));
    std::vector<std::string> steps;
    bool isNew = true;
    for (const std::string& line : engine::text::Split(file, '\n')) {
        std::string_view known = engine::text::Trim(line);
        if (known.ends_with(',')) known.remove_suffix(1);
        if (!known.starts_with('{')) continue;
        bool isIt = IsSameStep(known, step);
        if (isIt) isNew = false;
        steps.push_back(isIt ? Shorten(Json::Parse(engine::ToJson(step)), usual) : std::string(known));
    }
    if (isNew) steps.push_back(Shorten(Json::Parse(engine::ToJson(step)), usual));
    std::string text = "[";
    for (const std::string& one : steps) text += (text == "[" ? "\n    " : ",\n    ") + one;
    return text + "\n]\n";
}

void TutorialAuthoring::Update()
{
    if (Input::WentDown(Key::F8)) {
        isOn = !isOn;
        if (isOn) return MapSceneMgr::ShowFullSceneMask(this);
        MapSceneMgr::CloseFullSceneMask(this);
        if (overlay) Serialize();
        overlay = {};
    }
    if (isOn && Input::IsButtonHeld(1)) return Drag();
    held = {};
}

// What is nearest to the pointer when the button goes down.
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

void TutorialAuthoring::Serialize()
{
    TutorialUIData step = overlay->MergerTutorialUIData();
    std::string_view section = TutorialModel::NameOf(TutorialSection(step.intervalId));
    std::string path = Format("assets/guide/{0}.json", section);
    bool isWritten = Files::Write(path, DataInput(Files::ReadText(path).value_or(""), step));
    Debug::Log(Format(isWritten ? "区间{0} 索引{1}的配置信息已写入 {2}" : "区间{0} 索引{1}的配置信息无法写入 {2}",
                      section, step.tutorialId, path));
}
