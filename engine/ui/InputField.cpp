#include "engine/ui/InputField.h"

#include "engine/core/Game.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/desktop/Device.h"
#include "engine/input/Input.h"
#include "engine/scene/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Mask.h"

namespace engine {

COMPONENT(InputField)

namespace {

constexpr float lineHeight = 30;

struct State {
    Ref<InputField> focused;
    double clickedAt = -1;  // when the player last clicked on a field, in real time
    // The texts of the focused field before each change, and the places of the caret.
    std::vector<std::pair<std::string, size_t>> earlier;
    bool hasTypedBefore = false;  // in the fields from which the player has come to the focused one
};
PerGame<State> S;

Rect OnScreen(const Node& node)
{
    const Canvas* canvas = Canvas::Of(node);
    const Camera* camera = canvas ? canvas->GetCamera() : nullptr;
    if (!camera) return {};
    Rect own = node.area->Local();
    return Rect::Between(camera->WorldToScreen(node.ToWorld(own.Min())),
                         camera->WorldToScreen(node.ToWorld(own.Max())));
}

// The number of letters before a point, up to the end of the line that the point is on.
size_t LettersBefore(Label& text, Vec2 point)
{
    constexpr float descent = 7;  // how far letters reach below their baseline
    const auto& letters = text.Letters();
    size_t count = 0;
    while (text.wrap && count < letters.size() && letters[count].baseline - descent > point.y) count++;
    for (const size_t first = count; count < letters.size(); count++) {
        const Label::Letter& letter = letters[count];
        const bool endsLine =
            count + 1 < letters.size() ? letters[count + 1].baseline != letter.baseline : text.Text().ends_with('\n');
        const bool isBlank = !letter.texture;
        if (letter.baseline != letters[first].baseline || (endsLine && isBlank)) break;
        if ((letter.corners[0].place.x + letter.corners[2].place.x) / 2 > point.x) break;
    }
    return count;
}

// Where a key leads from the caret in a text of several lines: to the line above or below, or to an end of its own
// line.
size_t Across(Label& text, size_t caret, Key key)
{
    const auto& letters = text.Letters();  // the caret is one of them
    const float baseline = letters.at(caret).baseline;
    const bool beginsLine = caret == 0 || letters[caret - 1].baseline != baseline;
    Vec2 place{beginsLine ? -INFINITY : letters[caret - 1].corners[2].place.x, baseline};
    if (key == Key::Up) place.y += lineHeight;
    if (key == Key::Down) place.y -= lineHeight;
    if (key == Key::Home) place.x = -INFINITY;
    if (key == Key::End) place.x = INFINITY;
    const size_t before = LettersBefore(text, place);
    return before > caret ? before - 1 : before;
}

// Where an arrow leads from a place in the text: to the next letter or, with Control, to the next beginning of a word.
// A Chinese letter counts as a word.
size_t Beside(const std::u32string& text, size_t place, Key arrow)
{
    const size_t end = arrow == Key::Left ? 0 : text.size();
    auto isBlank = [&](size_t at) { return text[at] == ' ' || text[at] == '\n'; };
    auto isChinese = [&](size_t at) { return text[at] >= 0x2E80; };
    auto beginsWord = [&](size_t at) {
        return isChinese(at) || (!isBlank(at) && (isBlank(at - 1) || isChinese(at - 1)));
    };
    while (place != end) {
        arrow == Key::Left ? place-- : place++;
        if (!Input::IsHeld(Key::Control) || (place != end && beginsWord(place))) break;
    }
    return place;
}

constexpr Color ink = Color::Hex(0x6B4630), faint = Color::Hex(0x6B4630, 0.75f);

}  // namespace

InputField* InputField::Focused() { return S().focused.Get(); }

bool InputField::IsFocused() const { return Focused() == this; }

void InputField::Created()
{
    auto* back = node->GetOrAdd<Image>();
    if (!back->sprite) back->sprite = Sprites::Get("row_bg");

    Node* view = node->AddChild("View");
    view->MakeArea().SetAnchors({0, 0}, {1, 1});
    view->area->SetOffsets({20, lines ? 14.f : 4.f}, {-20, lines ? -14.f : -4.f});
    view->Add<Mask>();
    Node* words = view->AddChild("Text");
    words->MakeArea().SetAnchors({0, 0}, {1, 1});
    shownText = words->Add<Label>();
    shownText->align = {0, lines ? 1 : 0.5f};
    shownText->wrap = lines;
    shownText->allowsShortLastLine = true;

    Node* line = words->AddChild("Caret");
    line->MakeArea().SetSize({2, 26});
    line->area->SetAnchors({0, 0.5f}, {0, 0.5f});
    caretLine = line->Add<Image>();
    caretLine->SetColor(ink);
    caretLine->catches = false;

    Node* over = words->AddChild("Mark");
    over->MakeArea().SetPivot({0, shownText->align.y});
    over->area->SetAnchors({0, shownText->align.y}, {0, shownText->align.y});
    mark = over->Add<Image>();
    mark->SetColor(Color::Hex(0x5198E2, 0.35f));
    mark->catches = false;
    caret = text::Length(text);
    placeholder = Label::LookUp(placeholder);
    Show();
}

void InputField::Disabled() { Leave(); }

void InputField::SetText(std::string to)
{
    to = text::Clean(to);
    if (limit > 0) to = text::Substring(to, 0, size_t(limit));
    if (bytes > 0) to = text::LimitBytes(to, size_t(bytes));
    marked = false;
    if (to == text) return Show();  // the placeholder may have changed
    if (IsFocused()) S().earlier.emplace_back(text, caret);
    text = std::move(to);
    caret = text::Length(text);
    Show();
    changed.Raise(text);
}

void InputField::Propose(std::string to)
{
    SetText(std::move(to));
    proposed = text;
    marked = IsFocused() && !text.empty();
    Show();
}

// ---- focus

void InputField::Focus()
{
    if (IsFocused()) return;
    S().hasTypedBefore = Focused() && (S().hasTypedBefore || !S().earlier.empty());
    if (InputField* other = Focused()) other->Leave();
    S().focused = this;
    S().earlier.clear();
    caret = text::Length(text);
    marked = !lines && !text.empty();
    Device::SetTyping(OnScreen(*node));
    Show();
}

void InputField::Leave()
{
    if (!IsFocused()) return;
    S().focused = {};
    marked = false;
    Device::SetTyping({});
    composition.clear();
    Show();
    ended.Raise(text);
}

// Only Click has an effect. Down and Select are taken so that nothing above the field reacts to them.
bool InputField::Takes(Pointer::Kind kind) const
{
    return kind == Pointer::Kind::Down || kind == Pointer::Kind::Click || kind == Pointer::Kind::Select;
}

void InputField::OnPointer(const Pointer& pointer)
{
    if (pointer.kind != Pointer::Kind::Click) return;
    const Vec3 place = shownText->node->ToLocal(pointer.camera->ScreenToWorld(pointer.place));
    size_t before = LettersBefore(*shownText, place.XY());
    if (lines && IsFocused() && before > caret) before--;  // the caret is a letter, too
    const bool isNear = before <= caret + 1 && caret <= before + 1;
    const bool isSecond = IsFocused() && isNear && Time::RealTime() < S().clickedAt + Input::doubleClick;
    S().clickedAt = Time::RealTime();
    if (!IsFocused()) {
        Focus();
        shownText->node->area->SetOffsets({}, {});  // Focus has moved the text to its end
    }
    const bool isProposed = std::exchange(proposed, {}) == text;
    marked = (isSecond || isProposed) && !text.empty();
    caret = std::min(before, text::Length(text));
    Show();
}

// ---- keys

bool InputField::Handle(const InputEvent& event)
{
    InputField* field = Focused();
    if (!field) return false;
    if (event.kind == InputEvent::Kind::Text) {
        field->composition.clear();
        field->Insert(event.text);
        return true;
    }
    if (event.kind == InputEvent::Kind::Composition) {
        field->composition = event.text;
        field->Show();
        return true;
    }
    return event.kind == InputEvent::Kind::KeyDown && field->HandleKey(event);
}

bool InputField::HandleKey(const InputEvent& event)
{
    if (!composition.empty()) return true;  // the input method handles the keys until the word is complete
    // These two are for the window in front.
    if ((event.key == Key::Enter || event.key == Key::Escape) && !Pointers::CanHit(*node)) return false;
    std::u32string letters = text::Decode(text);
    if (hidden) std::ranges::fill(letters, U'●');  // the player sees no words there
    const size_t length = letters.size();
    switch (event.key) {
        case Key::Enter:
            if (lines) {
                Insert("\n");
                return true;
            }
            if (event.repeated) return true;
            for (Button* button : Canvas::Of(*node)->node->GetAllWithin<Button>(Node::Hidden::Skip)) {
                if (!button->enter || !button->IsWithinReach()) continue;
                // The field keeps the focus, because the game may refuse the text. Escape can close the window now.
                S().earlier.clear();
                S().hasTypedBefore = false;
                return button->Click(), true;
            }
            Leave();
            return true;
        case Key::Escape: {
            const bool isTyping = S().hasTypedBefore || !S().earlier.empty();  // otherwise the key closes the window
            Leave();
            return isTyping;
        }
        case Key::Tab: {
            const auto fields = Canvas::Of(*node)->node->GetAllWithin<InputField>(Node::Hidden::Skip);
            const size_t own = size_t(std::ranges::find(fields, this) - fields.begin());
            const size_t step = Input::IsHeld(Key::Shift) ? fields.size() - 1 : 1;
            fields[(own + step) % fields.size()]->Focus();
            return true;
        }
        case Key::Backspace:
        case Key::Delete:
            if (marked) {
                SetText("");
            } else if (event.key == Key::Delete) {
                Erase(caret, Beside(letters, caret, Key::Right) - caret);
            } else {
                const size_t from = Beside(letters, caret, Key::Left);
                Erase(from, caret - from);
            }
            break;
        case Key::Left:
            caret = marked ? 0 : Beside(letters, caret, event.key);
            break;
        case Key::Right:
            caret = marked ? length : Beside(letters, caret, event.key);
            break;
        case Key::Home:
        case Key::End:
            caret = lines ? Across(*shownText, caret, event.key) : event.key == Key::Home ? 0 : length;
            break;
        case Key::Up:
        case Key::Down:
            if (!lines) return false;
            caret = Across(*shownText, caret, event.key);
            break;
        default:
            if (Input::IsHeld(Key::Control)) HandleShortcut(event.key);
            // Letters and digits also arrive as text. Returning true keeps them from working as the game's shortcuts.
            return event.key <= Key::Digit9;
    }
    marked = false;
    Show();
    return true;
}

void InputField::HandleShortcut(Key key)
{
    if (key == Key::A) {
        marked = !text.empty();
        Show();
    } else if (key == Key::V) {
        Insert(Device::Clipboard());
    } else if ((key == Key::C || key == Key::X) && marked && !hidden) {
        Device::SetClipboard(text);
        if (key == Key::X) SetText("");
    } else if (key == Key::Z && !S().earlier.empty()) {
        std::tie(text, caret) = S().earlier.back();
        S().earlier.pop_back();
        marked = false;
        Show();
        changed.Raise(text);
    }
}

// Whether there is room for the letter and the font can show it.
bool InputField::Accepts(char32_t letter) const
{
    if (limit > 0 && text::Length(text) >= size_t(limit)) return false;
    if (bytes > 0 && text.size() + text::Encode(letter).size() > size_t(bytes)) return false;
    if (letter == '\n') return lines;
    return !text::IsInvisible(letter) && Font::Body().Shows(letter);
}

void InputField::Insert(std::string_view typed)
{
    const std::pair before{text, caret};
    if (marked) {
        text.clear();
        caret = 0;
    }
    constexpr size_t most = 1000;  // letters at once, because a clipboard may hold a whole book
    for (char32_t letter : text::Decode(text::Substring(typed, 0, most))) {
        if (filter) letter = filter(text, caret, letter);
        if (letter == 0 || !Accepts(letter)) continue;
        text = text::Substring(text, 0, caret) + text::Encode(letter) + text::Substring(text, caret);
        caret++;
    }
    marked = marked && text.empty();  // nothing was inserted
    if (marked) std::tie(text, caret) = before;
    Show();
    if (text == before.first) return;
    S().earlier.push_back(before);
    changed.Raise(text);
}

void InputField::Erase(size_t from, size_t count)
{
    if (count == 0) return;
    S().earlier.emplace_back(text, caret);
    text = text::Substring(text, 0, from) + text::Substring(text, from + count);
    caret = from;
    Show();
    changed.Raise(text);
}

// ---- looks

void InputField::Show()
{
    if (!shownText) return;
    auto seenAs = [this](const std::string& typed) {
        return hidden ? text::Encode(std::u32string(text::Length(typed), U'●')) : typed;
    };
    std::string seen = seenAs(text);
    const bool isSelected = marked && composition.empty();
    if (marked && !isSelected) seen.clear();  // the word that an input method composes will replace the text
    std::string before = text::Substring(seen, 0, caret) + seenAs(composition);
    bool empty = seen.empty() && composition.empty() && !(lines && IsFocused());
    if (lines && IsFocused()) before += "│";  // the caret is a letter here, so it follows the line breaks
    shownText->SetColor(empty ? faint : ink);
    // A blank before each line break gives every line at least one letter, by which a click can find the line.
    auto show = [this](const std::string& all) {
        shownText->SetText(RichText::Escape(text::Replace(all, "\n", " \n"), SIZE_MAX));
    };
    show(before);
    Vec2 written = shownText->PreferredSize();  // size of the text before the caret
    show(empty ? placeholder : before + text::Substring(seen, caret));
    ShowCaret(written);
    caretLine->node->SetActive(IsFocused() && !lines && !isSelected);
    mark->node->SetActive(isSelected);
    if (isSelected) mark->node->area->SetSize(shownText->PreferredSize());
}

// While the player writes, a text that is too long for the field does not shrink. Instead, its rectangle becomes as
// large as the text, and moves as little as needed to keep the caret visible.
void InputField::ShowCaret(Vec2 written)
{
    constexpr float caretRoom = 3;  // the width of the caret and a gap behind it
    caretLine->node->area->SetAnchored({written.x + 1, 0});
    Area& words = *shownText->node->area;
    const float wasLeft = -words.OffsetMin().x, wasUp = words.OffsetMax().y;
    words.SetOffsets({}, {});
    if (!IsFocused()) return;
    Vec2 room = words.Size(), whole = shownText->PreferredSize();
    if (lines) {
        const float excess = std::max(whole.y - room.y, 0.f);
        const float up = std::min(std::max(wasUp, written.y - room.y), written.y - lineHeight);
        const float shift = std::clamp(up, 0.f, excess);
        words.SetOffsets({0, shift - excess}, {0, shift});
    } else {
        const float excess = std::max(whole.x + caretRoom - room.x, 0.f);
        const float left = std::min(std::max(wasLeft, written.x + caretRoom - room.x), written.x);
        const float shift = std::clamp(left, 0.f, excess);
        words.SetOffsets({-shift, 0}, {excess - shift, 0});
    }
}

void InputField::Update()
{
    if (!IsFocused()) return;
    caretLine->SetColor(ink.WithAlpha(std::fmod(Time::RealTime(), 1) < 0.6 ? 1 : 0));
    Device::SetTyping(OnScreen(*node));  // the field may have moved with its panel
}

}  // namespace engine
