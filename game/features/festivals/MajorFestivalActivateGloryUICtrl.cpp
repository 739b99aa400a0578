#include "engine/core/Random.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/features/festivals/MajorFestivalGloryModel.h"
#include "game/features/festivals/MajorFestivalPopUpsUICtrl.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIBase.h"

using Glory = MajorFestivalGloryModel;

// Sells the two kinds of the glory pass, each on a card of its own. After a purchase, the card of that pass plays an
// unlocking animation.
class MajorFestivalActivateGloryUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;

private:
    // A card, with the parts that are animated.
    struct Card {
        Node* node;
        Vec2 place;
        Color colour, bright;
        Image *box, *boxLight, *topImage, *circle, *icon, *bottom, *bottomLight, *bottomLine, *bottomLineLight;
        Node* streamer;
    };
    Card Normal() const;
    Card Advanced() const;
    void Reset(const Card& card);
    void Response_ActivateSucceed(int32_t id);
    void PlayActivateAnimation(const Card& card);
    void InsertBadgeFlight(Sequence& sequence, float at, const Card& card);

    Node* FIELD(background);

    Node *FIELD(normal), *FIELD(streamer_normal);
    Image *FIELD(normalBox), *FIELD(normalBoxLight), *FIELD(normalTopImage), *FIELD(normalCircle), *FIELD(normalIcon);
    Image *FIELD(normalBottom), *FIELD(normalBottomLight), *FIELD(normalBottomLine), *FIELD(normalBottomLineLight);
    Button* FIELD(normalActivateButton);
    Label *FIELD(normalRewardDes), *FIELD(normalPrice);

    Node *FIELD(advanced), *FIELD(streamer_advanced);
    Image *FIELD(advancedBox), *FIELD(advancedBoxLight), *FIELD(advancedTopImage), *FIELD(advancedCircle);
    Image *FIELD(advancedIcon), *FIELD(advancedIconOutline), *FIELD(advancedIconLight), *FIELD(advancedBottom);
    Image *FIELD(advancedBottomLight), *FIELD(advancedBottomLine), *FIELD(advancedBottomLineLight);
    Button* FIELD(advancedActivateButton);
    Label *FIELD(advancedRewardDes), *FIELD(advancePrice);

    Tween unlocking;
    int32_t levelBefore = 0;  // when the window was opened; new levels are celebrated once it has closed
};
COMPONENT(MajorFestivalActivateGloryUICtrl)

namespace {

std::string PriceOf(int32_t pass)
{
    const PassportActivationData* row = TableDataMgr::GetSinglePassportActivationData(pass);
    const ProductIdData* product = row ? TableDataMgr::GetSingleProductIdData(row->productId) : nullptr;
    return product ? L10NMgr::GetText(product->priceText) : "";
}

// Moves a node from place to place.
void InsertShake(Sequence& sequence, float at, Node* node, const std::vector<Vec2>& places, float step,
                 Ease ease = Ease::OutQuad)
{
    for (size_t i = 0; i < places.size(); i++) {
        sequence.Insert(at + step * float(i), Tweens::To(node, Anchored, places[i], step).Ease(ease));
    }
}

Tween Fill(Image* image, float seconds)
{
    return Tweens::Value(image, [] { return 0.f; }, [image](float shown) { image->amount = shown; }, 1, seconds);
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
    normalActivateButton->click.Add(this, [] {
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_GLORY_UI_CLICK_ORDINARY_ACTIVATION_BUTTON);
        Glory::RequestServer_ActivateMajorGlory(Glory::Normal_Activate_ID);
    });
    advancedActivateButton->click.Add(this, [] {
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_GLORY_UI_CLICK_ADVANCED_ACTIVATION_BUTTON);
        Glory::RequestServer_ActivateMajorGlory(Glory::Advanced_Activate_ID);
    });
    Glory::Event_ActivateMajorFestivalGlorySucceed().Add(this,
                                                         &MajorFestivalActivateGloryUICtrl::Response_ActivateSucceed);
}

