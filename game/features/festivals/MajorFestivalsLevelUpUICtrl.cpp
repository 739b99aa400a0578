#include "game/features/festivals/MajorFestivalsLevelUpUICtrl.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/features/festivals/MajorFestivalGloryModel.h"
#include "game/features/festivals/MajorFestivalsLotteryUI.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/GemBar.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/Words.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

// An offer of some levels of the large festival for gems.
class MajorFestivalsLevelUpItem : public Component {
public:
    void Created() override;

    void SetData(const PassportLevelData* offer);
    void Refresh();

    Event<const PassportLevelData&> Event_BuyLevelUpButtonClick;

private:
    Button* FIELD(BuyButton);
    Image* FIELD(badge);
    Label *FIELD(DesText), *FIELD(LevelText), *FIELD(DiamondText), *FIELD(discountDiamondText);

    const PassportLevelData* data = nullptr;
};
COMPONENT(MajorFestivalsLevelUpItem)

void MajorFestivalsLevelUpItem::Created()
{
    BuyButton->click.Add(this, [this] {
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_BUY_LEVEL_UI_CLICK_BUY_LEVEL_BUTTON_COUNT,
                                        engine::ToText(data->id));
        Event_BuyLevelUpButtonClick.Raise(*data);
    });
    // The celebration of a level closes by itself, and the player may still be tapping it away.
    UIMgr::Event_UIHide().Add(this, [this](UIBase* panel) {
        if (panel->Name() == UIDef::MajorFestivalPopUpsUI) BuyButton->Rest(1);
    });
}

void MajorFestivalsLevelUpItem::SetData(const PassportLevelData* offer)
{
    data = offer;
    node->SetActive(data != nullptr);
    if (!data) return;
    LevelText->SetText(engine::ToText(data->num));
    DiamondText->SetText(engine::ToText(data->costGem));
    discountDiamondText->SetText(engine::ToText(data->originalPrice));
}

void MajorFestivalsLevelUpItem::Refresh()
{
    if (!data) return;
    badge->sprite = Sprites::Get(MajorFestivalGloryModel::GloryPlayer() ? "MF_icon2" : "MF_icon");
    BuyButton->interactable = !MajorFestivalsModel::IsBuyingLevels();
    ComUtil::SetCurrencyCount(DirectModificationDataID::Gem, data->costGem, DiamondText,
                              MajorFestivalsLotteryUI::inGems);
    int32_t reached = std::min(MajorFestivalsModel::FestivalsLevel() + data->num, MajorFestivalsModel::MaxLevel());
    constexpr int32_t upToLevel = 31200030;
    DesText->SetText(upToLevel, reached);
}

COMPONENT(MajorFestivalsLevelUpUICtrl)

void MajorFestivalsLevelUpUICtrl::Open()
{
    using Model = MajorFestivalsModel;
    if (Model::FestivalsLevel() < Model::MaxLevel()) return void(UIMgr::ShowUI(UIDef::MajorFestivalsLevelUpUI));
    AnimMgr::PlayThirdLevelTip(Words::HighestLevel);
}

void MajorFestivalsLevelUpUICtrl::OnCreate()
{
    for (size_t i = 0; i < trans.size(); i++) {
        trans[i]->SetData(TableDataMgr::GetSinglePassportLevelData(int32_t(i) + 1));
        trans[i]->Event_BuyLevelUpButtonClick.Add(this, &MajorFestivalsLevelUpUICtrl::Buy);
    }
    gemBar->Event_OnClick.Add(this, [] {
        Debug::Log("Chapter Model  打开购买钻石页面");
        ShopWindow::Open(ShopTag::PaidGoodsShop);
    });
    PlayerData::Event_DiamondChange().Add(this, [this](int32_t) { Refresh(); });
    MajorFestivalsModel::Event_MajorFestivalsLevel().Add(this, [this](int32_t) { Refresh(); });
}

void MajorFestivalsLevelUpUICtrl::OnShow()
{
    UIBase::OnShow();
    gemBar->RefreshValueWithoutAnimation();
    Refresh();
}

void MajorFestivalsLevelUpUICtrl::Refresh()
{
    for (MajorFestivalsLevelUpItem* offer : trans) offer->Refresh();
}

void MajorFestivalsLevelUpUICtrl::Buy(const PassportLevelData& offer)
{
    auto isLast = [] { return MajorFestivalsModel::FestivalsLevel() >= MajorFestivalsModel::MaxLevel(); };
    if (isLast()) return Hide();  // points or a pass may have brought the last level while the offers were open
    if (PlayerData::CurrentGem() < offer.costGem) return ShopWindow::Open(ShopTag::PaidGoodsShop);
    auto bought = [this, isLast] {
        if (isLast()) Hide();
    };
    MajorFestivalsModel::BuyLevels(offer, Alive(this, bought));
}
