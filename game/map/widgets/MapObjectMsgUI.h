#pragma once
#include "game/ui/UIBase.h"

class MonsterShowcase;

// Tells what an object, a currency or a kind of monster is. It is opened with its id, as int32_t, or with an offer of
// one of the shops, and then sells it:
//     a shared CommonShopGameData, a LimitShopData     are bought here
//     a row of RandomShopData or LeagueShopData,
//     an ActivityOffer                                 by who opened the panel: add your handler to Event_BuyOver
//                                                      once it is open
class MapObjectMsgUI : public UIBase {
public:
    static Event<>& Event_BuyOver();                 // what is shown was bought; each opening forgets the handlers
    static void OfferIsGone();                       // says such a handler: nothing was bought
    static void SetMonsterName(std::string theirs);  // of the next monster, when a player has given it one

    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow(std::any parameter) override;

    void ChangeColor();  // of the price: it is too high

private:
    // What it was opened with, in the same form for all shops. Only offers have a currency.
    struct Article {
        int32_t id = 0, price = 0, currency = 0;
    };
    static Article ArticleOf(const std::any& parameter);

    void InitMapObject();
    void ShowPrice();
    void OnBuyMapObjectClick();
    void AskForMore();  // the player has not enough

    Node* panel = nullptr;
    Node* itemPage = nullptr;
    Label *itemTitle = nullptr, *itemDes = nullptr, *itemQualityText = nullptr;
    Image *itemImage = nullptr, *itemQuality = nullptr;
    Node *bgLight1 = nullptr, *bgLight2 = nullptr, *bgLight3 = nullptr;
    MonsterShowcase* monsterPage = nullptr;
    // One of each on both pages.
    std::vector<Button*> closeButtons, confirmButtons, buyButtons;
    std::vector<Label*> priceTexts;

    std::any data;
    Article article;
};
