#pragma once
#include <functional>
#include <string>

#include "engine/core/Event.h"
#include "engine/input/InputEvent.h"
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

namespace engine {

class Image;
class Label;

// A text that the player writes, a line unless it says otherwise. Clicking it brings the keys, and on phones the
// keyboard, to it until the player presses Enter or clicks something else. Control with A, C, X and V marks, copies,
// cuts and pastes.
class InputField : public Component, public PointerHandler {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Disabled() override;
    void Update() override;
    bool Takes(Pointer::Kind kind) const override;
    void OnPointer(const Pointer& pointer) override;

    const std::string& Text() const { return text; }
    void SetText(std::string text);

    std::string placeholder;
    int32_t limit = 0;    // in letters; 0 for none
    int32_t bytes = 0;    // as well, for texts that are stored in so many
    bool hidden = false;  // a password: shown as dots
    bool lines = false;   // more than one; Enter begins the next

    // Asked for every letter that comes in, with the text and the place where it would go. 0 refuses it.
    std::function<char32_t(const std::string& text, size_t place, char32_t letter)> filter;

    Event<const std::string&> changed;  // after each real change, by hand or by code
    Event<const std::string&> ended;    // the player is done

    void Focus();
    void Leave();
    bool IsFocused() const;

    // The field that has the keys, or null. The window shows a phone's keyboard for it.
    static InputField* Focused();
    // What the window reports goes here first; false when no field wants it.
    static bool Handle(const InputEvent& event);

private:
    bool Accepts(char32_t letter) const;
    void Insert(std::string_view typed);
    void Erase(size_t from, size_t count);
    bool HandleKey(const InputEvent& event);
    void HandleShortcut(Key key);
    void Show();
    void ShowCaret(Vec2 written);

    std::string text, composition;
    size_t caret = 0;     // letters before it
    bool marked = false;  // the whole text, which gives way to what comes next
    Label* shownText = nullptr;
    Image* caretLine = nullptr;
    Image* mark = nullptr;
};

}  // namespace engine
