#include "game/features/tutorial/TutorialUIDataEditor.h"

#include "engine/core/Text.h"
#include "engine/scene/Area.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/features/chapters/ChapterSceneTipInterface.h"
#include "game/features/chapters/ChapterSceneUICtrl.h"
#include "game/features/tutorial/FingerAnimation.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/features/tutorial/TutorialUIModel.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/DragObjectMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/PlayerRows.h"
#include "game/ui/TypedText.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UIUtil.h"

// Catches touches around the rectangle of the node above this one. What the player drags out of it can be dropped
// there.
class TutorialSurround : public engine::Catcher {
public:
    bool Covers(Vec2 place) const override;
};
COMPONENT(TutorialSurround)

bool TutorialSurround::Covers(Vec2 place) const
{
    return !DragObjectMgr::StartResponse() && !node->Parent()->area->Local().Contains(place);
}

// Marks a text, picture or button that a step can set or hide. `mark` is a TutorialMark.
class TutorialUIItemData : public Component {
public:
    int32_t FIELD(mark) = 0;
};
COMPONENT(TutorialUIItemData)

// Darkens the screen from its edges inwards, until only a hole in a golden frame is left. The hole is a rectangle
// around several things, or a circle around a single one. Touches outside the hole do nothing from the beginning.
class TutorialHighlightTip : public Component {
public:
    enum Shape { Rectangle, Circle };  // the values of TransFormMessage::index for a hole

    void RefreshMask(Vec2 size, Shape shape);

    Node* FIELD(dark);                        // holds all that is drawn, and closes onto the hole
    Image *FIELD(dimLeft), *FIELD(dimRight);  // the dark areas beside the hole, as tall as the hole
    Image* FIELD(hole);                       // if active, touches in the hole do not reach the game
    Node* FIELD(corners);                     // the dark corners around a circle
    std::vector<Node*> FIELD(frames);         // one for each shape
};
COMPONENT(TutorialHighlightTip)

void TutorialHighlightTip::RefreshMask(Vec2 size, Shape shape)
{
    // The whole screen, in canvas units. A hole that is larger than that does not move.
    const Vec2 all(std::max(2700.f, size.x), std::max(1500.f, size.y));
    constexpr float shrinkTime = 0.3f;
    Tweens::To(dark, Size, size, shrinkTime).From(all);
    for (Image* side : {dimLeft, dimRight}) {
        const float width = Size.get(*side->node).x;
        Tweens::To(side->node, Size, Vec2(width, size.y), shrinkTime).From({width, all.y});
    }
    corners->SetActive(shape == Circle);
    for (size_t i = 0; i < frames.size(); i++) frames[i]->SetActive(i == size_t(shape));
    frames.at(size_t(shape))->SetScale(shape == Circle ? 1.36f : 1);  // the ring has to cover the edge of the hole
}

// The captain's words, with buttons to the next and the previous step, which appear once the text is complete. A tap on
// the words completes them at once.
class TutorialResponse : public Component {
public:
    void Created() override;
    void OnTake() override;

    void StartPlayAnimation(const std::string& words);
    void PopUp();

    Event<> Event_Next, Event_Previous;

    TypedText* FIELD(megText);
    Button* FIELD(completeButton);  // covers the words and the other buttons while the captain speaks
    Group* FIELD(dialogueMask);     // darkens the screen behind the captain
    std::vector<Button*> FIELD(NextList), FIELD(PreviousList);
    bool hasPrevious = false;  // else the buttons to the previous step are dimmed

private:
    void ShowButtons(bool shown);
};
COMPONENT(TutorialResponse)

void TutorialResponse::Created()
{
    if (PlayerProfile::LoadFristTutorialUIOpen() == 0) {
        AnalyticsModel::UserDefineEvent(SelfEvent::FRIST_TUTORIAL_UI_OPEN);
        PlayerProfile::SaveFristTutorialUIOpen(1);
    }
}

void TutorialResponse::OnTake()
{
    for (Button* button : NextList) button->click.Add(this, [this] { Event_Next.Raise(); });
    for (Button* button : PreviousList) button->click.Add(this, [this] { Event_Previous.Raise(); });
    completeButton->click.Add(this, [this] { megText->Complete(); });
}

void TutorialResponse::StartPlayAnimation(const std::string& words)
{
    ShowButtons(false);
    megText->Write(words, Alive(this, [this] { ShowButtons(true); }));
}

// Grows as panels do. PlayUIAnimation would add its mask to the variants of the dialogue.
void TutorialResponse::PopUp()
{
    SoundMgr::PlayUIOpen();
    Tweens::To(node, Scale, 1, 0.25f).From(0.4f).Ease(UIMgr::AppearCurve());
    Tweens::To(dialogueMask, Alpha, 1, 1).From(0);
}

