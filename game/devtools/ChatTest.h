#pragma once
#include "engine/Names.h"

// Tries how a bubble closes around what is said in it, with colours, pictures and links: ./play --panel ChatTest
class ChatTest : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    void OnClickSend();

    Node* viewContent = nullptr;
    InputField* inputText = nullptr;
    Button* sendButton = nullptr;
    float viewHight = 0;  // of all bubbles so far
};
