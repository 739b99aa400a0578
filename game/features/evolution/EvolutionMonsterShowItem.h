#pragma once
#include "engine/Names.h"

class CommonItemFrame;
struct Item;

// One of the things that an evolution takes: what it is, how many are needed and how many there are.
class EvolutionMonsterShowItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void InitData(const Item& item, int32_t count);  // count: how many there are
    void FlyTo(Vec3 place);                          // lets its picture fly there

private:
    CommonItemFrame* commonItemFrame = nullptr;
    Image* iconImage = nullptr;
    Node *ready = nullptr, *missing = nullptr;
    Label *showLevelText = nullptr, *showLevelOrCountText = nullptr;
    Button* itemBeClick = nullptr;
    int32_t id = 0;
};
