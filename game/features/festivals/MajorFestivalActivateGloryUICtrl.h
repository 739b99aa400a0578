#pragma once
#include "game/ui/UIBase.h"

// Sells the two kinds of the glory pass, each on a card of its own. After a purchase, the card of that pass plays an
// unlocking animation.
class MajorFestivalActivateGloryUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;

private:
    // A card, with the parts that are animated.
    struct Card {
        Node* node;
        Vec2 place;
        Color colour, bright;
        Image *box, *boxLight, *topImage, *circle, *icon, *bottom, *bottomLight, *bottomLine, *bottomLineLight;
        Node* streamer;
    };
    Card Normal() const;
    Card Advanced() const;
    void Reset(const Card& card);
    void Response_ActivateSucceed(int32_t id);
    void PlayActivateAnimation(const Card& card);
    void InsertBadgeFlight(Sequence& sequence, float at, const Card& card);

    Node* background = nullptr;

    Node *normal = nullptr, *streamer_normal = nullptr;
    Image *normalBox = nullptr, *normalBoxLight = nullptr, *normalTopImage = nullptr, *normalCircle = nullptr,
          *normalIcon = nullptr, *normalBottom = nullptr, *normalBottomLight = nullptr, *normalBottomLine = nullptr,
          *normalBottomLineLight = nullptr;
    Button* normalActivateButton = nullptr;
    Label *normalRewardDes = nullptr, *normalPrice = nullptr;

    Node *advanced = nullptr, *streamer_advanced = nullptr;
    Image *advancedBox = nullptr, *advancedBoxLight = nullptr, *advancedTopImage = nullptr, *advancedCircle = nullptr,
          *advancedIcon = nullptr, *advancedIconOutline = nullptr, *advancedIconLight = nullptr,
          *advancedBottom = nullptr, *advancedBottomLight = nullptr, *advancedBottomLine = nullptr,
          *advancedBottomLineLight = nullptr;
    Button* advancedActivateButton = nullptr;
    Label *advancedRewardDes = nullptr, *advancePrice = nullptr;

    Tween unlocking;
    int32_t levelBefore = 0;  // when the window was opened; new levels are celebrated once it has closed
};
