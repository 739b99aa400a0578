#include "game/devtools/editor/PaintToolbar.h"

#include "engine/core/Text.h"
#include "engine/input/Input.h"

COMPONENT(PaintToolbar)

PaintToolbar::PaintToolbar()
{
    all.push_back(std::make_unique<Pencil>());
    all.push_back(std::make_unique<Brush>());
    all.push_back(std::make_unique<Eraser>());
    all.push_back(std::make_unique<Fill>());
    all.push_back(std::make_unique<Line>());
    all.push_back(std::make_unique<Rectangle>());
    all.push_back(std::make_unique<Ellipse>());
    all.push_back(std::make_unique<TilePicker>());
}

void PaintToolbar::Created()
{
    undoButton->click.Add(this, [this] { Event_Undo.Raise(); });
    redoButton->click.Add(this, [this] { Event_Redo.Raise(); });
    engine::Input::Event_Key().Add(this, &PaintToolbar::OnKey);
}

void PaintToolbar::OnKey(const engine::InputEvent& event)
{
    using engine::Key;
    if (event.kind != engine::InputEvent::Kind::KeyDown || !node->IsActiveInTree()) return;
    if (engine::Input::IsHeld(Key::Control)) {
        if (event.key == Key::Z) Event_Undo.Raise();
        if (event.key == Key::Y) Event_Redo.Raise();
        return;
    }
    for (const auto& tool : all) {
        if (tool->Shortcut() == event.key) tools->Find(tool->Name())->Get<Toggle>()->Choose();
    }
}

ScriptableTool& PaintToolbar::Chosen()
{
    const Toggle* chosen = tools->Get<engine::ToggleGroup>()->Chosen();
    for (const auto& tool : all) {
        if (!chosen || tool->Name() != chosen->node->Name()) continue;
        if (auto* brush = dynamic_cast<Brush*>(tool.get())) {
            brush->radius = engine::text::ToInt(radius->Text()).value_or(1);
            brush->shape = circle->IsChosen() ? Brush::BrushShape::Circle : Brush::BrushShape::Square;
        } else if (auto* shape = dynamic_cast<FilledShape*>(tool.get())) {
            shape->filled = filled->IsChosen();
        }
        return *tool;
    }
    return *all.front();
}

ScriptableTool& PaintToolbar::Box() { return box; }

void PaintToolbar::ShowHistory(bool canUndo, bool canRedo)
{
    for (auto [button, can] : {std::pair(undoButton, canUndo), std::pair(redoButton, canRedo)}) {
        button->interactable = can;
    }
}
