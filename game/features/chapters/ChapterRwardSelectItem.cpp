#include "game/features/chapters/ChapterRwardSelectItem.h"

#include "game/core/PlayerData.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(ChapterRwardSelectItem, Component, type, background, icon, qualityImage, nameText, levelText, rarityText,
       priceText, diamondPrice, cardButton, helpButton)

constexpr int32_t turnMeText = 21500006;
constexpr int32_t allDoneText = 21500009;

constexpr const char *CARD_FRONT_BG = "chapter_pass_itme_bg_front",
                     *CARD_FRONT_BG_GREY = "chapter_pass_itme_bg_front_grey",
                     *CARD_BACK_BG = "chapter_pass_itme_bg_back", *CARD_BACK_BG_GREY = "chapter_pass_itme_bg_back_grey",
                     *FREE_LOG_NAME = "chapter_pass_item_free_logo", *EGG_LOG_NAME = "chapter_pass_item_egg_logo";

void ChapterRwardSelectItem::Created()
{
    node->GetOrAdd<Group>();
    PlayerData::Event_DiamondChange().Add(this, [this](int32_t) { ShowPrice(priceText, price); });
}

void ChapterRwardSelectItem::InitData(int32_t price)
{
    isTurned = false;
    node->SetScale(1);
    node->Get<Group>()->alpha = 1;
    cardButton->interactable = true;
    background->sprite = UISpriteAtlasMgr::LoadSprite(CARD_BACK_BG);
    icon->sprite = UISpriteAtlasMgr::LoadSprite(IsFree() ? FREE_LOG_NAME : EGG_LOG_NAME);
    icon->look = nullptr;
    nameText->SetText(turnMeText);
    icon->node->SetActive(true);
    for (Node* hidden : {levelText->node, qualityImage->node}) hidden->SetActive(false);
    rarityText->node->SetActive(IsFree());
    diamondPrice->SetActive(!IsFree());
    SetPrice(price);
}

void ChapterRwardSelectItem::SetPrice(int32_t price)
{
    this->price = price;
    ShowPrice(priceText, price);
}

void ChapterRwardSelectItem::ShowPrice(Label* label, int32_t price)
{
    label->SetText(engine::ToText(price));
    label->SetColor(PriceLook::Market.ColorFor(PlayerData::CurrentGem() >= price));
}

void ChapterRwardSelectItem::Close()
{
    cardButton->interactable = false;
    background->sprite = UISpriteAtlasMgr::LoadSprite(CARD_BACK_BG_GREY);
    nameText->SetText(allDoneText);
    for (Node* hidden : {icon->node, rarityText->node}) hidden->SetActive(false);
}

void ChapterRwardSelectItem::Flip(const MapObjectData& content, bool picked)
{
    isTurned = true;
    cardButton->interactable = false;
    Run(Turn(&content, picked));
}

Routine ChapterRwardSelectItem::Turn(const MapObjectData* content, bool picked)
{
    auto* group = node->Get<Group>();
    Sequence away;
    away.Append(Tweens::To(node, Scale.x, 1.2f, 0.1f)).Append(Tweens::To(node, Scale.x, 0.8f, 0.02f));
    away.Append(Tweens::To(node, Scale.x, 0, 0.03f));
    co_await Seconds(0.15);

    background->sprite = UISpriteAtlasMgr::LoadSprite(picked ? CARD_FRONT_BG : CARD_FRONT_BG_GREY);
    icon->sprite = UISpriteAtlasMgr::LoadSprite(content->id);
    icon->look = picked ? nullptr : SharedLooks::GetGreyMaterial();
    qualityImage->sprite = SharedLooks::GetMapobjectQualityIcon(content->rarity);
    nameText->SetText(content->name);
    levelText->SetText(L10NMgr::Level(content->level));
    for (Node* shown : {icon->node, levelText->node, qualityImage->node}) shown->SetActive(true);
    for (Node* hidden : {rarityText->node, diamondPrice}) hidden->SetActive(false);
    group->alpha = 0;
    co_await Seconds(0.05);

    Sequence back;
    back.Append(Tweens::To(node, Scale.x, 1.2f, 0.08f)).Join(Tweens::To(group, Alpha, 1, 0.08f));
    back.Append(Tweens::To(node, Scale.x, 1, 0.03f));
}
