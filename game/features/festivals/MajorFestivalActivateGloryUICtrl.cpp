#include "game/features/festivals/MajorFestivalActivateGloryUICtrl.h"

#include "engine/core/Random.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/features/festivals/MajorFestivalGloryModel.h"
#include "game/features/festivals/MajorFestivalPopUpsUICtrl.h"
#include "game/features/festivals/MajorFestivalsLevelUpUICtrl.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(MajorFestivalActivateGloryUICtrl, UIBase, background, title, describe, closeButton, normal, normalBox,
       normalBoxLight, normalTopImage, normalCircle, normalIcon, normalBottom, normalBottomLight, normalBottomLine,
       normalBottomLineLight, normalActivateButton, streamer_normal, normalGloryName, normalGloryDes, normalRewardDes,
       normalPrice, advanced, advancedBox, advancedBoxLight, advancedTopImage, advancedCircle, advancedIcon,
       advancedIconOutline, advancedIconLight, advancedBottom, advancedBottomLight, advancedBottomLine,
       advancedBottomLineLight, advancedActivateButton, streamer_advanced, advancedGloryName, advancedGloryDes,
       advancedRewardDes, oldPrice, discount, advancePrice)

using Glory = MajorFestivalGloryModel;

namespace {

std::string PriceOf(int32_t pass)
{
    const PassportActivationData* row = TableDataMgr::GetSinglePassportActivationData(pass);
    const ProductIdData* product = row ? TableDataMgr::GetSingleProductIdData(row->productId) : nullptr;
    return product ? L10NMgr::GetText(product->priceText) : "";
}

// Shakes a node around its place.
void AppendShake(Sequence& sequence, Node* node, Vec2 place, float step)
{
    engine::Random& random = engine::Random::Shared();
    for (int i = 0; i < 4; i++) {
        Vec2 aside = place + Vec2(float(random.Int(-2, 3)), float(random.Int(-2, 3)));
        sequence.Append(Tweens::To(node, Anchored, aside, step));
    }
    sequence.Append(Tweens::To(node, Anchored, place, step));
}

Tween Fill(Image* image, float seconds)
{
    return Tweens::Value(
        image, [] { return 0.f; }, [image](float shown) { image->amount = shown; }, 1, seconds);
}

}  // namespace

MajorFestivalActivateGloryUICtrl::Card MajorFestivalActivateGloryUICtrl::Normal() const
{
    return {normal,
            {-233, -80},
            Color::Hex(0x7BBBEB),
            Color::Hex(0x5BFDFF),
            normalBox,
            normalBoxLight,
            normalTopImage,
            normalCircle,
            normalIcon,
            normalBottom,
            normalBottomLight,
            normalBottomLine,
            normalBottomLineLight,
            streamer_normal};
}

MajorFestivalActivateGloryUICtrl::Card MajorFestivalActivateGloryUICtrl::Advanced() const
{
    return {advanced,
            {233, -80},
            Color::Hex(0xFFC81F),
            Color::Hex(0xFFFA77),
            advancedBox,
            advancedBoxLight,
            advancedTopImage,
            advancedCircle,
            advancedIcon,
            advancedBottom,
            advancedBottomLight,
            advancedBottomLine,
            advancedBottomLineLight,
            streamer_advanced};
}

void MajorFestivalActivateGloryUICtrl::OnCreate()
{
    closeButton->click.Add(this, [this] { HideWith(background); });
    normalActivateButton->click.Add(this, [] {
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_GLORY_UI_CLICK_ORDINARY_ACTIVATION_BUTTON);
        Glory::RequestServer_ActivateMajorGlory(Glory::Normal_Activate_ID);
    });
    advancedActivateButton->click.Add(this, [] {
        // The grand pass costs more because it also brings levels. If some of them would exceed the highest level, the
        // player is asked first.
        const PassportActivationData* pass = TableDataMgr::GetSinglePassportActivationData(Glory::Advanced_Activate_ID);
        MajorFestivalsLevelUpUICtrl::BuyKnowingly(pass ? pass->getLevel : 0, [] {
            AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_GLORY_UI_CLICK_ADVANCED_ACTIVATION_BUTTON);
            Glory::RequestServer_ActivateMajorGlory(Glory::Advanced_Activate_ID);
        });
    });
    Glory::Event_ActivateMajorFestivalGlorySucceed().Add(this,
                                                         &MajorFestivalActivateGloryUICtrl::Response_ActivateSucceed);
}

