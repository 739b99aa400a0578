#pragma once
#include "engine/Names.h"

// The page about grades: all seven, the five levels of the player's own grade, and the trophies that they need.
class PlunderDesUICtrl : public Component {
public:
    void Created() override;
    void Update() override;
    void Init(int32_t trophies);

    Node* plunderMainUI = nullptr;  // the lobby, hidden while this page is open

private:
    struct Grade;
    std::vector<Grade> Grades() const;

    Button* FIELD(closeButton);
    Label* FIELD(plunderTimeText);
    Label* FIELD(desText);
    Node *FIELD(arrowImage), *FIELD(arrowPanel);
    Image *FIELD(bronzeImage), *FIELD(silverImage), *FIELD(glodImage), *FIELD(platinumImage), *FIELD(diamondImage);
    Image *FIELD(grandmasterImage), *FIELD(kingImage);
    Label *FIELD(bronzeMountText), *FIELD(silverMountText), *FIELD(glodMountText), *FIELD(platinumMountText);
    Label *FIELD(diamondMountText), *FIELD(grandmasterMountText), *FIELD(kingMountText);
    Label *FIELD(oneDesText), *FIELD(twoDesText), *FIELD(threeDesText), *FIELD(fourDesText), *FIELD(fiveDesText);
    Label *FIELD(oneMountText), *FIELD(twoMountText), *FIELD(threeMountText);
    Label *FIELD(fourMountText), *FIELD(fiveMountText);
    Node* FIELD(currentImage);
    Label *FIELD(currentText), *FIELD(currentDesText);
};
