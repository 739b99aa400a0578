#pragma once
#include <functional>
#include <string>

#include "engine/Names.h"

// A label on which somebody speaks: letter by letter, with coloured words at once.
class TypedText : public Component {
public:
    void Bind(Binder& binder) override;

    void Write(std::string words, std::function<void()> done = {});
    bool Complete();  // at once, unless it has only just begun; false when there was nothing to complete
    bool IsWriting() const { return writing.Running(); }

private:
    Routine Type(std::vector<std::string> parts);
    void End();

    std::string whole;
    std::function<void()> done;
    RoutineHandle writing;
    float time = 0;
};
