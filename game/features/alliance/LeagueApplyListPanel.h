#pragma once
#include <map>

#include "engine/Names.h"
#include "game/net/Request.h"

// Where a leader decides about those who want to join.
class LeagueApplyListPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void ShowUI();

private:
    void RefreshContent();
    void Agree(int32_t userID);
    void DeleteAll();
    void SendRefusal(int32_t userID);  // 0: to all

    Button *closeButton = nullptr, *deleteAllButton = nullptr;
    ListView* applyList = nullptr;
    Label* emptyText = nullptr;
    std::map<int32_t, Request> requests;  // by applicant: the next one need not wait
};
