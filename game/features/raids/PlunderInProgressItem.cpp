#include "game/features/raids/PlunderInProgressItem.h"

#include "engine/input/Input.h"
#include "game/core/Debug.h"
#include "game/features/raids/PlunderInProgressModel.h"
#include "game/features/raids/PlunderMgr.h"
#include "game/features/tutorial/TutorialMgr.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/EventTriggerListener.h"
#include "game/ui/UIMgr.h"

COMPONENT(PlunderInProgressItem)

constexpr float rest = -0.5f, raised = 30;
constexpr float strip = 61;  // a card that is dropped at most this far above its place returns there

void PlunderInProgressItem::Created()
{
    emptyButton->click.Add(this, [] { Debug::Log("Plunder", "当前点击 没有任何生物上阵（空位置）"); });
    choiceButton->click.Add(this, [this] { Event_OnClickChoiceButton.Raise(*this); });
    dragImage->openPass = true;
    dragImage->onBeginDrag.Add(this, [this](Node*) { Take(); });
    dragImage->onDrag.Add(this, [this](Node*, const engine::Pointer& pointer) { Drag(pointer.place); });
    dragImage->onEndDrag.Add(this, [this](Node*) { Drop(engine::Input::PointerPlace()); });
    engine::Input::Event_PutBack().Add(this, [this](bool& isUsed) {
        if (!isHeld) return;
        isUsed = true;
        Drop(UIMgr::UICamera()->WorldToScreen(node->WorldPosition()));
    });
}

void PlunderInProgressItem::SetData(const LineUpDragon& dragon)
{
    if (data) data->Event_GoToBattleStateChange.Remove(entered);
    isChioce = false;
    slide.Kill();
    isHeld = false;  // the panel may have closed while the player dragged the card
    card->SetParent(node);
    Anchored.set(*card, {0, rest});
    LeagueBossInProgressItem::SetData(dragon);
    if (!dragon) return;
    entered = dragon->Event_GoToBattleStateChange.Add(this, [this](bool) {
        isChioce = false;
        Slide(rest);
        InitUI();
    });
}

void PlunderInProgressItem::InitUI()
{
    if (!data) return;
    LeagueBossInProgressItem::InitUI();
    bool isIn = data->GoToBattle();
    bool fights = isIn && PlunderInProgressModel::PlunderProgressState() == PlunderInProgressUIState::BattlePeriod;
    ShowChoice();
    levelText->SetText(std::to_string(data->objectdata->level));
    levelBack->SetActive(!fights);
    bloodVolume->node->SetActive(fights);
    battleImage->SetActive(isIn && !data->IsDie());
}

void PlunderInProgressItem::SetIsChioce(bool chosen)
{
    isChioce = chosen;
    ShowChoice();
    if (!isHeld) Slide(chosen ? raised : rest);
}

void PlunderInProgressItem::ShowChoice() { choiceImage->node->SetActive(isChioce); }

void PlunderInProgressItem::Slide(float to)
{
    slide.Kill();
    slide = Tweens::To(card, Anchored.y, to, 0.3f);
}

void PlunderInProgressItem::Take()
{
    if (!data || !dragParent || !dragParent->Children().empty()) return;  // another finger drags another card
    isHeld = true;
    slide.Kill();
    SetIsChioce(false);
    PlunderInProgressModel::RemoveChoiceMonster(data);
    card->SetParent(dragParent.Get());
}

void PlunderInProgressItem::Drag(Vec2 pixels)
{
    if (!isHeld) return;
    Vec3 place = UIMgr::UICamera()->ScreenToWorld(pixels);
    card->SetWorldPosition({place.x, place.y, 0});
}

void PlunderInProgressItem::Drop(Vec2 pixels)
{
    if (!std::exchange(isHeld, false)) return;
    card->SetParent(node);
    Anchored.set(*card, {0, rest});
    if (node->ToLocal(UIMgr::UICamera()->ScreenToWorld(pixels)).y <= strip) {
        return TutorialMgr::PutMonsterIntoScene();  // the tutorial still waits for a dragon on the island
    }
    // While the defenders wake up, no dragon can enter. The card is then chosen, as after a tap.
    if (PlunderMgr::TimingPause()) return Event_OnClickChoiceButton.Raise(*this);
    PlunderInProgressModel::RemoveAllChoiceMonster();
    PlunderInProgressModel::AddChoiceMonster(data);
    PlunderInProgressModel::DragEndPutDownMonster(CameraGestureMgr::Instance()->gameCamera->ScreenToWorld(pixels).XY());
    Event_OnDragEnd.Raise();
}
