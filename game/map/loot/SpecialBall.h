#pragma once
#include "engine/core/Owner.h"
#include "game/map/entities/Speciality.h"

class BuySpecialUI;
class ClickToCollectTip;
namespace engine {
class Label;
class VeliskSlider;
}  // namespace engine

// What makes a map object a special ball: one more of what a merge has made, for gems, and only for a while. Once paid
// for it opens at a tap. The object knows what is in it as that from which it came.
class SpecialBall : public Speciality {
public:
    void Bind(engine::Binder& binder) override;
    void OnTake() override;
    void LateUpdate() override;
    void Tapped() override { OnSpecialBallClick(); }
    void Restored() override;

    void SpecialBallInit(int32_t itemID, int32_t needDiamondCount);
    void SpecialInit(int32_t itemID);  // saved balls: their price stands with the merges that make such an item
    void OnSpecialBallClick();
    void Unlocked();  // it has been paid for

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
