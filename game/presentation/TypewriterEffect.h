#pragma once
#include <span>

#include "engine/Names.h"

// Lets the words of welcome to an alliance come up letter by letter, in any order, once their window stands.
class TypewriterEffect : public Component {
public:
    void Bind(Binder& binder) override;
    void Enabled() override;

    static void washCardFun(std::span<int32_t> cards);  // shuffles them so that none keeps its place

private:
    Routine Write();
};
