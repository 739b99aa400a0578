#pragma once
#include "engine/core/Owner.h"
#include "game/map/entities/Speciality.h"

class BuySpecialUI;
class ClickToCollectTip;
namespace engine {
class Label;
class VeliskSlider;
}  // namespace engine

// The component of a special ball. Some merges leave one: it holds one more of what they have made, and the player can
// buy that for gems until the ball's time is up. Once he has paid, the ball stays, and a tap opens it. The id of what
// it holds is MapObject::mergeOrigin.
class SpecialBall : public Speciality {
public:
    void Bind(engine::Binder& binder) override;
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

    engine::Node* countdown = nullptr;
    engine::Label* countdownText = nullptr;
    engine::VeliskSlider* slider = nullptr;
    engine::Ref<ClickToCollectTip> clickToCollectUI;
    engine::Ref<BuySpecialUI> specialUI;
    int32_t specialNeedDiamondCount = 0;
};
