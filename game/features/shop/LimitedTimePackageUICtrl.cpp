#include "game/core/PlayerData.h"
#include "game/core/TimeUtil.h"
#include "game/features/shop/LimitedTimePackageModel.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UIUtil.h"

using Model = LimitedTimePackageModel;

// Sells the parcel of LimitedTimePackageModel. It shows the first two things in it.
class LimitedTimePackageUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

private:
    void RefreshUI();
    void RefreshPrice();
    void PlayRotateAnimation();
    void OpenInformation(size_t reward);
    void OnExchangeButtonClick();

    Label *FIELD(remainingTime), *FIELD(needDiamond);
    Button *FIELD(exchangeButton), *FIELD(itemButton_1), *FIELD(itemButton_2);
    Label *FIELD(itemCount_1), *FIELD(itemCount_2), *FIELD(itemDes_2), *FIELD(level);
    Image *FIELD(itemImage_1), *FIELD(itemImage_2), *FIELD(rarityImage);
    Node *FIELD(rotateLight), *FIELD(hourglassIcon_1), *FIELD(hourglassIcon_2);
    Tween rotateTween, hourglassTween;
    bool playing = false;  // a purchase is under way, or was refused since the panel was shown
};
COMPONENT(LimitedTimePackageUICtrl)

constexpr int32_t timeLeftText = 28700038;

void LimitedTimePackageUICtrl::OnCreate()
{
    exchangeButton->click.Add(this, &LimitedTimePackageUICtrl::OnExchangeButtonClick);
    itemButton_1->click.Add(this, [this] { OpenInformation(0); });
    itemButton_2->click.Add(this, [this] { OpenInformation(1); });
    // After a new login, a late answer may replace the parcel that is shown.
    for (Event<>* change : {&Model::Event_EndOfCountdown(), &Model::Event_LoadGameDataOver()}) {
        change->Add(this, [this] {
            if (UIMgr::IsOpen(Name())) Model::CurrentData() ? RefreshUI() : Hide();
        });
    }
    PlayerData::Event_DiamondChange().Add(this, [this](int32_t) { RefreshPrice(); });
}

void LimitedTimePackageUICtrl::OnShow()
{
    UIBase::OnShow();
    RefreshUI();
    VFXMgr::PlayShowLimtedPackageVFX(exchangeButton->node);
}

// A parcel may hold one thing only; the second picture is hidden then.
void LimitedTimePackageUICtrl::RefreshUI()
{
    playing = false;
    const LimitedTimePackageData* package = Model::CurrentData();
    const std::vector<CommonRewardData> rewards = package ? package->rewardList : std::vector<CommonRewardData>();
    itemButton_1->node->SetActive(!rewards.empty());
    itemButton_2->node->SetActive(rewards.size() > 1);
    if (!rewards.empty()) {
        itemCount_1->SetText(Format("x{0}", rewards[0].rewardCount));
        UIUtil::SetSpritePreserveAspectAndSize(itemImage_1, ComUtil::GetSprite(rewards[0].rewardID), {140, 140});
    }
    if (rewards.size() > 1) {
        int32_t id = rewards[1].rewardID;
        const MapObjectData* object = TableDataMgr::GetSingleMapObjectData(id);
        itemCount_2->SetText(Format("x{0}", rewards[1].rewardCount));
        UIUtil::SetSpritePreserveAspectAndSize(itemImage_2, ComUtil::GetSprite(id), {180, 180});
        itemDes_2->SetText(object ? L10NMgr::GetText(object->name) : "");
        level->SetText(object ? L10NMgr::Level(object->level) : "");
        rarityImage->node->SetActive(object != nullptr);
        if (object) rarityImage->sprite = SharedLooks::GetMapobjectQualityIcon(object->rarity);
    }
    RefreshPrice();
    PlayRotateAnimation();
    if (!hourglassTween.Running()) hourglassTween = AnimMgr::PlayHourglassAnimation(hourglassIcon_1, hourglassIcon_2);
}

void LimitedTimePackageUICtrl::RefreshPrice()
{
    const LimitedTimePackageData* package = Model::CurrentData();
    if (package) ComUtil::ShowPrice(DirectModificationDataID::Gem, package->needDiamond, needDiamond);
}

void LimitedTimePackageUICtrl::PlayRotateAnimation()
{
    if (rotateTween.Running()) return;
    rotateTween = Tweens::To(rotateLight, engine::RotationMode::Full, 360, 7.5f).From(0).Ease(Ease::Linear).Loops(-1);
}

void LimitedTimePackageUICtrl::Update()
{
    const LimitedTimePackageData* package = Model::CurrentData();
    remainingTime->node->SetActive(package != nullptr);
    if (!package) return;
    std::string left = TimeUtil::ConvertSecondsToDateTimeString(package->RemainingTime());
    remainingTime->SetText(timeLeftText, left);
}

void LimitedTimePackageUICtrl::OpenInformation(size_t reward)
{
    const LimitedTimePackageData* package = Model::CurrentData();
    if (package && reward < package->rewardList.size()) {
        MapObjectMsgUI::Open(package->rewardList[reward].rewardID);
    }
}

void LimitedTimePackageUICtrl::OnExchangeButtonClick()
{
    if (playing) return;
    auto bought = [this](const std::vector<ShowObjectData>& shown) {
        CommonObjectMgr::GetObjectCtrl()->ShowUI(shown, Alive(this, [this] { Hide(); }));
    };
    playing = Model::ExchangePackage(Alive(this, bought));
    if (!playing) CurrencyNotEnoughUI::Open(DirectModificationDataID::Gem);
}