void MajorFestivalActivateGloryUICtrl::OnShow()
{
    UIBase::OnShow();
    levelBefore = MajorFestivalsModel::FestivalsLevel();
    constexpr int32_t twoKindsOfGlory = 31200032, whatBothGive = 31200033, twoMoreRewards = 31200058,
                      thirtyPercentOff = 31200062, priceBefore = 31200063, allRewardsAndTheLastLevel = 31200065;
    const int32_t allRewards = MajorFestivalsModel::GetTextID(31200060);
    const int32_t allRewardsAndTenLevels = MajorFestivalsModel::GetTextID(31200061);
    const std::pair<Label*, int32_t> words[] = {
        {title, twoKindsOfGlory},
        {describe, whatBothGive},
        {normalGloryName, Words::Glory},
        {normalGloryDes, twoMoreRewards},
        {normalRewardDes, allRewards},
        {advancedGloryName, Words::GrandGlory},
        {advancedGloryDes, twoMoreRewards},
        {advancedRewardDes, allRewardsAndTenLevels},
        {oldPrice, priceBefore},
        {discount, thirtyPercentOff},
    };
    for (auto [label, text] : words) label->SetText(L10NMgr::GetText(text));
    const PassportActivationData* grand = TableDataMgr::GetSinglePassportActivationData(Glory::Advanced_Activate_ID);
    const int32_t last = MajorFestivalsModel::MaxLevel();
    if (grand && MajorFestivalsModel::FestivalsLevel() + grand->getLevel > last) {
        advancedRewardDes->SetText(Format(L10NMgr::GetText(allRewardsAndTheLastLevel), last));
    }
    normalPrice->SetText(PriceOf(Glory::Normal_Activate_ID));
    advancePrice->SetText(PriceOf(Glory::Advanced_Activate_ID));

    unlocking.Kill();
    Reset(Normal());
    Reset(Advanced());
    PlayUIAnimation(background, UIAnimationEnum::Appear).SetMaskEnable(false);
    AnimMgr::PlaySpecialShowItemAniamtion(normal, streamer_normal, 0);
    AnimMgr::PlaySpecialShowItemAniamtion(advanced, streamer_advanced, 0.1f);
}

void MajorFestivalActivateGloryUICtrl::OnHide()
{
    unlocking.Kill();  // or its effects would play over the window behind
    UIBase::OnHide();
    if (MajorFestivalsModel::FestivalsLevel() > levelBefore) MajorFestivalPopUpsUICtrl::Open(Glory::GloryPlayer());
}

void MajorFestivalActivateGloryUICtrl::Reset(const Card& card)
{
    Anchored.set(*card.node, card.place);
    for (Image* part : {card.box, card.bottom, card.bottomLine}) part->SetColor(card.colour);
    for (Image* light : {card.boxLight, card.bottomLight, card.bottomLineLight}) {
        light->SetColor(card.bright);
        light->amount = 1;
        light->node->SetActive(false);
    }
    for (Image* part : {card.circle, card.icon}) {
        part->SetColor(Color());
        part->node->SetScale(1);
        part->node->SetAngles({});
    }
    card.topImage->node->SetScale(1);
    advancedIconOutline->node->SetActive(false);
    advancedIconLight->node->SetActive(false);
}

void MajorFestivalActivateGloryUICtrl::Response_ActivateSucceed(int32_t id)
{
    if (node->IsActive()) PlayActivateAnimation(id == Glory::Normal_Activate_ID ? Normal() : Advanced());
}

