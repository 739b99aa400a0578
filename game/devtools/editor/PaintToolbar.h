#pragma once
#include <memory>

#include "engine/Names.h"
#include "game/devtools/editor/PaintTools.h"

// The map editor's toolbar: its drawing tools with their settings. Each tool also has a key. Ctrl+Z undoes, Ctrl+Y
// redoes.
class PaintToolbar : public Component {
public:
    PaintToolbar();
    void Created() override;

    ScriptableTool& Chosen();  // with its present settings
    ScriptableTool& Box();     // a tool for filled rectangles, whichever tool is chosen
    Event<> Event_Undo, Event_Redo;
    void ShowHistory(bool canUndo, bool canRedo);

private:
    void OnKey(const engine::InputEvent& event);

    std::vector<std::unique_ptr<ScriptableTool>> all;
    Rectangle box;
    Node* FIELD(tools);  // holds a toggle for each tool, with the tool's name
    InputField* FIELD(radius);
    Toggle *FIELD(circle), *FIELD(filled);
    Button *FIELD(undoButton), *FIELD(redoButton);
};
