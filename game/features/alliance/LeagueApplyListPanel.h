#pragma once
#include "engine/Names.h"

// Where a leader decides about those who want to join.
class LeagueApplyListPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void ShowUI();

private:
    void RefreshContent();
    void DeleteAll();

    Button *closeButton = nullptr, *deleteAllButton = nullptr;
    ListView* applyList = nullptr;
    Label* emptyText = nullptr;
};
