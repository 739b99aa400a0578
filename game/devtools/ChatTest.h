#pragma once
#include "engine/Names.h"

// A trial of chat bubbles that fit the size of their text, which may hold colours, pictures and links. Beside them a
// list shows rows with the text that stood in the input field when they were made. ./play --panel ChatTest
class ChatTest : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    void OnClickSend();

    ListView* wrapContent = nullptr;
    Node* viewContent = nullptr;  // holds the bubbles
    InputField* inputText = nullptr;
    Button* sendButton = nullptr;
    // The usual size of a bubble, which is narrower for short texts and higher for long ones.
    Vec2 chatTextSize{330, 26};
    float viewHight = 0;  // total height of all bubbles so far
};
