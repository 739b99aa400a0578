#include "game/features/handbook/Handbook_IdItem.h"

#include "game/features/handbook/HandbookData.h"
#include "game/map/entities/MapObjectIds.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UISpriteAtlasMgr.h"

COMPONENT(Handbook_IdItem)

constexpr int32_t cardLevelText = 23400010;

void Handbook_IdItem::SetData(std::shared_ptr<Handbook_IdData> entry)
{
    data = std::move(entry);
    RefreshUI();
}

void Handbook_IdItem::RefreshUI()
{
    const MapObjectData& row = data->TableData();
    unlockBackground->sprite = UISpriteAtlasMgr::LoadSprite(Format("handbook_bg_{0}", row.illustration));
    nextImage->SetActive(!data->IsLast());
    ShowPicture(row.id);
    nameText->SetText(row.name);
    rarityIcon->sprite = SharedLooks::GetMapobjectQualityIcon(row.rarity);
    levelText->SetText(cardLevelText, row.level);

    bool isMonster = row.illustration == int32_t(Handbook::Monster) && row.detachGrid;
    const auto* monster = isMonster ? TableDataMgr::GetSingleMonsterAttributesData(row.id) : nullptr;
    monsterDes->SetActive(monster);
    otherDes->SetActive(!monster);
    if (monster) {
        dragonPower->SetText(Format("{0} {1}", L10NMgr::GetText(Words::DragonPower), monster->dragonPower));
        combatPower->SetText(Format("{0} {1}", L10NMgr::GetText(Words::Strength), monster->fightingValue));
    } else {
        describeText->SetText(row.describe);
    }
    newUnlockVFX->SetActive(false);
    ShowFace(data->Status());
}

void Handbook_IdItem::FlipToFront()
{
    HandbookItem::FlipToFront();
    newUnlockVFX->SetActive(true);
}

// The card comes forward, turns over and falls back onto the panel, which shakes. Several quick turns would flicker.
Tween Handbook_IdItem::PlayHandbookIdItemUnlockAnim(Node* shakeObj, Node* illustration2, Image* bg)
{
    using engine::Position, engine::Scale;
    Node* card = node;
    const Vec3 place = card->Position();
    auto move = [card](Vec3 to, float seconds) {
        Sequence both;  // x and y only, because the card keeps its depth
        both.Join(Tweens::To(card, Position.x, to.x, seconds).Ease(Ease::Linear));
        both.Join(Tweens::To(card, Position.y, to.y, seconds).Ease(Ease::Linear));
        return both;
    };
    HideShadow();

    Sequence reveal;
    reveal.Append(move({0, 20}, 0.2f));
    reveal.Insert(0.1f, Tweens::To(bg, Alpha, 0.7f, 0.1f).Ease(Ease::Linear));
    Tween edge = Tweens::To(card, Scale, Vec3(0, 1.4f, 1), 0.2f).Ease(Ease::Linear);
    edge.OnComplete(this, [this] { FlipToFront(); });
    reveal.Insert(0.14f, edge);
    reveal.Insert(0.34f, Tweens::To(card, Scale, Vec3(1.4f, 1.4f, 1), 0.2f).Ease(Ease::Linear));
    reveal.Append(Tweens::To(card, Scale, 1, 0.3f).Ease(AnimMgr::Instance()->falldownAnimationCurve));
    auto land = [this, shakeObj, illustration2] {
        VFXMgr::PlayHandbookItemUnlockingVFX(node->WorldPosition());
        AnimMgr::PlayShakeAnimation(shakeObj, 0.3f, 20, 20);
        illustration2->SetActive(true);
        ShowShadow();
    };
    reveal.Call(this, land).Wait(1.5f);
    reveal.Append(move(place, 0.05f)).Join(Tweens::To(bg, Alpha, 0, 0.15f).Ease(Ease::Linear));
    return reveal.Wait(0.6f);
}
