#include "game/features/payments/PurchaseMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/unlock/AreaAnalytics.h"
#include "game/map/unlock/AreaOffer.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/MapRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/EventTriggerListener.h"

// The panel of a high-end area. Shows the land under its clouds and what opens the area: a total of spent gems, a
// certain purchase, or any purchase.
class AdvancedAreaUnlockTipUICtrl : public AreaOffer {
public:
    void OnCreate() override;
    void OnHide() override;

    void InitData(const MapUnlockData& area) override;

private:
    void ShowSpentGems();
    void OnBuyButtonClick();
    void SetupPreviewSliderAnimation();
    void StopPreviewSliderAnimation();
    Routine ResumePreviewSliderAnimation();
    void OnTreePreviewSliderValueChanged(float value);

    const MapUnlockData* data = nullptr;
    Tween previewSliderTween;
    RoutineHandle pause;

    Node *FIELD(gemSliderGroup), *FIELD(vipExpGroup);
    Label *FIELD(titleText), *FIELD(desText), *FIELD(sliderText), *FIELD(buyButtonText), *FIELD(vipExpText);
    Image *FIELD(terrainPreviewImage), *FIELD(treePreviewImage), *FIELD(objectPreviewImage);
    VeliskSlider *FIELD(sliderValue), *FIELD(treePreviewSlider);
    Button* FIELD(buyButton);
};
COMPONENT(AdvancedAreaUnlockTipUICtrl)

constexpr int32_t gemLandTitle = 30800002, gemLandText = 30800003;
constexpr int32_t treasuredLandTitle = 23800001, treasuredLandText = 23800002;
constexpr int32_t opensTheseCellsText = 23800024, haveALookText = 23800025;

void AdvancedAreaUnlockTipUICtrl::OnCreate()
{
    buyButton->click.Add(this, &AdvancedAreaUnlockTipUICtrl::OnBuyButtonClick);
    MapMgr::Event_CostDiamondTotal().Add(this, &AdvancedAreaUnlockTipUICtrl::ShowSpentGems);
    treePreviewSlider->Event_OnValueChanged.Add(this, &AdvancedAreaUnlockTipUICtrl::OnTreePreviewSliderValueChanged);
    // The preview stops moving while the player holds its slider, and goes on some seconds later.
    auto* touch = EventTriggerListener::Get(treePreviewSlider->node);
    touch->onDown.Add(this, [this](Node*) { StopPreviewSliderAnimation(); });
    touch->onUp.Add(this, [this](Node*) { pause = Run(ResumePreviewSliderAnimation()); });
}

void AdvancedAreaUnlockTipUICtrl::OnHide()
{
    StopPreviewSliderAnimation();
    UIBase::OnHide();
}

void AdvancedAreaUnlockTipUICtrl::InitData(const MapUnlockData& area)
{
    data = &area;
    terrainPreviewImage->sprite = Sprites::Get(Format("terrain_preview_{0}", area.id));
    treePreviewImage->sprite = Sprites::Get(Format("terrain_cover_{0}", area.id));
    objectPreviewImage->sprite = Sprites::Get(Format("item_preview_{0}", area.id));
    treePreviewSlider->SetValueWithOutAnimation(1);

    auto cells = int32_t(area.area.size() / 2);
    bool byGems = area.type == MapUnlockDataType::ConsumeDiamondUnlock;
    const PurchaseData* purchase =
        area.type == MapUnlockDataType::RechargeUnlock ? TableDataMgr::GetSinglePurchaseData(area.purchaseID) : nullptr;
    gemSliderGroup->SetActive(byGems);
    buyButton->node->SetActive(!byGems);
    vipExpGroup->SetActive(purchase != nullptr);
    titleText->SetText(byGems ? gemLandTitle : treasuredLandTitle);
    if (byGems) {
        desText->SetText(gemLandText, area.consume, cells);
        ShowSpentGems();
    } else if (purchase) {
        desText->SetText(treasuredLandText, cells);
        buyButtonText->SetText(purchase->priceText);
        constexpr int32_t vipExpPerYuan = 10;
        vipExpText->SetText(std::to_string(purchase->priceCN * vipExpPerYuan));
    } else {
        const int32_t neededLevel = area.purchaseID;  // for such areas the table has the level in this column
        desText->SetText(opensTheseCellsText, cells, neededLevel);
        buyButtonText->SetText(haveALookText);
    }
    SetupPreviewSliderAnimation();
}

void AdvancedAreaUnlockTipUICtrl::ShowSpentGems()
{
    if (!data || data->type != MapUnlockDataType::ConsumeDiamondUnlock) return;
    sliderText->SetText(Format("{0} / {1}", MapMgr::CostDiamondTotal(), data->consume));
    sliderValue->SetValue(float(MapMgr::CostDiamondTotal()) / float(data->consume));
}

void AdvancedAreaUnlockTipUICtrl::OnBuyButtonClick()
{
    AreaAnalytics::PurchaseStarted(data->id);
    const PurchaseData* purchase = data->type == MapUnlockDataType::RechargeUnlock
                                       ? TableDataMgr::GetSinglePurchaseData(data->purchaseID)
                                       : nullptr;
    // Areas without a purchase of their own open with any purchase, so the player sees the whole shop.
    purchase ? PurchaseMgr::StartPurchase(*purchase) : ShopWindow::Open(ShopTag::PaidGoodsShop);
}

// ---- the preview. Its slider fades between the clouds and the land below them, and moves by itself.

void AdvancedAreaUnlockTipUICtrl::SetupPreviewSliderAnimation()
{
    constexpr float Slider_Animation_Range = 0.1f, Slider_Animation_Time = 0.5f;
    StopPreviewSliderAnimation();
    float from = treePreviewSlider->Value();
    float to = 1 - from >= Slider_Animation_Range ? from + Slider_Animation_Range : from - Slider_Animation_Range;
    auto get = [this] { return treePreviewSlider->Value(); };
    auto set = [this](float value) {
        treePreviewSlider->SetValueWithOutAnimation(value);
        OnTreePreviewSliderValueChanged(value);
    };
    previewSliderTween =
        Tweens::Value(this, get, set, to, Slider_Animation_Time).Ease(Ease::Linear).Loops(-1, Loop::BackAndForth);
}

void AdvancedAreaUnlockTipUICtrl::StopPreviewSliderAnimation()
{
    previewSliderTween.Kill();
    pause.Stop();
}

Routine AdvancedAreaUnlockTipUICtrl::ResumePreviewSliderAnimation()
{
    co_await Seconds(3);
    SetupPreviewSliderAnimation();
}

void AdvancedAreaUnlockTipUICtrl::OnTreePreviewSliderValueChanged(float value)
{
    treePreviewImage->SetColor(Color().WithAlpha(value));
    objectPreviewImage->SetColor(Color().WithAlpha(1 - value));
}
