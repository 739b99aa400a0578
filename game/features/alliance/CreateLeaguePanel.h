#pragma once
#include "game/features/alliance/LeagueForm.h"

// The page on which a player founds an alliance, for gems.
class CreateLeaguePanel : public LeagueForm {
public:
    void Created() override;
    void ShowUI();

protected:
    LeagueBaseData& Data() override;

private:
    void RefreshCreateButton();

    InputField* FIELD(nameInput);
    Button *FIELD(clearButton), *FIELD(createButton);
    Label* FIELD(createText);
};
