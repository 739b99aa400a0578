#pragma once
#include "game/features/squads/LineUpPage.h"

// The page on which the player edits his line-up for attacks or for defence. Closing it saves both.
class PlunderllineUpUICtrl : public LineUpPage {
public:
    void Created() override;
    void Update() override;

    void Open();  // for the line-up that PlunderUIModel::UiState names

    Node* plunderMainUI = nullptr;  // the lobby, hidden while this page is open

protected:
    const LineUp& Members() const override;
    const LineUpCandidates& Candidates() const override;
    void Filter(MonsterType type) override;
    bool Join(const LineUpDragon& dragon) override;
    void Leave(const LineUpDragon& dragon) override;
    void MembersShown() override;
    Event<>& Renewed() override;

private:
    void Close();
    void UpdateTutorialStep();

    Label *FIELD(lineUpTitleText), *FIELD(contentSizeText);
};
