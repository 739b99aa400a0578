#include "game/map/widgets/MapObjectMsgUI.h"

#include "engine/core/Text.h"
#include "game/core/ComUtil.h"
#include "game/core/GlobalVariable.h"
#include "game/features/activities/ExchangeActivityUIModel.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/map/entities/MapObjectIds.h"
#include "game/map/widgets/MonsterShowcase.h"
#include "game/map/widgets/MonsterStage.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/CommonRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/CommonObjectMessage.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UIUtil.h"

FIELDS(MapObjectMsgUI, UIBase, panel, itemPage, itemTitle, itemDes, itemImage, itemQuality, itemQualityText, bgLight1,
       bgLight2, bgLight3, monsterPage, closeButtons, confirmButtons, buyButtons, priceTexts)

namespace {

const Color Red_Color = Color::Hex(0xEA4583);
constexpr Vec2 iconSize{150, 150};
constexpr int32_t levelText = 23300006, boughtText = 24300002, noUnionCurrencyText = 25500074;

struct State {
    Event<> buyOver;
    bool isGone = false;
    std::string monsterName;
};
PerGame<State> S;

// Those that move about freely have a page of their own.
bool IsShownAlive(int32_t id)
{
    const MapObjectData* row = DirectModificationDataID::Has(id) ? nullptr : TableDataMgr::GetSingleMapObjectData(id);
    return row && Handbook(row->illustration) == Handbook::Monster && row->detachGrid;
}

}  // namespace

Event<>& MapObjectMsgUI::Event_BuyOver() { return S().buyOver; }
void MapObjectMsgUI::OfferIsGone() { S().isGone = true; }
void MapObjectMsgUI::SetMonsterName(std::string theirs) { S().monsterName = std::move(theirs); }

void MapObjectMsgUI::OnCreate()
{
    AnimMgr::PlayRayRotationAnimation(
        {.light1 = bgLight1, .light2 = bgLight2, .light3 = bgLight3, .item = itemImage->node}, Name());
    for (Button* button : closeButtons) button->click.Add(this, [this] { HideWith(panel); });
    for (Button* button : confirmButtons) button->click.Add(this, [this] { HideWith(panel); });
    for (Button* button : buyButtons) button->click.Add(this, &MapObjectMsgUI::OnBuyMapObjectClick);
}

MapObjectMsgUI::Article MapObjectMsgUI::ArticleOf(const std::any& parameter)
{
    if (const auto* id = std::any_cast<int32_t>(&parameter)) return {*id};
    if (const auto* offer = std::any_cast<std::shared_ptr<CommonShopGameData>>(&parameter)) {
        return {(*offer)->ShownObject(), (*offer)->Price(), DirectModificationDataID::Gem};
    }
    if (const auto* offer = std::any_cast<LimitShopData>(&parameter)) {
        return {offer->buildingID, offer->Price(), offer->Currency()};
    }
    if (const auto* row = std::any_cast<const RandomShopData*>(&parameter)) {
        return {int32_t(engine::text::ToInt((*row)->index).value_or(0)), (*row)->basePrice, (*row)->currency};
    }
    if (const auto* row = std::any_cast<const LeagueShopData*>(&parameter)) {
        return {(*row)->index, (*row)->basePrice, (*row)->currency};
    }
    const auto& offer = std::any_cast<const ActivityOffer&>(parameter);
    return {offer.goods.front().rewardID, offer.price.rewardCount, offer.price.rewardID};
}

void MapObjectMsgUI::OnShow(std::any parameter)
{
    S().buyOver.Clear();
    article = ArticleOf(parameter);
    data = std::move(parameter);

    bool isAlive = IsShownAlive(article.id);
    itemPage->SetActive(!isAlive);
    monsterPage->node->SetActive(isAlive);
    if (isAlive) {
        monsterPage->Show(article.id, std::exchange(S().monsterName, {}));
        monsterPage->stage->Attack();
    } else {
        InitMapObject();
    }
    ShowPrice();
    PlayUIAnimation(panel, UIAnimationEnum::Appear);
}

void MapObjectMsgUI::InitMapObject()
{
    CommonObjectMessage message(article.id);
    const MapObjectData* row =
        DirectModificationDataID::Has(article.id) ? nullptr : TableDataMgr::GetSingleMapObjectData(article.id);
    itemTitle->SetText(row ? Format("{0} {1}", message.Name(), Format(L10NMgr::GetText(levelText), row->level))
                           : message.Name());
    itemDes->SetText(message.Describe());
    if (article.id == DirectModificationDataID::ActivityTicket) {
        const VariableData* ticket = TableDataMgr::GetSingleVariableData(article.id);
        itemTitle->SetText(L10NMgr::GetText(MajorFestivalsModel::GetTextID(ticket->name)));
        itemDes->SetText(L10NMgr::GetText(MajorFestivalsModel::GetTextID(ticket->describe)));
    }
    itemQuality->sprite = GlobalVariable::GetMapobjectQualityIcon(message.Rarity());
    itemQualityText->SetText(GlobalVariable::RarityToString(message.Rarity()));
    itemQualityText->SetColor(GlobalVariable::RarityToOutlineColor(message.Rarity()));
    UIUtil::SetSpritePreserveAspectAndSize(itemImage, message.Sprite(), iconSize);
}

void MapObjectMsgUI::ShowPrice()
{
    bool isOffer = article.currency != 0;
    for (Button* button : confirmButtons) button->node->SetActive(!isOffer);
    for (Button* button : buyButtons) button->node->SetActive(isOffer);
    if (!isOffer) return;
    for (Label* text : priceTexts) ComUtil::ShowPrice(article.currency, article.price, text);
}

void MapObjectMsgUI::ChangeColor()
{
    for (Label* text : priceTexts) text->SetColor(Red_Color);
}

void MapObjectMsgUI::OnBuyMapObjectClick()
{
    if (!ComUtil::JugeDirectModificationEnough(article.currency, article.price)) return AskForMore();
    bool isBought = true;
    if (const auto* offer = std::any_cast<std::shared_ptr<CommonShopGameData>>(&data)) {
        isBought = ShopUIModel::BuyGoods(**offer);
    } else if (const auto* goods = std::any_cast<LimitShopData>(&data)) {
        isBought = ShopUIModel::BuyGoods(*goods);
    } else {
        S().isGone = false;
        S().buyOver.Raise();
        isBought = !S().isGone && !std::any_cast<ActivityOffer>(&data);  // there the server has yet to agree
    }
    if (isBought) AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(boughtText));
    Hide();
}

void MapObjectMsgUI::AskForMore()
{
    if (article.currency == DirectModificationDataID::UnionCurrency) {
        return AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(noUnionCurrencyText));
    }
    Hide();
    UIMgr::ShowUI(UIDef::CurrencyNotEnoughUI, article.currency);
}
