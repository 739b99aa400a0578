#pragma once
#include <cstdint>
#include <vector>

class ScriptableTile;

// One cell that was given another tile.
struct ChangeElement {
    int32_t x = 0, y = 0;
    const ScriptableTile* from = nullptr;
    const ScriptableTile* to = nullptr;

    bool operator==(const ChangeElement&) const = default;
};

// The steps in which a tile map was edited, to go back and forth in.
class Timeline {
public:
    using Step = std::vector<ChangeElement>;

    void PushChanges(Step change);  // what was undone before is gone then
    Step Undo();                    // the step to be undone, empty when there is none
    Step Redo();
    bool CanUndo() const { return applied > 0; }
    bool CanRedo() const { return applied < changes.size(); }

private:
    std::vector<Step> changes;
    size_t applied = 0;  // so many of them from the beginning
};
