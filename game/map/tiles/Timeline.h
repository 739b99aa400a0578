#pragma once
#include <cstdint>
#include <memory>
#include <vector>

class ScriptableTile;

// One cell whose tile was replaced.
struct ChangeElement {
    int32_t x = 0, y = 0;
    const ScriptableTile* from = nullptr;
    const ScriptableTile* to = nullptr;

    bool operator==(const ChangeElement&) const = default;
};

// The undo history of a tile map. It only keeps the steps; the map itself applies them.
class Timeline {
public:
    using Step = std::vector<ChangeElement>;

    // Drops all steps that were undone. The map may still add changes to the new step.
    void PushChanges(std::shared_ptr<const Step> change);
    Step Undo();  // the step that the map has to undo; empty if there is none
    Step Redo();  // the step that the map has to repeat; empty if there is none
    bool CanUndo() const { return applied > 0; }
    bool CanRedo() const { return applied < changes.size(); }

private:
    std::vector<std::shared_ptr<const Step>> changes;
    size_t applied = 0;  // number of steps that are not undone
};
