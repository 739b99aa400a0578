#pragma once
#include "engine/Names.h"
#include "game/features/squads/PlunderLineUpData.h"

class CommonItemFrame;

// The card of a dragon during a fight: its picture, the life it has left, and whether it has fallen.
class LeagueBossInProgressItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    virtual void SetData(const LineUpDragon& dragon);  // null for an empty place
    const LineUpDragon& Data() const { return data; }
    virtual void InitUI();

protected:
    Node *card = nullptr, *battleImage = nullptr;
    Button* emptyButton = nullptr;  // under the card, so that the player can press it only while the place is empty
    VeliskSlider* bloodVolume = nullptr;
    LineUpDragon data;

private:
    void ShowDeath(bool isDead);
    void ShowBlood();

    CommonItemFrame* gradeImage = nullptr;
    Image *iconImage = nullptr, *maskImage = nullptr;
    Node* dieImage = nullptr;
    EventToken died;
};
