#pragma once
#include "engine/Names.h"

class EditLeagueConditionPanel;
class EditLeagueIconPanel;
struct LeagueBaseData;

// What founders and leaders decide about their alliance: badge, notice, and who may join. It is written into the
// model's draft at once, so whoever comes back finds it as it was.
class LeagueForm : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

protected:
    virtual LeagueBaseData& Data() = 0;  // the draft
    void RefreshForm();

private:
    void RefreshCondition();

    Image* leagueIcon = nullptr;
    Node* trophyIcon = nullptr;
    Button *iconButton = nullptr, *conditionButton = nullptr, *applyButton = nullptr;
    Label *conditionValue = nullptr, *applyText = nullptr;
    InputField* noticeInput = nullptr;
    EditLeagueIconPanel* editLeagueIconPanel = nullptr;
    EditLeagueConditionPanel* editLeagueConditionPanel = nullptr;
};
