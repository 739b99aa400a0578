#include "engine/ui/DropDown.h"

#include "engine/scene/Area.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace engine {

COMPONENT(DropDown)

namespace {

constexpr float rowHeight = 52;
constexpr int32_t inFront = 30000;  // over every panel

Node* AddFilling(Node* parent, std::string name, float margin)
{
    Node* child = parent->AddChild(std::move(name));
    child->MakeArea().SetAnchors({0, 0}, {1, 1});
    child->area->SetOffsets({margin, 0}, {-margin, 0});
    return child;
}

}  // namespace

void DropDown::Created()
{
    auto* back = node->GetOrAdd<Image>();
    if (!back->sprite) back->sprite = Sprites::Get("row_bg");
    if (!node->Find("Text")) AddFilling(node, "Text", 20)->Add<Label>();
    Show();
}

void DropDown::Disabled() { Close(); }

void DropDown::SetOptions(std::vector<std::string> all)
{
    Close();
    options = std::move(all);
    SetValue(std::clamp<int32_t>(value, 0, std::max<int32_t>(0, int32_t(options.size()) - 1)));
    Show();
}

void DropDown::SetValue(int32_t index)
{
    if (index == value) return;
    value = index;
    Show();
    changed.Raise(index);
}

void DropDown::Show()
{
    Node* words = node->Find("Text");
    auto* label = words ? words->Get<Label>() : nullptr;
    if (label) label->SetText(value >= 0 && size_t(value) < options.size() ? options[size_t(value)] : "");
}

// Only Click has an effect. Down is taken so that no button above the field reacts to it.
bool DropDown::Takes(Pointer::Kind kind) const { return kind == Pointer::Kind::Click || kind == Pointer::Kind::Down; }

void DropDown::OnPointer(const Pointer& pointer)
{
    if (pointer.kind != Pointer::Kind::Click) return;
    if (IsOpen()) {
        Close();
    } else {
        Open();
    }
}

void DropDown::Open()
{
    if (IsOpen() || options.empty()) return;
    float width = node->area->Size().x;
    Node* made = node->AddChild("List");
    made->MakeArea().SetAnchors({0.5f, 0}, {0.5f, 0});
    made->area->SetPivot({0.5f, 1});
    made->area->SetSize({width, rowHeight * float(options.size()) + 16});
    made->Add<Image>()->sprite = Sprites::Get("dialog_bg");
    for (size_t i = 0; i < options.size(); i++) {
        Node* row = made->AddChild(options[i]);
        row->MakeArea().SetAnchors({0.5f, 1}, {0.5f, 1});
        row->area->SetSize({width - 16, rowHeight});
        row->area->SetAnchored({0, -8 - rowHeight * (float(i) + 0.5f)});
        AddFilling(row, "Text", 12)->Add<Label>()->SetText(options[i]);
        row->Add<Button>()->click.Add(this, [this, i] {
            Close();
            SetValue(int32_t(i));
        });
    }
    list = made;
    OnListCreated(*made);
}

void DropDown::OnListCreated(Node& list) { list.Add<Canvas>()->SetOrder(inFront); }

void DropDown::Close()
{
    if (Node* open = list.Get()) open->Destroy();
    list = {};
}

}  // namespace engine