void MajorFestivalActivateGloryUICtrl::OnShow()
{
    UIBase::OnShow();
    levelBefore = MajorFestivalsModel::FestivalsLevel();
    const int32_t allRewards = MajorFestivalsModel::GetTextID(31200060);
    const int32_t allRewardsAndTenLevels = MajorFestivalsModel::GetTextID(31200061);
    normalRewardDes->SetText(allRewards);
    advancedRewardDes->SetText(allRewardsAndTenLevels);
    normalPrice->SetText(PriceOf(Glory::Normal_Activate_ID));
    advancePrice->SetText(PriceOf(Glory::Advanced_Activate_ID));

    unlocking.Kill();
    Reset(Normal());
    Reset(Advanced());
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
    normalIcon->node->SetScale(0.8f);  // as large as that of the grand pass
    card.topImage->node->SetScale(1);
    advancedIconOutline->SetColor(Color());
    for (Image* part : {advancedIconOutline, advancedIconLight}) part->node->SetActive(false);
}

void MajorFestivalActivateGloryUICtrl::Response_ActivateSucceed(int32_t id)
{
    if (node->IsActive()) PlayActivateAnimation(id == Glory::Normal_Activate_ID ? Normal() : Advanced());
}

// Lets the grand pass's badge begin to shine and fly out to the middle of the window, where it bursts. The badge turns
// only once, because quick turns would flicker.
void MajorFestivalActivateGloryUICtrl::InsertBadgeFlight(Sequence& sequence, float at, const Card& card)
{
    Node *badge = card.icon->node, *flying = advancedIconLight->node;
    sequence.CallAt(at, this, [this, badge, flying] {
        badge->SetScale(0);
        Anchored.set(*flying, Anchored.get(*badge));
        flying->SetScale(0.5f);
        flying->SetAngles({});
        flying->SetActive(true);
        advancedIconLight->SetColor({1, 1, 1, 0});
    });
    sequence.Insert(at, Tweens::To(advancedIconLight, Alpha, 1, 0.35f));
    const float leave = at + 0.65f, arrive = leave + 1, burst = arrive + 0.4f;
    sequence.Insert(leave, Tweens::To(advancedIconOutline, Alpha, 0, 0.1f));
    sequence.Insert(leave, Tweens::To(flying, Anchored, Vec2(-card.place.x, 40), 1).Ease(Ease::OutCubic));
    sequence.Insert(leave, Tweens::To(flying, engine::RotationMode::Full, Vec3(0, 360, 0), 1).Ease(Ease::OutCubic));
    sequence.Insert(leave, Tweens::To(flying, Scale, 1, 1).Ease(Ease::OutCubic));
    sequence.Insert(arrive, Tweens::To(advancedIconLight, Alpha, 0, 0.2f));
    sequence.Insert(arrive + 0.2f, Tweens::To(flying, Scale, 0.9f, 0.2f));
    sequence.CallAt(burst, this, [flying] { VFXMgr::PlayGetObject(flying->WorldPosition()); });
    sequence.CallAt(burst + 0.02f, this, [this, flying] {
        advancedIconLight->SetColor(Color());
        flying->SetScale(1.5f);
    });
    sequence.CallAt(burst + 0.04f, this, [flying] { flying->SetActive(false); });
}

