#pragma once
#include "engine/Names.h"

// What lies between the map and the panels. While anybody needs its mask, nobody can touch the map: features close it
// again once their animation or request is over, and at the latest it goes with them.
class MapSceneMgr : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    static void ShowFullSceneMask(const Owner* who);
    static void CloseFullSceneMask(const Owner* who);
    static void CloseFullSceneMask();  // whoever needs it

    Node* fullSceneMask = nullptr;
};
