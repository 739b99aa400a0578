#pragma once
#include "engine/Names.h"

// The dialog in which a leader lets applicants in or refuses them.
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
