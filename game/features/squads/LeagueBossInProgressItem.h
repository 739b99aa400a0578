#pragma once
#include "engine/Names.h"
#include "game/features/squads/PlunderLineUpData.h"

class CommonItemFrame;

// The card of a dragon during a fight: its picture, the life it has left, and whether it has fallen.
class LeagueBossInProgressItem : public Component {
public:
    void Created() override;
    void Update() override;

    virtual void SetData(const LineUpDragon& dragon);  // null for an empty place
    const LineUpDragon& Data() const { return data; }
    virtual void InitUI();

protected:
    Node *FIELD(card), *FIELD(battleImage);
    Button* FIELD(emptyButton);  // under the card, so that the player can press it only while the place is empty
    VeliskSlider* FIELD(bloodVolume);
    LineUpDragon data;

private:
    void ShowDeath(bool isDead);
    void ShowBlood();

    CommonItemFrame* FIELD(gradeImage);
    Image *FIELD(iconImage), *FIELD(maskImage);
    Node* FIELD(dieImage);
    EventToken died;
};
