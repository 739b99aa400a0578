#pragma once
#include "engine/core/Owner.h"
#include "game/map/entities/Speciality.h"

class ClickToCollectTip;
namespace engine {
class Label;
class VeliskSlider;
}  // namespace engine

// The component of a special ball. Some merges leave one. It holds one more of the merge's result, which the player can
// buy for gems until the ball disappears. Once paid for, the ball stays until a tap opens it.
// MapObject::specialBallContent is the id of its content.
class SpecialBall : public Speciality {
public:
    void OnTake() override;
    void LateUpdate() override;
    void Tapped() override { OnSpecialBallClick(); }
    void Restored() override;

    void SpecialBallInit(int32_t itemID, int32_t needDiamondCount);
    void SpecialInit(int32_t itemID);  // for saved balls: finds the price in the rule of the merge that makes the item
    void OnSpecialBallClick();
    void Unlocked();  // the player has paid for the ball

private:
    void ShowItem();
    void UnlockCallback();
    void DisplaySpecialBall();

    engine::Node* FIELD(specialCountdownUI);
    engine::Label* FIELD(countdownText);
    engine::VeliskSlider* FIELD(slider);
    engine::Ref<ClickToCollectTip> clickToCollectUI;
    int32_t specialNeedDiamondCount = 0;
};