// Adds the flight of the grand pass's badge to the middle of the window, where it shines before it returns to the card.
void MajorFestivalActivateGloryUICtrl::AppendFlight(Sequence& sequence, const Card& card)
{
    Node *badge = card.icon->node, *flying = advancedIconLight->node;
    sequence.Call(this, [this, badge, flying] {
        advancedIconOutline->node->SetActive(false);
        badge->SetScale(0);
        Anchored.set(*flying, Anchored.get(*badge));
        flying->SetScale(1);
        flying->SetAngles({});
        flying->SetActive(true);
    });
    sequence.Join(Tweens::To(flying, Anchored, Vec2(-card.place.x, 40), 1).Ease(Ease::OutCubic));
    sequence.Join(Tweens::To(flying, engine::Turn::Full, Vec3(0, 1440, 0), 1).Ease(Ease::OutCubic));
    sequence.Join(Tweens::To(flying, Scale, 2, 1).Ease(Ease::OutCubic));
    sequence.Call(this, [flying] { VFXMgr::PlayGetObject(flying->WorldPosition()); });
    sequence.Wait(0.7f).Call(this, [flying] { flying->SetActive(false); });
}

// The card goes dark, light rises in it from below, and the badge shrinks onto it while the card shakes.
void MajorFestivalActivateGloryUICtrl::PlayActivateAnimation(const Card& card)
{
    Reset(card);
    bool isAdvanced = card.node == advanced;
    Sequence all;
    all.Append(Tweens::To(card.topImage->node, Scale, 0, 0.3f).Ease(Ease::InCubic));
    all.Append(Tweens::To(card.circle, Alpha, 0, 0.5f));
    for (Image* part : {card.box, card.bottom, card.bottomLine}) all.Join(Tweens::To(part, Alpha, 0, 0.5f));
    if (!isAdvanced) all.Join(Tweens::To(card.icon, Alpha, 0, 0.5f));

    all.Call(this, [this, card, isAdvanced] {
        for (Image* light : {card.bottomLineLight, card.bottomLight, card.boxLight}) {
            light->amount = 0;
            light->node->SetActive(true);
        }
        card.bottomLight->amount = 1;
        card.bottomLight->SetColor({card.bright.r, card.bright.g, card.bright.b, 0});
        advancedIconOutline->amount = 0;
        advancedIconOutline->node->SetActive(isAdvanced);
    });
    all.Append(Fill(card.bottomLineLight, 0.5f)).Join(Tweens::To(card.bottomLight, Alpha, 1, 0.5f));
    AppendShake(all, card.node, card.place, 0.05f);
    all.Append(Fill(card.boxLight, 0.75f));
    if (isAdvanced) all.Join(Fill(advancedIconOutline, 0.75f));

    all.Call(this, [card] {
        for (Image* part : {card.box, card.bottom, card.bottomLine}) part->SetColor(card.colour);
        card.circle->SetColor(Color());
        card.circle->node->SetScale(0);
    });
    for (Image* light : {card.boxLight, card.bottomLight, card.bottomLineLight}) {
        all.Join(Tweens::To(light, Alpha, 0, 0.35f));
    }
    all.Append(Tweens::To(card.topImage->node, Scale, 1, 0.3f).Ease(Ease::OutBack));
    all.Append(Tweens::To(card.circle->node, Scale, 1, 0.2f).Ease(Ease::OutCubic));
    all.Join(Tweens::To(card.circle->node, engine::Turn::Full, 2880, 0.4f).Ease(Ease::OutCubic));
    if (isAdvanced) AppendFlight(all, card);
    all.Call(this, [card] {
        card.icon->node->SetScale(2);
        card.icon->SetColor({1, 1, 1, 0.2f});
        VFXMgr::PlayGetObject(card.icon->node->WorldPosition());
    });
    all.Append(Tweens::To(card.icon->node, Scale, 1, 0.1f).Ease(Ease::InExpo));
    all.Join(Tweens::To(card.icon, Alpha, 1, 0.1f));
    AppendShake(all, card.node, card.place, 0.025f);
    all.Wait(1).OnComplete(this, [this] { HideWith(background); });
    unlocking = all;
}
