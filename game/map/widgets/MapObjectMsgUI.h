#pragma once
#include "game/ui/UIBase.h"

class MonsterShowcase;

// Tells what an object, a currency or a kind of monster is, and sells it where somebody offers it.
class MapObjectMsgUI : public UIBase {
public:
    struct Article {
        int32_t id = 0, price = 0, currency = 0, count = 1;
    };
    // The name is that which a player has given the monster.
    static void Open(int32_t id, const std::string& name = {});
    // The article is bought when the player wants it and can pay.
    static void Offer(const Article& article, std::function<void()> buy);

    void Bind(Binder& binder) override;
    void OnCreate() override;

private:
    void Fill(const Article& shown, const std::string& name);
    void InitMapObject();
    void ShowPrice();
    void OnBuyMapObjectClick();
    void AskForMore();  // the player has not enough

    Node* panel = nullptr;
    Node* itemPage = nullptr;
    Label *itemTitle = nullptr, *itemDes = nullptr, *itemQualityText = nullptr, *itemCount = nullptr;
    Image *itemImage = nullptr, *itemQuality = nullptr;
    Node *bgLight1 = nullptr, *bgLight2 = nullptr, *bgLight3 = nullptr;
    MonsterShowcase* monsterPage = nullptr;
    // One of each on both pages.
    std::vector<Button*> closeButtons, confirmButtons, buyButtons;
    std::vector<Label*> priceTexts;

    Article article;  // only offers have a currency
    std::function<void()> buy;
};
