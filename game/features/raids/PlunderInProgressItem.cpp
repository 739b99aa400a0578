#include "game/features/raids/PlunderInProgressItem.h"

#include "engine/input/Input.h"
#include "engine/motion/Animator.h"
#include "game/core/Debug.h"
#include "game/features/raids/PlunderInProgressModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/EventTriggerListener.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIMgr.h"
#include "game/ui/WayBack.h"

FIELDS(PlunderInProgressItem, Component, card, whiteBg, choiceButton, choiceImage, gradeImage, iconImage, levelBack,
       levelText, bloodVolume, battleImage, maskImage, dieImage, dragImage)

namespace {

constexpr float rest = -0.5f, raised = 30;
constexpr float strip = 61;  // over its middle; a card that is let go below that stays
const Color veil = Color(0, 0, 0, 194 / 255.f);

}  // namespace

void PlunderInProgressItem::Created()
{
    choiceButton->click.Add(this, [this] {
        if (!data) return Debug::Log("Plunder", "当前点击 没有任何生物上阵（空位置）");
        Event_OnClickChoiceButton.Raise(*this);
    });
    dragImage->openPass = true;
    dragImage->onDrag.Add(this, [this](Node*, const engine::Pointer& pointer) { Drag(pointer.place); });
    dragImage->onEndDrag.Add(this, [this](Node*) { Drop(engine::Input::PointerPlace()); });
}

void PlunderInProgressItem::Update()
{
    if (data && data->GoToBattle() && data->monsterObject) ShowBlood();
}

void PlunderInProgressItem::SetData(const LineUpDragon& dragon)
{
    if (data) {
        data->Event_GoToBattleStateChange.Remove(entered);
        data->Event_IsDieStateChange.Remove(died);
    }
    data = dragon;
    isChioce = false;
    slide.Kill();
    isHeld = false;  // the screen may have gone while a finger held it
    card->SetParent(node);
    card->SetActive(bool(dragon));
    Anchored.set(*card, {0, rest});
    if (!dragon) return;
    entered = dragon->Event_GoToBattleStateChange.Add(this, [this](bool) {
        isChioce = false;
        Slide(rest);
        InitUI();
    });
    died = dragon->Event_IsDieStateChange.Add(this, [this](bool isDead) { ShowDeath(isDead); });
    InitUI();
}

void PlunderInProgressItem::InitUI()
{
    if (!data) return;
    bool isIn = data->GoToBattle(), isDead = data->IsDie();
    bool fights = PlunderInProgressModel::PlunderProgressState() == PlunderInProgressUIState::BattlePeriod;
    gradeImage->RefreshUI(data->objectdata->id, true, true);
    iconImage->sprite = SharedLooks::GetMonsterAvatar(data->objectdata->id);
    levelText->SetText(std::to_string(data->objectdata->level));
    ShowChoice();
    levelBack->SetActive(!(fights && isIn));
    bloodVolume->node->SetActive(fights && isIn);
    battleImage->SetActive(isIn && !isDead);
    maskImage->node->SetActive(isDead);
    maskImage->SetColor(veil);
    dieImage->SetActive(isDead);
    if (data->monsterObject) ShowBlood();
}

void PlunderInProgressItem::ShowBlood()
{
    const Body& body = data->monsterObject->body;
    if (body.MaxHP() > 0) bloodVolume->SetValue(float(body.CurrentHP()) / float(body.MaxHP()));
}

void PlunderInProgressItem::ShowDeath(bool isDead)
{
    InitUI();
    if (!isDead) return;
    bloodVolume->SetValue(0);
    Tweens::To(maskImage, Tint, veil, 0.4f).From(Color(0, 0, 0, 0.2f));
    if (auto* mark = dieImage->Get<engine::Animator>()) mark->Play("die");
}

void PlunderInProgressItem::SetIsChioce(bool chosen)
{
    isChioce = chosen;
    ShowChoice();
    if (!isHeld) Slide(chosen ? raised : rest);
}

void PlunderInProgressItem::ShowChoice()
{
    choiceImage->node->SetActive(isChioce);
    dragImage->node->Get<WayBack>()->SetOn(isChioce);  // a touch on it lets the dragon go
}

void PlunderInProgressItem::Slide(float to)
{
    slide.Kill();
    slide = Tweens::To(card, Anchored.y, to, 0.3f);
}

void PlunderInProgressItem::Drag(Vec2 pixels)
{
    if (!data || data->GoToBattle() || !dragParent) return;
    if (!std::exchange(isHeld, true)) {
        slide.Kill();
        SetIsChioce(false);
        Event_OnDragStart.Raise();
        card->SetParent(dragParent.Get());
    }
    Vec3 place = UIMgr::UICamera()->ScreenToWorld(pixels);
    card->SetWorldPosition({place.x, place.y, 0});
}

void PlunderInProgressItem::Drop(Vec2 pixels)
{
    if (!std::exchange(isHeld, false)) return;
    card->SetParent(node);
    Anchored.set(*card, {0, rest});
    if (node->ToLocal(UIMgr::UICamera()->ScreenToWorld(pixels)).y <= strip) {
        return PlunderInProgressModel::RemoveChoiceMonster(data);
    }
    PlunderInProgressModel::RemoveAllChoiceMonster();
    PlunderInProgressModel::AddChoiceMonster(data);
    PlunderInProgressModel::DragEndPutDownMonster(CameraGestureMgr::Instance()->gameCamera->ScreenToWorld(pixels).XY());
    Event_OnDragEnd.Raise();
}
