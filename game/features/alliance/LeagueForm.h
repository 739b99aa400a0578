#pragma once
#include "engine/Names.h"

class EditLeagueConditionPanel;
class EditLeagueIconPanel;
struct LeagueBaseData;

// The base of the forms for founding and for editing an alliance: badge, notice, who may join, and the language, whose
// button is hidden. Each input is written into a draft in LeagueModel at once, so a founder still finds it after
// closing the form. A leader finds it only until the server sends the alliance again.
class LeagueForm : public Component {
public:
    void Created() override;

protected:
    virtual LeagueBaseData& Data() = 0;  // the draft in LeagueModel
    void RefreshForm();

private:
    void RefreshCondition();
    void RefreshLanguage();

    Image* FIELD(leagueIcon);
    Node* FIELD(trophyIcon);
    Button *FIELD(iconButton), *FIELD(conditionButton), *FIELD(applyButton);
    Label *FIELD(conditionValue), *FIELD(applyText);
    InputField* FIELD(noticeInput);
    Button* FIELD(languageButton);
    Image* FIELD(languageFlag);
    Label* FIELD(languageText);
    EditLeagueIconPanel* FIELD(editLeagueIconPanel);
    EditLeagueConditionPanel* FIELD(editLeagueConditionPanel);
};