void TutorialResponse::ShowButtons(bool shown)
{
    completeButton->node->SetActive(!shown);
    for (const auto* list : {&NextList, &PreviousList}) {
        bool hasStep = list == &NextList || hasPrevious;
        for (Button* button : *list) {
            auto* group = button->node->GetOrAdd<Group>();
            group->alpha = !shown ? 0 : hasStep ? 1 : 0.5f;
            group->interactable = hasStep;
        }
    }
}

COMPONENT(TutorialUIDataEditor)

namespace {

// What each type of step shows. `holeBlocksTouches`: touches in the hole of `click` do not reach the game behind it.
struct Arrangement {
    bool click, indicating, move, dialogue;
    bool holeBlocksTouches = false;
};
constexpr Arrangement arrangements[] = {
    {.click = true, .indicating = true, .holeBlocksTouches = true},                    // Click
    {.click = true, .move = true},                                                     // Move
    {.dialogue = true},                                                                // Dialogue
    {.click = true, .indicating = true, .dialogue = true, .holeBlocksTouches = true},  // Dialogue_Click
    {.click = true, .holeBlocksTouches = true},                                        // LimitRaycastPenetrate
    {.click = true, .indicating = true},                                               // Click_Penetrate
};

void Place(Node& slot, const TransFormMessage& element)
{
    auto pair = ConversionType::StrToVector2;
    engine::Area& area = slot.MakeArea();
    area.SetAnchors(pair(element.min), pair(element.max));
    area.SetAnchored(pair(element.anchoredPosition));
    area.SetSizeDelta(pair(element.sizeDelta));
    Vec2 scale = pair(element.scale);
    slot.SetScale({scale.x, scale.y, 1});
    slot.SetAngles({0, 0, pair(element.rotation).x});
}

// The opposite of Place: writes down where a slot stands.
TransFormMessage ConversionToTransFormMessage(const Node& slot, TransFormMessage element)
{
    auto text = ConversionType::Vector2ToStr;
    const engine::Area& area = *slot.area;
    float angle = std::round(slot.Angles().z);
    element.anchoredPosition = text({std::round(area.Anchored().x), std::round(area.Anchored().y)});
    element.sizeDelta = text(area.SizeDelta());
    element.min = text(area.AnchorMin());
    element.max = text(area.AnchorMax());
    element.scale = text(slot.Scale().XY());
    element.rotation = text({angle, angle});
    return element;
}

// The default layout of an element that the step did not have before: its position in the template, and its first
// variant with all parts.
TransFormMessage DefaultLayout(const Node& slot)
{
    TransFormMessage element = ConversionToTransFormMessage(slot, {});
    if (slot.Children().empty()) return element;
    element.structureType = int32_t(StructureType::UsingOnUI);
    for (const TutorialUIItemData* part : slot.Children().front()->GetAllWithin<TutorialUIItemData>()) {
        element.dataList.push_back({.type = part->node->Get<Label>() != nullptr, .mark = part->mark});
    }
    return element;
}

}  // namespace

void TutorialUIDataEditor::OnTake()
{
    auto press = [this](const engine::Pointer&) {
        if (!isWaiting) Event_GuideFeedback().Raise(IntervalId(), TutorialId());
    };
    fullScreenClick->GetOrAdd<engine::PointerEvents>()->down.Add(this, press);
    tutorialHighlightPanel->hole->node->GetOrAdd<engine::PointerEvents>()->click.Add(this, press);
    tutorialResponse->Event_Next.Add(this, [this] { TutorialModel::NextStep(IntervalId(), TutorialId()); });
    tutorialResponse->Event_Previous.Add(this, [this] {
        TutorialUIModel::playUIAnimation() = false;
        TutorialModel::PreviousStep(IntervalId(), TutorialId());
        TutorialUIModel::playUIAnimation() = true;
    });
}

void TutorialUIDataEditor::ShowUI(const TutorialUIData& layout, const TutorialTableData& row)
{
    data = layout;
    step = &row;
    startWaitTime = layout.startWaitTime;
    endTimeOver = layout.endTimeOver;
    isSpeaking = row.speakIndex != 0;
    popsUp = TutorialUIModel::playUIAnimation();
    node->SetActive(true);
    HideAllUI();
    isWaiting = startWaitTime > 0;
    isWaiting ? fullScreenClick->SetActive(true) : RefreshUI();
}

TutorialUIData TutorialUIDataEditor::MergerTutorialUIData() const
{
    TutorialUIData now = data;
    for (auto [slot, element] : {std::pair{click, &now.click}, std::pair{indicating, &now.indicating},
                                 std::pair{move, &now.move}, std::pair{dialogue, &now.dialogue}}) {
        *element = slot->IsActive() ? ConversionToTransFormMessage(*slot, *element) : TransFormMessage();
    }
    return now;
}

