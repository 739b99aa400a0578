#pragma once
#include "game/features/alliance/LeagueForm.h"

// The page on which a player founds an alliance, for gems.
class CreateLeaguePanel : public LeagueForm {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void ShowUI();

protected:
    LeagueBaseData& Data() override;

private:
    void RefreshCreateButton();

    InputField* nameInput = nullptr;
    Button *clearButton = nullptr, *createButton = nullptr;
    Label* createText = nullptr;
};
