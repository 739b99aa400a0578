#pragma once
#include "engine/Names.h"

// Asks whether to sail on to somebody else while every victory in a row counts for more.
class PlunderEntureNext : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Init(const std::string& gain, std::function<void(bool movesOn)> closed);

private:
    Node* background = nullptr;
    Label* scoreText = nullptr;
    Button *returnButton = nullptr, *oKButton = nullptr;
    std::function<void(bool movesOn)> closed;
};
