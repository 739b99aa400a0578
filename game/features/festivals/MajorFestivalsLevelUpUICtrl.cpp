#include "game/features/festivals/MajorFestivalsLevelUpUICtrl.h"

#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/GemBar.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/Words.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(MajorFestivalsLevelUpUICtrl, UIBase, trans, gemBar)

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
