#include "game/ui/UIMgr.h"

#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Pointer.h"
#include "game/core/Debug.h"
#include "game/core/ResMgr.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"

COMPONENT(UIMgr)

namespace {

// Panels are destroyed with their scene. References to them that are still in these lists read as empty.
struct State {
    Ref<UIMgr> instance;
    Dict<std::string, Ref<UIBase>> UIDict;  // all panels that were made, open or not
    std::vector<Ref<UIBase>> UILinkedList;  // the open panels, each once; the last one is the top
    std::function<bool()> showNativeQuitDialog;
    bool unloadAssetWhenUIClose = false;
    double enteredAt = -1;  // when Enter last pressed a button, in real time
    double escapedAt = -1;  // when Escape was last pressed
};
PerGame<State> S;

std::vector<Ref<UIBase>>& OpenPanels()
{
    std::erase_if(S().UILinkedList, [](const Ref<UIBase>& panel) { return !panel; });
    return S().UILinkedList;
}

UIBase* Made(std::string_view name)
{
    const Ref<UIBase>* panel = S().UIDict.Find(std::string(name));
    return panel ? panel->Get() : nullptr;
}

UIBase* FindOrCreate(std::string_view name)
{
    UIBase* panel = Made(name);
    return panel ? panel : UIMgr::CreateUI(name);
}

bool IsTop(std::string_view name)
{
    const UIBase* top = UIMgr::CurrentUI();
    return top && top->ObjectName() == name;
}

void Push(UIBase* panel)
{
    Debug::Log("UIMgr ShowUI: " + panel->Name());
    std::erase(OpenPanels(), Ref<UIBase>(panel));  // if it is open already, it moves to the top and is not listed twice
    OpenPanels().push_back(panel);
    ResMgr::StartRecordUIAsset(panel->Name());
    panel->node->SetActive(true);
    panel->isLeaving = false;
}

}  // namespace

void UIMgr::Created()
{
    S().instance = this;
    // A double tap that closes a window may also close the window behind it, but press no other button there.
    engine::Pointers::SetClosers([](const Node& button) { return HasWord(button.Name(), "close"); });
}

Camera* UIMgr::UICamera() { return S().instance->uiCamera; }
const Curve& UIMgr::AppearCurve() { return S().instance->useCurve; }

// ---- the open panels

UIBase* UIMgr::CurrentUI() { return OpenPanels().empty() ? nullptr : OpenPanels().back().Get(); }

bool UIMgr::IsMapInSight()
{
    return !CurrentUI() || IsTop(UIDef::MainUI) || IsTop(UIDef::ChapterSceneUI) || IsTop(UIDef::MajorFestivalsUI);
}

UIBase* UIMgr::FindOpen(std::string_view name)
{
    for (const Ref<UIBase>& panel : OpenPanels()) {
        if (panel->Name() == name) return panel.Get();
    }
    return nullptr;
}

bool UIMgr::IsOpen(std::string_view name) { return FindOpen(name); }

UIBase* UIMgr::Neighbour(const UIBase* panel, int step)
{
    const auto& open = OpenPanels();
    for (int at = int(open.size()) - 1; at >= 0; at--) {
        if (open[size_t(at)].Get() != panel) continue;
        int next = at + step;
        return next >= 0 && next < int(open.size()) ? open[size_t(next)].Get() : nullptr;
    }
    return nullptr;
}

// Whether the name contains the whole word, as "joinedCloseButton" does with "close" and "enclosedButton" does not.
bool UIMgr::HasWord(const std::string& name, std::string_view word)
{
    auto isLower = [&](size_t at) { return at < name.size() && std::islower(static_cast<unsigned char>(name[at])); };
    size_t at = engine::text::Lower(name).find(word);
    return at != name.npos && (at == 0 || !isLower(at)) && !isLower(at + word.size());
}

// ---- making and showing

UIBase* UIMgr::CreateUI(std::string_view name)
{
    if (!S().instance || !Templates::Exists(name)) {
        Debug::LogError("要创建的UI不存在: " + std::string(name));
        return nullptr;
    }
    Node* node = Templates::Make(name, S().instance->UIRoot, Templates::Shown::No);
    node->SetName(std::string(name));
    node->GetOrAdd<Canvas>();
    auto* panel = node->GetOrAdd<UIBase>();  // for templates without a class of their own
    panel->name = name;
    S().UIDict[panel->name] = panel;
    panel->OnCreate();
    UIDef::SetOrderLayer(*panel, name);
    Event_UICreated().Raise(panel);
    return panel;
}

UIBase* UIMgr::ShowUI(std::string_view name)
{
    if (IsTop(name) && !CurrentUI()->isLeaving) return CurrentUI();
    UIBase* panel = FindOrCreate(name);
    if (panel) ShowUI(panel);
    return panel;
}

void UIMgr::ShowUI(UIBase* panel)
{
    Push(panel);
    panel->OnShow();
    ResMgr::StopRecordUIAsset();
    engine::Input::PutBackSoon();
    Event_UIShow().Raise(panel);
}

// ---- hiding

void UIMgr::HideUI(UIBase* panel)
{
    Debug::Log("UIMgr HideUI: " + panel->Name());
    std::erase(OpenPanels(), Ref<UIBase>(panel));
    panel->node->SetActive(false);
    if (S().unloadAssetWhenUIClose) ResMgr::UnloadUIAsset(panel->Name());
    panel->OnHide();
    Event_UIHide().Raise(panel);
    if (UIBase* top = CurrentUI()) top->OnBecameTopCauseByOtherUIClose();
    Event_UIBecameTopCauseByOtherUIClose().Raise(panel);
}