void TutorialUIDataEditor::RefreshInspector(TutorialType type, TutorialUIType uiType, int32_t hole)
{
    // A new copy, whose elements stand where the template puts them.
    const auto& fresh = *Templates::Make("GuidanCanvasUI", node)->Get<TutorialUIDataEditor>();
    for (auto [slot, element, freshSlot] :
         {std::tuple{click, &data.click, fresh.click}, std::tuple{indicating, &data.indicating, fresh.indicating},
          std::tuple{move, &data.move, fresh.move}, std::tuple{dialogue, &data.dialogue, fresh.dialogue}}) {
        if (slot->IsActive()) *element = ConversionToTransFormMessage(*slot, *element);
        const bool isMissing = element->scale == TransFormMessage().scale;  // only missing elements have the scale 0
        if (isMissing) *element = DefaultLayout(*freshSlot);
    }
    fresh.node->Destroy();
    data.tutorialType = int32_t(type);
    data.tutorialUiType = int32_t(uiType);
    data.click.index = hole;
    RefreshUI();
}

void TutorialUIDataEditor::Update()
{
    if (!step) return;  // RefreshInspector makes a copy of the template without a step
    holeParent->SetScale(HoleScale());
    const UIBase* top = UIMgr::CurrentUI();
    const bool isWindowOpen =
        (top && top->Name() != UIDef::MainUI) || CommonObjectMgr::GetObjectCtrl()->node->IsActive();
    // The dialogs of a chapter are parts of its screen.
    const auto* chapter = dynamic_cast<const ChapterSceneUICtrl*>(top);
    const bool isCovered = (isWindowOpen && (click->IsActive() || IntervalId() == TutorialSection::DailyChest)) ||
                           (chapter && chapter->chapterSceneTipInterface->IsAnyOpen());
    auto* all = node->GetOrAdd<Group>();
    all->alpha = isCovered ? 0 : 1;
    all->blocksTouches = !isCovered;
    if (isCovered) return;

    if (isWaiting) {
        startWaitTime -= Time::Delta();
        if (startWaitTime > 0) return;
        isWaiting = false;
        RefreshUI();
    } else if (endTimeOver > 0) {
        endTimeOver -= Time::Delta();
        if (endTimeOver <= 0) TutorialModel::NextStep(IntervalId(), TutorialId());
    }
}

void TutorialUIDataEditor::HideAllUI()
{
    for (Node* part : {click, indicating, move, dialogue, fullScreenClick}) part->SetActive(false);
}

void TutorialUIDataEditor::RefreshUI()
{
    HideAllUI();
    bool isMandatory = TutorialUIType(data.tutorialUiType) == TutorialUIType::Mandatory;
    if (size_t(data.tutorialType) >= std::size(arrangements)) return;
    const Arrangement& shown = arrangements[size_t(data.tutorialType)];
    Place(*click, data.click);
    fullScreenClick->SetActive(isMandatory && !shown.click);
    if (isMandatory && shown.click) {
        click->SetActive(true);
        tutorialHighlightPanel->RefreshMask(ConversionType::StrToVector2(data.click.sizeDelta),
                                            TutorialHighlightTip::Shape(data.click.index));
        tutorialHighlightPanel->hole->node->SetActive(shown.holeBlocksTouches);
    }
    // In very wide and very high windows, the buttons in the corners keep clear of the edges, and so must a hand there.
    const bool isAtCorner = ConversionType::StrToVector2(data.indicating.min).x != 0.5f;
    indicating->SetParent(isAtCorner ? edges : node, Node::Keep::Local);
    // The hand that drags starts to move as soon as it is active, so start and end are set before.
    fingerAnimation->moveTime = data.moveTime;
    if (data.movePostion.size() > 1) {
        fingerAnimation->from = ConversionType::StrToVector2(data.movePostion[0]);
        fingerAnimation->to = ConversionType::StrToVector2(data.movePostion[1]);
    }
    struct {
        bool isShown;
        Node* slot;
        const TransFormMessage& element;
    } slots[] = {{shown.indicating, indicating, data.indicating},
                 {shown.move, move, data.move},
                 {shown.dialogue, dialogue, data.dialogue}};
    for (const auto& one : slots) {
        if (!one.isShown) continue;
        Place(*one.slot, one.element);
        one.slot->SetActive(true);
        LoadContent(*one.slot, one.element);
    }
}

