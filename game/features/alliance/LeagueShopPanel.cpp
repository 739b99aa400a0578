#include "game/features/alliance/LeagueShopPanel.h"

#include "game/core/SharedTexts.h"
#include "game/features/alliance/LeagueShopItem.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/BackpackModel.h"
#include "game/purse/ComUtil.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/Words.h"
#include "game/ui/dialogs/DescribeUI.h"

using ID = DirectModificationDataID;

FIELDS(LeagueShopPanel, Component, shopList, currencyText, timeText, feeText, paidRefresh, freeRefresh,
       paidRefreshButton, freeRefreshButton, helpButton)

void LeagueShopPanel::Created()
{
    auto refresh = [this] {
        if (!LeagueShopModel::RefreshShopData()) AnimMgr::PlayThirdLevelTip(Words::NotEnoughAllianceCoins);
        paidRefreshButton->Rest();  // one tap too many would pay for other goods, also after a free refresh
    };
    paidRefreshButton->click.Add(this, refresh);
    freeRefreshButton->click.Add(this, refresh);
    helpButton->click.Add(this, [] {
        constexpr int32_t helpTitle = 25500034, helpText = 25500035;
        DescribeUI::Open(helpTitle, helpText);
    });
    shopList->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<LeagueShopItem>()->Event_BuyShopButtonClick.Add(this, [this](LeagueShopItem& item) { Buy(item); });
    });
    shopList->Rows<LeagueShopItem>(
        [](LeagueShopItem& row, int32_t index) { row.SetData(LeagueShopModel::RefreshList()[size_t(index)]); });
    BackpackModel::Event_OneBackpackItemChanged().Add(this, [this](int32_t id, int32_t) {
        if (id == ID::UnionCurrency) ShowUI();
    });
    LeagueShopModel::Event_Refresh().Add(this, &LeagueShopPanel::ShowUI);
}

void LeagueShopPanel::ShowUI()
{
    currencyText->SetText(Format("{0}", BackpackModel::GetCount(ID::UnionCurrency)));
    const int32_t fee = LeagueShopModel::CostCount();
    feeText->SetText(Format("{0}", fee));
    ComUtil::SetCurrencyCount(ID::UnionCurrency, fee, feeText, PriceLook::VIPShop);
    shopList->RefreshWrapContent(int32_t(LeagueShopModel::RefreshList().size()), true);
}

void LeagueShopPanel::Update()
{
    const int32_t left = LeagueShopModel::CurrentTime();
    const bool isLoaded = !LeagueShopModel::RefreshList().empty();
    paidRefresh->SetActive(left > 0);
    freeRefresh->SetActive(isLoaded && left < 1);
    if (left > 0) timeText->SetText(SharedTexts::GetMajorTimeStr(left));
}

void LeagueShopPanel::Buy(const LeagueShopItem& row)
{
    const LeagueShopData* offer = row.Data().data;
    if (row.Data().isBuy) return;
    auto buy = [offer, index = row.Index()] {
        if (LeagueShopModel::BuyLeagueShopObject(index, *offer)) AnimMgr::PlayBoughtTip();
    };
    MapObjectMsgUI::Offer({offer->index, offer->basePrice, offer->currency, offer->number}, buy);
}
