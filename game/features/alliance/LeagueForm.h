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
    void Bind(Binder& binder) override;
    void Created() override;

protected:
    virtual LeagueBaseData& Data() = 0;  // the draft in LeagueModel
    void RefreshForm();

private:
    void RefreshCondition();
    void RefreshLanguage();

    Image* leagueIcon = nullptr;
    Node* trophyIcon = nullptr;
    Button *iconButton = nullptr, *conditionButton = nullptr, *applyButton = nullptr;
    Label *conditionValue = nullptr, *applyText = nullptr;
    InputField* noticeInput = nullptr;
    Button* languageButton = nullptr;
    Image* languageFlag = nullptr;
    Label* languageText = nullptr;
    EditLeagueIconPanel* editLeagueIconPanel = nullptr;
    EditLeagueConditionPanel* editLeagueConditionPanel = nullptr;
};
