#pragma once
#include "engine/Names.h"

// The dialog in which a founder or leader chooses the alliance's badge.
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
