#pragma once
#include "game/map/entities/Speciality.h"

// The component of the book of the ancient god, who explains a chapter. In a chapter, a sign over the book calls the
// player until he has opened it.
class MagicBook : public Speciality {
public:
    void Bind(engine::Binder& binder) override;
    void OnTake() override;
    void Tapped() override;
};
