#pragma once
#include "engine/Names.h"

// Where founders and leaders choose the badge of their alliance.
class EditLeagueIconPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void ShowUI(int32_t index, std::function<void(int32_t)> chosen);

private:
    Button* closeButton = nullptr;
    ListView* iconList = nullptr;
    std::function<void(int32_t)> callback;
};
