#pragma once
#include <functional>
#include <string>

#include "engine/core/Event.h"
#include "engine/input/InputEvent.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Pointer.h"

namespace engine {

class Image;
class Label;

// A field for text that the player types: one line, or several with `lines`. A click gives the field the keyboard
// focus, and opens the keyboard on phones. The focus ends with Escape, with Enter in a field of one line unless a
// button has the key `enter`, with a click on another field, or when the field is hidden. Control with A, C, X and V
// selects everything, copies, cuts and pastes, and with Z takes the last change back. Tab leads to the next field.
class InputField : public Component, public PointerHandler {
public:
    void Created() override;
    void Disabled() override;
    void Update() override;
    bool Takes(Pointer::Kind kind) const override;
    void OnPointer(const Pointer& pointer) override;

    const std::string& Text() const { return text; }
    const std::string& Composition() const { return composition; }  // the word that an input method still composes
    void SetText(std::string text);
    // Sets a text that the player probably replaces. It is selected in the focused field, and by the first click.
    void Propose(std::string text);

    std::string FIELD(placeholder);
    int32_t FIELD(limit) = 0;    // the largest number of letters; 0 for no limit
    int32_t FIELD(bytes) = 0;    // the largest number of bytes in UTF-8, for texts with limited storage; 0 for no limit
    bool FIELD(hidden) = false;  // a password: shown as dots
    bool FIELD(lines) = false;   // allows several lines; Enter begins the next one

    // Called for every letter that is typed or pasted, with the text so far and the index where the letter would go.
    // Returns the letter to insert, or 0 for none.
    std::function<char32_t(const std::string& text, size_t place, char32_t letter)> filter;

    Event<const std::string&> changed;  // raised when the text really changes, by the player or by code
    Event<const std::string&> ended;    // raised when the field loses the focus

    void Focus();  // also selects the text, unless it has several lines, so that the first letter replaces it
    void Leave();
    bool IsFocused() const;

    // The field with the keyboard focus, or null.
    static InputField* Focused();
    // Keys and typed text go here before anything else gets them. False when no field has used the event.
    static bool Handle(const InputEvent& event);

private:
    bool Accepts(char32_t letter) const;
    void Insert(std::string_view typed);
    void Erase(size_t from, size_t count);
    bool HandleKey(const InputEvent& event);
    void HandleShortcut(Key key);
    void Show();
    void ShowCaret(Vec2 written);

    std::string FIELD(text), composition;
    std::string proposed;  // empty once the player has clicked on the proposed text
    size_t caret = 0;      // number of letters before the caret
    bool marked = false;   // the whole text is selected; the next letter replaces it
    Label* shownText = nullptr;
    Image* caretLine = nullptr;
    Image* mark = nullptr;
};

}  // namespace engine
