#include "game/features/shop/PayTagComponent.h"

#include "game/core/PlayerData.h"
#include "game/features/mail/MailModel.h"
#include "game/features/payments/PurchaseMgr.h"
#include "game/features/shop/PaidShop.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/AtlasDef.h"
#include "game/ui/UISpriteAtlasMgr.h"

// A card for goods that are sold for money. Month cards have a layout of their own.
class PaidGoodsItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;
    void Update() override;

    void SetData(PaidShop::PaidGoods goods);

    Event<const PaidGoodsItemData&> Event_OnGoodsButtonClick;

private:
    void RefreshUI();
    void RefreshMonthCard(const PurchaseData& row);
    void RefreshGoods(const PurchaseData& row);
    void RefreshLabel(const PurchaseData& row);
    void RefreshReward(const PurchaseData& row);
    void ShowExtra(const std::string& text);  // shows a line of text above the price

    Button* FIELD(goodsButton);
    Image *FIELD(bgImage), *FIELD(labelImage), *FIELD(goodsIcon);
    Label *FIELD(labelText), *FIELD(goodsName), *FIELD(priceText);
    Node* FIELD(externDesc);
    Label* FIELD(externDescText);
    Node *FIELD(normalParticle), *FIELD(specialParticle);

    Node* FIELD(normalContent);
    Label *FIELD(diamondCount), *FIELD(vipScoreCount), *FIELD(noReward);
    Node* FIELD(rewardContent);
    std::vector<Image*> FIELD(rewardImageList);
    std::vector<Label*> FIELD(rewardCountList);

    Node* FIELD(monthCardContent);
    Label *FIELD(monthCardVIPScoreCount), *FIELD(monthCardDiamondCount), *FIELD(monthCardRewardDesc);
    Image* FIELD(monthCardRewardImage);
    Label* FIELD(monthCardExpireInfo);

    PaidShop::PaidGoods data;
};
COMPONENT(PaidGoodsItem)

namespace {

constexpr int32_t inAllText = 23800021;
constexpr int32_t gemsADayText = 23800028;
constexpr int32_t gemsRightAwayText = 23800029;
constexpr int32_t daysLeftText = 23800027;
constexpr int32_t makesVipText = 23800022;
constexpr int32_t juniorMonthCard = 201;
constexpr int32_t specialPrice = 328;  // yuan; from this price on, a card has special sparks

constexpr Color Label_Color_Tag_Hot = Color::Hex(0xD5A045), Label_Color_Tag_OnlyOne = Color::Hex(0xA14668);
constexpr Color Name_Color_Senior = Color::Hex(0x9B3CAD), Name_Color_Junior = Color::Hex(0x5D78A4);
constexpr Color NoReward_Color_Senior = Color::Hex(0x5E2466), NoReward_Color_Junior = Color::Hex(0x294A7C);
constexpr float noRewardAlpha = 136 / 255.0f;

void SetSprite(Image* image, const std::string& name)
{
    image->sprite = UISpriteAtlasMgr::LoadSprite(name, AtlasDef::Shop);
}

}  // namespace

void PaidGoodsItem::Created()
{
    goodsButton->click.Add(this, [this] {
        if (data) Event_OnGoodsButtonClick.Raise(*data);
    });
    AnimMgr::PlayBreathAnimation(labelText->node, 1.2f, 0.5f);
}

void PaidGoodsItem::SetData(PaidShop::PaidGoods goods)
{
    data = std::move(goods);
    if (data) RefreshUI();
}

void PaidGoodsItem::RefreshUI()
{
    const PurchaseData& row = *data->tableData;
    bool isMonthCard = row.type == PurchaseData::ShopItemType_MonthCard;
    normalContent->SetActive(!isMonthCard);
    monthCardContent->SetActive(isMonthCard);
    externDesc->SetActive(false);
    isMonthCard ? RefreshMonthCard(row) : RefreshGoods(row);
    goodsName->SetText(row.productName);
    priceText->SetText(row.priceText);
    // The price moves up to the line of text above it, if there is one.
    Anchored.set(*priceText->node->Parent(), {0, externDesc->IsActive() ? -181.f : -194.f});
    RefreshLabel(row);
    RefreshReward(row);
}

void PaidGoodsItem::ShowExtra(const std::string& text)
{
    externDesc->SetActive(true);
    externDescText->SetText(text);
}