// The card goes dark, and shakes while light rises in it from below. Then the badge shrinks onto it. All times are
// seconds from the beginning.
void MajorFestivalActivateGloryUICtrl::PlayActivateAnimation(const Card& card)
{
    Reset(card);
    const bool isAdvanced = card.node == advanced;
    constexpr float dark = 0.8f;
    const float shake = isAdvanced ? 1.3f : 0.8f, rise = isAdvanced ? 1.3f : 1, full = isAdvanced ? 2.05f : 1.8f;
    const float close = full + 0.35f, turn = close + 0.3f, stamp = isAdvanced ? 4.64f : 2.95f;
    engine::Random& random = engine::Random::Shared();
    std::vector<Vec2> places;
    const int32_t left = isAdvanced ? -1 : -2;
    for (int i = 0; i < 4; i++) {
        places.push_back(card.place + Vec2(float(random.Int(left, left + 4)), float(random.Int(-2, 2))));
    }
    places.push_back(card.place);

    Node *top = card.topImage->node, *circle = card.circle->node, *badge = card.icon->node;
    Sequence all;
    all.Insert(0, Tweens::To(top, Scale, 0, 0.3f).Ease(Ease::InCubic));
    for (Image* part : {card.circle, card.box, card.bottom, card.bottomLine}) {
        all.Insert(0.3f, Tweens::To(part, Alpha, 0, 0.5f));
    }
    if (!isAdvanced) all.Insert(0.3f, Tweens::To(card.icon, Alpha, 0, 0.5f));
    all.CallAt(dark, this, [this, card, isAdvanced] {
        for (Image* light : {card.bottomLineLight, card.bottomLight, card.boxLight}) {
            light->amount = 0;
            light->node->SetActive(true);
        }
        card.bottomLight->amount = 1;
        card.bottom->SetColor(isAdvanced ? card.bright : card.colour);
        card.bottomLight->SetColor({card.bright.r, card.bright.g, card.bright.b, 0});
        advancedIconOutline->amount = 0;
        advancedIconOutline->node->SetActive(isAdvanced);
    });
    const Ease ease = isAdvanced ? Ease::OutQuad : Ease::Linear;
    all.Insert(dark, Fill(card.bottomLineLight, 0.5f).Ease(ease));
    all.Insert(dark, Tweens::To(card.bottom, Alpha, 0, 0.5f).Ease(ease));
    all.Insert(dark, Tweens::To(card.bottomLight, Alpha, 1, 0.5f).Ease(ease));
    InsertShake(all, shake, card.node, places, 0.05f, ease);
    all.Insert(rise, Fill(card.boxLight, full - rise).Ease(Ease::InQuint));
    if (isAdvanced) all.Insert(rise, Fill(advancedIconOutline, full - rise).Ease(Ease::InQuint));

    all.CallAt(full, this, [card, isAdvanced] {
        for (Image* part : {card.box, card.bottom, card.bottomLine}) part->SetColor(card.colour);
        for (Image* light : {card.boxLight, card.bottomLight, card.bottomLineLight}) {
            if (isAdvanced) light->SetColor(Color());
        }
        card.circle->SetColor(Color());
        card.circle->node->SetScale(0);
    });
    for (Image* light : {card.boxLight, card.bottomLight, card.bottomLineLight}) {
        all.Insert(full, Tweens::To(light, Alpha, 0, 0.35f));
    }
    all.Insert(close, Tweens::To(top, Scale, 1, 0.3f).Ease(isAdvanced ? Ease::OutQuad : Ease::InQuint));
    all.Insert(turn, Tweens::To(circle, Scale, 1, isAdvanced ? 0.2f : 0.1f).Ease(Ease::OutCubic));
    all.Insert(turn,
               Tweens::To(circle, engine::RotationMode::Full, 2880, isAdvanced ? 0.4f : 0.2f).Ease(Ease::OutCubic));
    if (isAdvanced) InsertBadgeFlight(all, full, card);
    all.CallAt(stamp, this, [card] {
        card.icon->node->SetScale(2);
        card.icon->SetColor({1, 1, 1, 0.2f});
    });
    all.Insert(stamp, Tweens::To(badge, Scale, 1, 0.1f).Ease(Ease::InExpo));
    all.Insert(stamp, Tweens::To(card.icon, Alpha, 1, 0.1f));
    InsertShake(all, stamp + 0.1f, card.node, places, 0.025f);
    all.CallAt(stamp + 0.125f, this, [this, card] { Reset(card); });
    // The window fades without shrinking, and rests a moment before it closes.
    all.CallAt(stamp + 1.125f, this, [this] {
        PlayUIAnimation(background, UIAnimationEnum::Hide, UIAnimationDirEnum::Center, 0.5f)
            .SetScaleIntervalValue(1, 1)
            .OnUIComplete([this] { Hide(); });
    });
    unlocking = all;
}
