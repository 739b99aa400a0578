#pragma once
#include "engine/Names.h"

// The page about grades: all seven, the five levels of the player's own grade, and the trophies that they need.
class PlunderDesUICtrl : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;
    void Init(int32_t trophies);

    Node* plunderMainUI = nullptr;  // the lobby, hidden while this page is open

private:
    struct Grade;
    std::vector<Grade> Grades() const;

    Button* closeButton = nullptr;
    Label* plunderTimeText = nullptr;
    Label* desText = nullptr;
    Node *arrowImage = nullptr, *arrowPanel = nullptr;
    Image *bronzeImage = nullptr, *silverImage = nullptr, *glodImage = nullptr, *platinumImage = nullptr;
    Image *diamondImage = nullptr, *grandmasterImage = nullptr, *kingImage = nullptr;
    Label *bronzeMountText = nullptr, *silverMountText = nullptr, *glodMountText = nullptr;
    Label *platinumMountText = nullptr, *diamondMountText = nullptr, *grandmasterMountText = nullptr;
    Label* kingMountText = nullptr;
    Label *oneDesText = nullptr, *twoDesText = nullptr, *threeDesText = nullptr, *fourDesText = nullptr;
    Label *fiveDesText = nullptr, *oneMountText = nullptr, *twoMountText = nullptr, *threeMountText = nullptr;
    Label *fourMountText = nullptr, *fiveMountText = nullptr;
    Node* currentImage = nullptr;
    Label *currentText = nullptr, *currentDesText = nullptr;
};
