#pragma once
#include "game/features/alliance/LeagueForm.h"

// The dialog in which a leader changes the alliance's badge, its notice, and who may join.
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
