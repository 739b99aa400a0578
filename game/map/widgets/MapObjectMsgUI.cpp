#include "game/map/widgets/MapObjectMsgUI.h"

#include "game/map/entities/MapObjectIds.h"
#include "game/map/widgets/MonsterShowcase.h"
#include "game/map/widgets/MonsterStage.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/Currency.h"
#include "game/purse/CurrencyNotEnoughUI.h"
#include "game/tables/CommonRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/CommonObjectMessage.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UIUtil.h"

COMPONENT(MapObjectMsgUI)

namespace {

constexpr Vec2 iconSize{150, 150};

// Dragons that move about freely are shown alive, on a page of their own.
bool IsShownAlive(int32_t id)
{
    const MapObjectData* row = DirectModificationDataID::Has(id) ? nullptr : TableDataMgr::GetSingleMapObjectData(id);
    return row && Handbook(row->illustration) == Handbook::Monster && row->detachGrid;
}

}  // namespace

void MapObjectMsgUI::Open(int32_t id, const std::string& name)
{
    if (auto* panel = UIMgr::ShowUI<MapObjectMsgUI>(UIDef::MapObjectMsgUI)) panel->Fill({id}, name);
}

void MapObjectMsgUI::Offer(const Article& article, std::function<void()> buy)
{
    auto* panel = UIMgr::ShowUI<MapObjectMsgUI>(UIDef::MapObjectMsgUI);
    if (!panel) return;
    panel->Fill(article, "");
    panel->buy = std::move(buy);
}

void MapObjectMsgUI::OnCreate()
{
    AnimMgr::PlayRayRotationAnimation(
        {.light1 = bgLight1, .light2 = bgLight2, .light3 = bgLight3, .item = itemImage->node});
    for (Button* button : buyButtons) button->click.Add(this, &MapObjectMsgUI::OnBuyMapObjectClick);
}

void MapObjectMsgUI::Fill(const Article& shown, const std::string& name)
{
    article = shown;
    buy = nullptr;
    bool isAlive = IsShownAlive(article.id);
    itemPage->SetActive(!isAlive);
    monsterPage->node->SetActive(isAlive);
    if (isAlive) {
        monsterPage->Show(article.id, name);
        monsterPage->stage->HoverAndAttack();
    } else {
        InitMapObject();
    }
    ShowPrice();
}

void MapObjectMsgUI::InitMapObject()
{
    CommonObjectMessage message(article.id);
    const MapObjectData* row =
        DirectModificationDataID::Has(article.id) ? nullptr : TableDataMgr::GetSingleMapObjectData(article.id);
    itemTitle->SetText(row ? Format("{0} {1}", message.Name(), L10NMgr::Level(row->level)) : message.Name());
    itemDes->SetText(message.Describe());
    itemCount->SetText(article.count > 1 ? Format("x{0}", article.count) : "");
    if (std::optional<Currency> currency = Currency::Find(article.id); currency && currency->month) {
        const VariableData* texts = TableDataMgr::GetSingleVariableData(article.id);
        const int32_t ofMonth = currency->month() * 100;
        itemTitle->SetText(texts->name + ofMonth);
        itemDes->SetText(texts->describe + ofMonth);
    }
    itemQuality->sprite = SharedLooks::GetMapobjectQualityIcon(message.Rarity());
    UIUtil::SetSpritePreserveAspectAndSize(itemImage, ComUtil::GetSprite(article.id), iconSize);
}

void MapObjectMsgUI::ShowPrice()
{
    bool isOffer = article.currency != 0;
    for (Button* button : confirmButtons) button->node->SetActive(!isOffer);
    for (Button* button : buyButtons) button->node->SetActive(isOffer);
    if (!isOffer) return;
    for (Label* text : priceTexts) ComUtil::ShowPrice(article.currency, article.price, text, PriceLook::VIPShop);
}

void MapObjectMsgUI::OnBuyMapObjectClick()
{
    if (!buy) return;  // the second tap of a double tap
    if (!ComUtil::JugeDirectModificationEnough(article.currency, article.price)) return AskForMore();
    std::exchange(buy, nullptr)();
    ShrinkAway();
}

void MapObjectMsgUI::AskForMore()
{
    if (article.currency == DirectModificationDataID::UnionCurrency) {
        return AnimMgr::PlayThirdLevelTip(Words::NotEnoughAllianceCoins);
    }
    Hide();
    CurrencyNotEnoughUI::Open(article.currency);
}
