#include "game/net/panels/LinkServerUI.h"

#include "game/tables/L10NMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(LinkServerUI)

namespace {

constexpr int32_t lookingForOpponent = 29300029, buying = 23800020, restoringPurchases = 31500006,
                  openingLogin = 27800018;

struct Look {
    int32_t text;
    bool isPurchase;
};
// In the order of LinkServerEnum.
constexpr Look looks[] = {{lookingForOpponent, false},
                          {lookingForOpponent, false},
                          {buying, true},
                          {restoringPurchases, true},
                          {openingLogin, false}};

}  // namespace

void LinkServerUI::Open(LinkServerData what)
{
    UIBase* top = UIMgr::CurrentUI();
    if (top && top->ObjectName() == UIDef::LinkServerUI) return;  // what it shows stays
    if (auto* panel = UIMgr::ShowUI<LinkServerUI>(UIDef::LinkServerUI)) panel->Begin(std::move(what));
}

void LinkServerUI::Close()
{
    if (UIMgr::IsOpen(UIDef::LinkServerUI)) UIMgr::HideUI(UIDef::LinkServerUI);
}

void LinkServerUI::Begin(LinkServerData what)
{
    data = std::move(what);
    bool isPurchase = looks[size_t(data.type)].isPurchase;
    sword->SetActive(!isPurchase);
    buyObject->SetActive(isPurchase);
    SwingSwords();
    text.Stop();
    text = Run(PlayTextLoading());
}

void LinkServerUI::OnHide()
{
    UIBase::OnHide();
    swing.Kill();
    data.action = nullptr;
}

std::string LinkServerUI::GetString() const { return L10NMgr::GetText(looks[size_t(data.type)].text); }

Routine LinkServerUI::PlayTextLoading()
{
    Seconds step{0.5};
    engine::Life life(this);
    while (IsActive()) {
        for (size_t dots = 0; dots < 5; dots++) {
            linkServerText->SetText(GetString() + std::string(dots, '.'));
            co_await step;
        }
        if (auto call = data.action) call();
        if (!life.Lasts()) co_return;
    }
}

// The swords clash again and again, each time with the other one in front.
void LinkServerUI::SwingSwords()
{
    constexpr float crossed = 180, away = 48;  // degrees
    swing.Kill();
    leftSword->SetAngles({0, 0, crossed});
    rightSword->SetAngles({0, 0, crossed});
    Sequence clash;
    clash.Append(Tweens::To(leftSword, Rotation, crossed + away, 0.45f).Ease(Ease::OutCubic));
    clash.Join(Tweens::To(rightSword, Rotation, crossed - away, 0.45f).Ease(Ease::OutCubic));
    clash.Append(Tweens::To(leftSword, Rotation, crossed, 0.15f).Ease(Ease::InQuad));
    clash.Join(Tweens::To(rightSword, Rotation, crossed, 0.15f).Ease(Ease::InQuad));
    clash.Call(this, [this] { sword->Children().front()->SetLast(); });
    swing = clash.Loops(-1);
}
