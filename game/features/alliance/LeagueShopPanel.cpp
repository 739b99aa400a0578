#include "game/features/alliance/LeagueShopPanel.h"

#include "game/core/SharedTexts.h"
#include "game/features/alliance/LeagueShopModel.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/BackpackModel.h"
#include "game/purse/ComUtil.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/Words.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/dialogs/DescribeUI.h"
#include "game/ui/UIUtil.h"

using ID = DirectModificationDataID;

// An item in the list of the alliance's shop.
class LeagueShopItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;

    using Place = LeagueShopModel::LeagueShopItemData;
    const Place& Data() const { return data; }
    void SetData(const Place& place);

    Event<LeagueShopItem&> Event_BuyShopButtonClick;

private:
    CommonItemFrame* FIELD(frame);
    Image *FIELD(goodsIcon), *FIELD(priceIcon);
    Label *FIELD(countText), *FIELD(leftText), *FIELD(priceText);
    Button* FIELD(buyButton);
    Node* FIELD(soldout);
    Place data;
};
COMPONENT(LeagueShopItem)

void LeagueShopItem::Created()
{
    buyButton->click.Add(this, [this] { Event_BuyShopButtonClick.Raise(*this); });
}

void LeagueShopItem::SetData(const Place& place)
{
    data = place;
    const LeagueShopData& row = *data.data;
    data.isBuy |= row.number == 0;  // there are none to buy
    const int32_t objectId = row.index;
    frame->RefreshUI(objectId, {.playAnimation = true});
    UIUtil::SetSpritePreserveAspectAndSize(goodsIcon, ComUtil::GetSprite(objectId), {80, 80});
    countText->SetText(Format("x{0}", row.number));
    leftText->node->SetActive(!data.isBuy && row.number > 0);
    leftText->SetText(Words::PiecesLeft, Format("<color=#fff600>{0}</color>", row.number));
    buyButton->node->SetActive(!data.isBuy);
    soldout->SetActive(data.isBuy);
    priceIcon->sprite = ComUtil::GetSprite(row.currency);
    priceText->SetText(Format("{0}", row.basePrice));
    ComUtil::SetCurrencyCount(row.currency, row.basePrice, priceText, PriceLook::Market);
}

COMPONENT(LeagueShopPanel)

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
