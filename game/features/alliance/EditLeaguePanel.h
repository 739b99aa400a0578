#pragma once
#include "game/features/alliance/LeagueForm.h"
#include "game/net/Request.h"

// Where a leader changes all but the alliance's name.
class EditLeaguePanel : public LeagueForm {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void ShowUI();

protected:
    LeagueBaseData& Data() override;

private:
    void OnModifyButtonClick();

    Button *closeButton = nullptr, *modifyButton = nullptr;
    Label* nameText = nullptr;
    Request modifyRequest;
};
