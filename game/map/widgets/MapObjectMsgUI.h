#pragma once
#include "game/ui/UIBase.h"

class MonsterShowcase;

// The panel that describes an object, a currency or a kind of dragon. Shops use it to offer their articles.
class MapObjectMsgUI : public UIBase {
public:
    struct Article {
        int32_t id = 0, price = 0, currency = 0, count = 1;
    };
    // `name` is the name that a player has given the dragon.
    static void Open(int32_t id, const std::string& name = {});
    // `buy` is called when the player presses the button and can pay. It has to take the price.
    static void Offer(const Article& article, std::function<void()> buy);

    void OnCreate() override;

private:
    void Fill(const Article& shown, const std::string& name);
    void InitMapObject();
    void ShowPrice();
    void OnBuyMapObjectClick();
    void AskForMore();  // the player cannot pay

    Node* FIELD(itemPage);
    Label *FIELD(itemTitle), *FIELD(itemDes), *FIELD(itemCount);
    Image *FIELD(itemImage), *FIELD(itemQuality);
    Node *FIELD(bgLight1), *FIELD(bgLight2), *FIELD(bgLight3);
    MonsterShowcase* FIELD(monsterPage);
    // Each list has one entry for the page of objects and one for that of dragons.
    std::vector<Button*> FIELD(confirmButtons), FIELD(buyButtons);
    std::vector<Label*> FIELD(priceTexts);

    Article article;  // its `currency` is 0 unless the panel offers it for sale
    std::function<void()> buy;
};