void UIMgr::HideUI(std::string_view name)
{
    UIBase* top = CurrentUI();
    if (!top) return;
    if (top->Name() == name) return HideUI(top);
    if (UIBase* panel = Made(name)) return HideUI(panel);
    Debug::LogWarning("试图Hide不在实例字典中的UI: " + std::string(name) + "最上层的UI: " + top->Name());
}

void UIMgr::BackwardToUI(UIBase* panel)
{
    if (!std::ranges::count(OpenPanels(), panel, &Ref<UIBase>::Get)) {
        return Debug::LogError("回退目标不存在: " + panel->Name());
    }
    // An error stays open until the player has confirmed it, and the notice of a lost connection until the game is
    // connected again.
    auto stays = [](const std::string& name) {
        return name == UIDef::NetErrorUI || name == UIDef::ReConnectUI || name == UIDef::AutoReconnectUI;
    };
    auto top = [stays] {
        UIBase* highest = CurrentUI();
        while (highest && stays(highest->Name())) highest = highest->PreviousUI();
        return highest;
    };
    while (top() && top() != panel) HideUI(top());
}

void UIMgr::BackwardToUI(std::string_view name)
{
    if (UIBase* panel = Made(name)) return BackwardToUI(panel);
    Debug::LogError("回退目标不存在: " + std::string(name));
}

void UIMgr::HideAllUI()
{
    while (CurrentUI()) CurrentUI()->Hide();
}

void UIMgr::SetActive(std::string_view name, bool isActive, bool isSpecial)
{
    UIBase* panel = Made(name);
    if (!panel) return;
    panel->node->SetActive(isActive);
    if (!isActive) return;
    if (isSpecial) {
        panel->OnSetActiveTrue();
    } else {
        panel->OnShow();
    }
}

void UIMgr::DestoryUI(std::string_view name)
{
    UIBase* panel = Made(name);
    S().UIDict.Remove(std::string(name));
    if (panel) panel->node->Destroy();
}

void UIMgr::SetUnloadAssetWhenUIClose(bool on) { S().unloadAssetWhenUIClose = on; }

// ---- Enter, and Escape or the device's button for going back

void UIMgr::SetNativeQuitDialog(std::function<bool()> show) { S().showNativeQuitDialog = std::move(show); }

// Seconds. The second press of a key was not meant for what the first one has opened or uncovered.
static constexpr double doublePress = 0.4;

// The button that Enter presses: one with `enter`, or else the only one with words that the mouse could press now. It
// has to be green, because buttons that cost something are gold. Beside a text field it needs `enter`, because there
// the player may only want to end a line.
static Button* ButtonForEnter()
{
    if (Time::RealTime() - S().enteredAt < doublePress) return nullptr;
    std::vector<Button*> choices;
    for (Button* button : engine::Scene::Root()->GetAllWithin<Button>(Node::Hidden::Skip)) {
        if (!button->IsWithinReach()) continue;
        if (Time::RealTime() - Canvas::Of(*button->node)->ShownAt() < doublePress) continue;
        if (button->enter) return button;
        if (button->node->GetWithin<Label>(Node::Hidden::Skip)) choices.push_back(button);
    }
    if (choices.size() != 1 || choices[0]->node->GetWithin<Label>(Node::Hidden::Skip)->style != "green") return nullptr;
    const bool hasField = Canvas::Of(*choices[0]->node)->node->GetWithin<InputField>(Node::Hidden::Skip);
    return hasField ? nullptr : choices[0];
}

// Closes the window in front, or returns false if there is none to close. A window that cannot be left does not keep
// the key from one behind it that the mouse could reach.
static bool LeaveFrontWindow()
{
    bool isClosing = false;  // a window still shrinks away, so the key is meant for the one behind it
    bool isFront = true;
    const Node* last = nullptr;
    for (const engine::Drawing* drawing : Canvas::FrontFirst()) {
        auto* panel = drawing->node->GetAbove<UIBase>();  // the popup of rewards and the captain's words are no panels
        const Node* window = panel ? panel->node : Canvas::Of(*drawing->node)->node;
        if (window == std::exchange(last, window) || (panel && !UIMgr::IsOpen(panel->Name()))) continue;
        if (panel && panel->isLeaving) {
            isClosing = true;
            continue;
        }
        if (!panel && !Group::Over(*window).blocksTouches) continue;  // the captain hides while a window is open
        if (!isFront && !engine::Pointers::CanHit(*window)) continue;
        if (panel ? panel->GoBack() : UIBase::PressWayBack(*window)) return true;
        if (panel) isFront = false;
    }
    return isClosing;
}

void UIMgr::Update()
{
    if (engine::Input::WentDown(engine::Key::Enter)) {
        if (Button* button = ButtonForEnter()) {
            S().enteredAt = Time::RealTime();
            button->Click();
        }
    }
    if (!engine::Input::WentUp(engine::Key::Escape)) return;
    const bool isSecond = Time::RealTime() - std::exchange(S().escapedAt, Time::RealTime()) < doublePress;
    if (S().showNativeQuitDialog && S().showNativeQuitDialog()) return;
    if (IsOpen(UIDef::QuitGameUI)) {
        HideUI(UIDef::QuitGameUI);
    } else if (!LeaveFrontWindow() && !isSecond) {
        ShowUI(UIDef::QuitGameUI);
    }
}