void PaidGoodsItem::RefreshMonthCard(const PurchaseData& row)
{
    bool isJunior = row.id == juniorMonthCard;
    SetSprite(bgImage, Format("monthcard_bg_{0}", row.id));
    SetSprite(goodsIcon, row.productIcon);
    SetSprite(monthCardRewardImage, isJunior ? "monthcard_201_reward" : "monthcard_202_reward");
    goodsName->SetColor(isJunior ? Name_Color_Junior : Name_Color_Senior);
    monthCardDiamondCount->SetText(Format("<size=20>{0}</size>{1}{2}", L10NMgr::GetText(inAllText),
                                          ComUtil::Expression_Gem, row.diamondCount * row.continueDays));
    monthCardRewardDesc->SetText(L10NMgr::GetText(gemsADayText, row.diamondCount) + " +");
    monthCardVIPScoreCount->SetText(engine::ToText(row.vipExp));
    ShowExtra(L10NMgr::GetText(gemsRightAwayText, row.diamondCount));
    std::optional<int32_t> daysLeft = MailModel::MonthCardDaysLeft(row.id);
    monthCardExpireInfo->node->SetActive(daysLeft.has_value());
    if (!daysLeft) return;
    monthCardExpireInfo->SetColor(isJunior ? Name_Color_Junior : Name_Color_Senior);
    monthCardExpireInfo->SetText(daysLeftText, *daysLeft);
}

void PaidGoodsItem::RefreshGoods(const PurchaseData& row)
{
    SetSprite(bgImage, "paid_shop_item_bg_2");
    SetSprite(goodsIcon, row.productIcon);
    goodsName->SetColor(Name_Color_Junior);
    diamondCount->SetText(Format("{0}{1}", ComUtil::Expression_Gem, row.diamondCount));
    vipScoreCount->SetText(engine::ToText(row.vipExp));
    noReward->SetColor((row.tag ? NoReward_Color_Senior : NoReward_Color_Junior).WithAlpha(noRewardAlpha));
    // Tells players without a VIP level that these goods give exactly the points for the first one.
    const VIPData* first = TableDataMgr::GetSingleVIPData(0);
    if (PlayerData::VipLevel() < 1 && first && row.vipExp == first->exp) ShowExtra(L10NMgr::GetText(makesVipText));
}

void PaidGoodsItem::RefreshLabel(const PurchaseData& row)
{
    labelImage->node->SetActive(row.tag != 0);
    if (row.tag == 0) return;
    labelText->SetText(row.tagName);
    labelImage->SetColor(Label_Color_Tag_Hot);
    if (row.tag != PurchaseData::Tag_OnlyOne) return;
    labelImage->SetColor(Label_Color_Tag_OnlyOne);
    goodsName->SetColor(Name_Color_Senior);
    SetSprite(bgImage, "paid_shop_item_bg_1");
}

void PaidGoodsItem::RefreshReward(const PurchaseData& row)
{
    size_t count = row.reward.size() / 2;
    noReward->node->SetActive(row.reward.empty());
    rewardContent->SetActive(!row.reward.empty());
    for (size_t i = 0; i < rewardImageList.size(); i++) {
        rewardImageList[i]->node->Parent()->SetActive(i < count);
        if (i >= count) continue;
        rewardImageList[i]->sprite = ComUtil::GetSprite(row.reward[i * 2]);
        rewardCountList[i]->SetText(Format("x{0}", row.reward[i * 2 + 1]));
    }
}

// Switches off the sparks of a card outside the list's view, or they would be seen beside the list.
void PaidGoodsItem::Update()
{
    const Node* view = node->Parent() ? node->Parent()->Parent() : nullptr;
    if (!data || !view) return;
    float half = ::Size.x.get(*view) / 2;
    float place = view->ToLocal(node->WorldPosition()).x;
    bool isInView = std::abs(place) <= half, isSpecial = data->tableData->priceCN >= specialPrice;
    normalParticle->SetActive(isInView && !isSpecial);
    specialParticle->SetActive(isInView && isSpecial);
}

COMPONENT(PayTagComponent)

void PayTagComponent::Created()
{
    wrapContent->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<PaidGoodsItem>()->Event_OnGoodsButtonClick.Add(
            this, [](const PaidGoodsItemData& data) { PurchaseMgr::StartPurchase(*data.tableData); });
    });
    wrapContent->Rows<PaidGoodsItem>([](PaidGoodsItem& row, int32_t index) {
        auto goods = ShopUIModel::PaidGoodsList();
        if (size_t(index) < goods.size()) row.SetData(goods[size_t(index)]);
    });
    ShopUIModel::Event_BuyPaidGoodsSucceed().Add(this, [this](PaidGoodsItemData&) { RefreshContent(); });
    MailModel::Event_MonthCardDataRefresh().Add(this, &PayTagComponent::RefreshContent);
}

void PayTagComponent::RefreshContent()
{
    if (node->IsActive()) wrapContent->RefreshWrapContent(int32_t(ShopUIModel::PaidGoodsList().size()), false);
}
