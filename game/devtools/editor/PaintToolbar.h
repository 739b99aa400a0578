#pragma once
#include <memory>

#include "engine/Names.h"
#include "game/devtools/editor/PaintTools.h"

// The tools to choose from, with their settings. Each also comes with its key; Ctrl+Z undoes and Ctrl+Y does again.
class PaintToolbar : public Component {
public:
    PaintToolbar();
    void Bind(Binder& binder) override;
    void Created() override;

    ScriptableTool& Chosen();  // as its settings are now
    ScriptableTool& Box();     // a filled one, whatever is chosen
    Event<> Event_Undo, Event_Redo;
    void ShowHistory(bool canUndo, bool canRedo);

private:
    void OnKey(const engine::InputEvent& event);

    std::vector<std::unique_ptr<ScriptableTool>> all;
    Rectangle box;
    Node* tools = nullptr;  // a switch for each, by its name
    InputField* radius = nullptr;
    Toggle *circle = nullptr, *filled = nullptr;
    Button *undoButton = nullptr, *redoButton = nullptr;
};
