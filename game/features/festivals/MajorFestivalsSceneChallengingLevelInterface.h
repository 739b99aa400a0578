#pragma once
#include "engine/Names.h"

// Tells which level of the festival opens the gate to its next island.
class MajorFestivalsSceneChallengingLevelInterface : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Show();

private:
    Image* passportImage = nullptr;
    Node* backGround = nullptr;
    Label *desText = nullptr, *levelText = nullptr;
    Button *okButton = nullptr, *closeButton = nullptr;
};
