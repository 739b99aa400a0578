#pragma once
#include <functional>
#include <string>

#include "engine/Names.h"

// Writes a text onto a label letter by letter, as if it was spoken. Coloured words appear as a whole.
class TypedText : public Component {
public:
    void Write(std::string words, std::function<void()> done = {});
    bool Complete();  // shows the whole text; false when it is complete or has only just begun
    bool IsWriting() const { return writing.Running(); }

private:
    Routine Type();
    void End();

    std::string whole;
    std::function<void()> done;
    RoutineHandle writing;
    float time = 0;
};