// A slot's children are its variants. Shows one of them filled, or a template in their place, or nothing.
void TutorialUIDataEditor::LoadContent(Node& slot, const TransFormMessage& element)
{
    constexpr std::string_view preset = "preset";
    if (Node* last = slot.Find(preset)) last->Destroy();
    auto structure = StructureType(element.structureType);
    int32_t chosen = structure == StructureType::UsingOnUI ? element.index : -1;
    auto variants = slot.Children();
    for (size_t i = 0; i < variants.size(); i++) variants[i]->SetActive(int32_t(i) == chosen);
    if (structure == StructureType::LoadPreset) {
        Node* made = Templates::Make(element.presetName, &slot);
        if (made) made->SetName(std::string(preset));
    } else if (structure == StructureType::UsingOnUI) {
        if (chosen == -1) return Debug::Log("聊天框不存在数据");
        if (size_t(chosen) >= variants.size()) return Debug::Log("聊天框索引数据太大");
        if (element.dataList.empty()) Debug::Log("表为空");
        LoadPresetData(*variants[size_t(chosen)], element.dataList);
    }
}

void TutorialUIDataEditor::LoadPresetData(Node& variant, const std::vector<RefreshUIData>& parts)
{
    for (TutorialUIItemData* part : variant.GetAllWithin<TutorialUIItemData>()) {
        for (const RefreshUIData& entry : parts) {
            if (entry.mark != part->mark) continue;
            part->node->SetActive(entry.display == 1);
            auto mark = TutorialMark(entry.mark);
            if (entry.display != 1 || mark == TutorialMark::None) continue;
            auto text = engine::text::ToInt(entry.resourcePath);
            std::string words = text ? L10NMgr::GetText(*text) : TutorialUIModel::LoadTextString(*step, mark);
            if (mark == TutorialMark::Dialogue_Icon_Image) {
                auto icon = Sprites::Get(step->icon);  // logs a missing picture
                if (Sprites::Exists(step->icon)) part->node->Get<Image>()->sprite = icon;
            } else if (mark == TutorialMark::Dialogue_Msg_Text) {
                tutorialResponse->StartPlayAnimation(words);
            } else if (mark == TutorialMark::Dialogue_Schedule_Text) {
                const std::u32string row = engine::text::Decode(words);
                bool isInRow = row.size() > 4;  // a text such as "(1/2)" means the first of two steps
                ShowSchedule(isInRow ? int32_t(row[1] - U'0') : 0, isInRow ? int32_t(row[3] - U'0') : 0);
            } else if (auto* label = part->node->Get<Label>()) {
                label->SetText(words);
            }
        }
    }
}

void TutorialUIDataEditor::ShowSchedule(int32_t current, int32_t total)
{
    for (size_t i = 0; i < circleArry.size(); i++) {
        Image& dot = *circleArry[i];
        bool isCurrent = int32_t(i) + 1 == current;
        dot.node->SetActive(int32_t(i) < total);
        dot.sprite = Sprites::Get(isCurrent ? "tutorial_dot_on" : "tutorial_dot");
        if (isCurrent) Tweens::To(dot.node, Scale, 1.1f, 0.1f).From(1).Loops(2, Loop::BackAndForth);
    }
    tutorialResponse->hasPrevious = current > 1;
    if (current == 1 && popsUp) tutorialResponse->PopUp();
}

// ---- places on the map

// The size of map objects depends only on the window's height, the size of panels also on its width. In a nearly square
// window, map objects are therefore larger than the layouts assume, and the hole around them has to be larger, too.
float TutorialUIDataEditor::HoleScale() const { return node->area->Size().y / Canvas::reference.y; }

Vec2 TutorialUIDataEditor::OnCanvas(Vec3 place) const
{
    return UIUtil::WorldToCanvasPosition(node, CameraGestureMgr::Instance()->gameCamera, place);
}

void TutorialUIDataEditor::ChangeDragAnimation(Vec3 from, Vec3 to, float time)
{
    fingerAnimation->from = OnCanvas(from);
    fingerAnimation->to = OnCanvas(to);
    fingerAnimation->moveTime = time;
    if (data.movePostion.empty()) return;
    // The hand starts at the object's foot, while the hole is centred on the whole object. The offset between them
    // comes from the layout.
    const Vec2 above = ConversionType::StrToVector2(data.click.anchoredPosition) -
                       ConversionType::StrToVector2(data.movePostion.at(0));
    click->area->SetAnchored(fingerAnimation->from / HoleScale() + above);
}

void TutorialUIDataEditor::ChangeClickPostion(Vec3 clickPostion, Vec3 indicatingPostion)
{
    indicating->SetParent(node, Node::Keep::Local);  // it may have pointed at a button in a corner
    for (Node* slot : {click, indicating}) slot->area->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    click->area->SetAnchored(OnCanvas(clickPostion) / HoleScale());
    indicating->area->SetAnchored(OnCanvas(indicatingPostion));
}
