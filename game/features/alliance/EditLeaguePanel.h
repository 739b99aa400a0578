#pragma once
#include "game/features/alliance/LeagueForm.h"

// Where a leader changes all but the alliance's name.
class EditLeaguePanel : public LeagueForm {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void ShowUI();

protected:
    LeagueBaseData& Data() override;

private:
    Button *closeButton = nullptr, *modifyButton = nullptr;
    Label* nameText = nullptr;
};
