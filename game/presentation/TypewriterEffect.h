#pragma once
#include <span>
#include <string>

#include "engine/Names.h"

// Lets the words of welcome to an alliance come up letter by letter, in any order. A template or an animator starts it.
class TypewriterEffect : public Component {
public:
    void Bind(Binder& binder) override;
    void StartEffect();

    static void washCardFun(std::span<int32_t> cards);  // shuffles them so that none keeps its place

    Label* myText = nullptr;

private:
    Routine Write();
    RoutineHandle writing;
};
