#pragma once
#include "engine/Names.h"

class CommonItemFrame;
struct EvolutionMonsterData;

// A row in the list of evolutions: what results from the evolution.
class EvolutionListItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void SetData(const EvolutionMonsterData& data);

    Event<int32_t> Event_SelectEvolutionItem;  // its place in the list

private:
    Button* selectButton = nullptr;
    CommonItemFrame* avatarBox = nullptr;
    Image* icon = nullptr;
    Node *selectTip = nullptr, *readyTip = nullptr;
};
