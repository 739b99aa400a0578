#pragma once
#include "engine/Names.h"

// Tries how a bubble closes around what is said in it, with colours, pictures and links, beside a list whose rows show
// what stood in the field when they came: ./play --panel ChatTest
class ChatTest : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    void OnClickSend();

    ListView* wrapContent = nullptr;
    Node* viewContent = nullptr;
    InputField* inputText = nullptr;
    Button* sendButton = nullptr;
    Vec2 chatTextSize{330, 26};  // of a bubble, which is narrower for few words and higher for many
    float viewHight = 0;         // of all bubbles so far
};
