#pragma once
#include "engine/Names.h"

// The dialog in which a founder or leader chooses who may join the alliance.
class EditLeagueConditionPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void ShowUI(int32_t index, std::function<void(int32_t)> chosen);

private:
    Button* closeButton = nullptr;
    ListView* conditionList = nullptr;
    std::function<void(int32_t)> callback;
};
