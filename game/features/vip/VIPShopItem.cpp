#include "game/features/vip/VIPShopItem.h"

#include "engine/core/Text.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/CommonObjectMessage.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

FIELDS(VIPShopItem, engine::VeliskWrapContentItem, card, frame, iconButton, buyButton, iconImage, shine, iconMount,
       desText, levelText, needDiamondMountText, needDiamondMountOldText, sellOut, notLock, notLockDesText,
       highLightImage)

namespace {

constexpr int32_t opensAtVipText = 28100005;

// Goods from this grade on have rays behind them, in a colour for each grade. RandomShopData::price is the grade.
constexpr int32_t firstShine = 6;
constexpr Color shines[] = {Color::Hex(0x7CC4FF), Color::Hex(0xFFC93C), Color::Hex(0xFC892C), Color::Hex(0xA98BFF),
                            Color::Hex(0xFF5CE8)};

int32_t ObjectOf(const RandomShopData& row) { return int32_t(engine::text::ToInt(row.index).value_or(0)); }

}  // namespace

void VIPShopItem::Created()
{
    buyButton->click.Add(this, [this] { Event_BuyButtonClick.Raise(*this); });
    iconButton->click.Add(this, [this] {
        if (data.data) Event_ShopItemButtonClick.Raise(ObjectOf(*data.data));
    });
    Tweens::To(shine->node, engine::RotationMode::Added, 360, 12).Ease(Ease::Linear).Loops(-1);
}

void VIPShopItem::SetData(const Place& place)
{
    bool isSame = place.data == data.data && place.isBuy == data.isBuy;
    if (isSame && animation.Running()) return;
    bool isJustSold = place.data && place.data == data.data && place.isBuy && !data.isBuy;
    data = place;
    StandStill();
    Refresh();
    if (!isJustSold) return;
    sellOut->SetScale(1.6f);
    Tweens::To(sellOut, ::Scale, 1, 0.3f).Ease(Ease::OutBack);
}

void VIPShopItem::StandStill()
{
    animation.Stop();
    for (Group* part : {card, notLock, buyButton->node->GetOrAdd<Group>()}) {
        Tweens::Kill(part);
        Tweens::Kill(part->node);
        part->alpha = 1;
        part->node->SetScale(1);
    }
    Tweens::Kill(highLightImage);
    Alpha.set(*highLightImage, 0);
}

void VIPShopItem::Refresh()
{
    notLock->node->SetActive(!data.data);
    notLockDesText->SetText(data.data ? "" : L10NMgr::GetText(opensAtVipText, VIPModel::GetNextOpenLevel()));
    card->node->SetActive(data.data);
    if (!data.data) return;

    const RandomShopData& row = *data.data;
    int32_t object = ObjectOf(row);
    const MapObjectData* thing = TableDataMgr::GetSingleMapObjectData(object);
    frame->RefreshUI(object);
    UIUtil::SetSpritePreserveAspectAndSize(iconImage, UISpriteAtlasMgr::LoadSprite(object), {117, 96});
    desText->SetText(CommonObjectMessage(object).Name());
    levelText->SetText(thing ? L10NMgr::Level(thing->level) : "");
    iconMount->SetText(row.number > 1 ? Format("x{0}", row.number) : "");

    bool hasRays = row.price >= firstShine;
    shine->node->SetActive(hasRays && !data.isBuy);
    if (hasRays) shine->SetColor(shines[std::min(size_t(row.price - firstShine), std::size(shines) - 1)]);

    buyButton->node->SetActive(!data.isBuy);
    sellOut->SetActive(data.isBuy);
    ComUtil::ShowPrice(row.currency, row.basePrice, needDiamondMountText, PriceLook::VIPShop);
    needDiamondMountOldText->SetText(
        Format("{0} {1}", ComUtil::GetCurrencyExpression(row.currency), row.originalPrice));
}

void VIPShopItem::PlayRefreshAnimation(const Place& next)
{
    StandStill();
    shine->node->SetActive(false);
    data = next;
    animation = Run(Exchange());
}

// The place shrinks away and comes back with other goods.
Routine VIPShopItem::Exchange()
{
    auto change = [this](float size, float seconds) {
        for (Group* part : {card, notLock}) Tweens::To(part->node, ::Scale, size, seconds);
    };
    auto fade = [this](float alpha) {
        for (Group* part : {card, notLock}) Tweens::To(part, Alpha, alpha, 0.15f);
    };
    co_await RealSeconds(0.1f * float(Index()));
    change(1.1f, 0.1f);
    co_await RealSeconds(0.1f);
    change(0.4f, 0.2f);
    fade(0);
    co_await RealSeconds(0.25f);
    Refresh();
    co_await RealSeconds(0.05f);
    change(1.1f, 0.2f);
    fade(1);
    co_await RealSeconds(0.2f);
    change(1, 0.1f);
    co_await RealSeconds(0.1f);
}

void VIPShopItem::PlayLockAnimation()
{
    StandStill();
    Refresh();
    animation = Run(Unlock());
}

// The lock swells and turns aside, and the button to buy the goods turns up.
Routine VIPShopItem::Unlock()
{
    auto* button = buyButton->node->GetOrAdd<Group>();
    shine->node->SetActive(false);
    notLock->node->SetActive(true);
    button->alpha = 0;
    button->node->SetScale({0, 1, 1});
    co_await RealSeconds(0.5f);
    Tweens::To(highLightImage, Alpha, 1, 0.1f);
    Tweens::To(notLock->node, ::Scale, 1.2f, 0.1f);
    co_await RealSeconds(0.1f);
    Tweens::To(notLock->node, ::Scale, 1, 0.1f);
    co_await RealSeconds(0.35f);
    Tweens::To(notLock->node, ::Scale.x, 1.05f, 0.05f);
    co_await RealSeconds(0.05f);
    Tweens::To(notLock->node, ::Scale.x, 0, 0.125f);
    Tweens::To(notLock, Alpha, 0, 0.075f);
    co_await RealSeconds(0.125f);
    notLock->node->SetActive(false);
    Tweens::To(button->node, ::Scale.x, 1.05f, 0.125f);
    Tweens::To(button, Alpha, 1, 0.075f);
    co_await RealSeconds(0.125f);
    Tweens::To(button->node, ::Scale.x, 1, 0.05f);
    co_await RealSeconds(0.05f);
    Refresh();  // shows the rays
}
