#pragma once
#include "engine/Names.h"

struct AllianceScienceData;

// A half of LeagueTechnologyPanel: one of the two technologies with its level, the progress to the next level, and what
// a donation costs.
class LeagueTechnologySection : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Refresh(bool playAnimation);

    int32_t Type() const { return type; }
    int32_t Title() const { return title; }
    const std::string& Icon() const { return iconName; }
    int32_t Level() const;
    const AllianceScienceData* Row() const;

    Event<int32_t> Event_Donate;  // the index of the chosen price in AllianceScienceData::singleCost
    Node* particlePosition = nullptr;

private:
    Node *normal = nullptr, *max = nullptr;
    Image* picture = nullptr;
    Label* titleText = nullptr;
    Label *levelText = nullptr, *currentText = nullptr, *nextText = nullptr, *countText = nullptr, *totalText = nullptr;
    VeliskSlider* slider = nullptr;
    // Two of each: for the small and the large donation.
    std::vector<Button*> donateButton;
    std::vector<Image*> currencyIcon;
    std::vector<Label*> priceText;

    // Set by the template. title, now and next are ids of texts.
    int32_t type = 0, title = 0, now = 0, next = 0;
    std::string iconName;
};
