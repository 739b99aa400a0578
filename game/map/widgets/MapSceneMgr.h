#pragma once
#include "engine/Names.h"

// What lies between the map and the panels. While its mask is shown, nobody can touch the map: features close it again
// once their animation or request is over.
class MapSceneMgr : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    static void ShowFullSceneMask();
    static void CloseFullSceneMask();

private:
    Node* fullSceneMask = nullptr;
};
