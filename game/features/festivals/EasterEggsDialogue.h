#pragma once
#include "engine/Names.h"
#include "game/map/entities/Speciality.h"

class MapObject;

// The speech bubble over a talking egg of the egg hunt. Each tap shows the egg's next line; the tap after the last line
// asks for its present. Then the egg is silent until the island is built again.
class EasterEggsDialogue : public Speciality {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void OnTake() override;
    void Enabled() override;
    void LateUpdate() override;
    void Tapped() override;

    void OnNextDailogueButtonClick();

    Label* context = nullptr;
    Button* nextDialogueButton = nullptr;
    Node* animationTran = nullptr;

private:
    MapObject& Egg() const;
    void ShowLine(int32_t text);
    void ShakeBubble();
    Routine WobbleBubble();

    Tween shake;
    engine::RoutineHandle wobble;
    bool isOver = false;  // the egg's present has been asked for
};
