#pragma once
#include "engine/Names.h"

// What the entries of the handbook's three levels have in common: a face for what nobody has seen yet, one that waits
// to be opened by a tap, and one that shows what it is. AnimMgr opens them.
class HandbookItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;

    Node* unlockContent = nullptr;
    Image* itemImage = nullptr;
    Label* nameText = nullptr;
    Node* canClickContent = nullptr;
    Group* unlockTip = nullptr;  // bursts when the entry opens
    Node* unlockIcon = nullptr;  // wobbles until then
    Label* canClickText = nullptr;
    Node* lockedContent = nullptr;
    Label* lockedDescribe = nullptr;
};
