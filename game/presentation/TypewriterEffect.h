#pragma once
#include <span>

#include "engine/Names.h"

// Writes "Welcome!" into its label letter by letter, in random order, when the window that greets new members of an
// alliance opens.
class TypewriterEffect : public Component {
public:
    void Enabled() override;

    static void washCardFun(std::span<int32_t> cards);  // shuffles the numbers; none keeps its place

private:
    Routine Write();
};
