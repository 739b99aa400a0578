#pragma once
#include "engine/Names.h"
#include "game/features/chapters/ChapterChestModel.h"

// A row for a slot and its chest, with a button to unlock or open the chest.
class ChapterChestItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;
    void SetData(const ChapterChestData& chest);

    Event<const ChapterChestData&> Event_ShowEnsurePanel;

    Image *bg = nullptr, *nameBG = nullptr, *chestImage = nullptr, *multiFunctionImage = nullptr;
    Label *des = nullptr, *prgress = nullptr, *time = nullptr, *btnText = nullptr, *gemText = nullptr;
    Button* multiFunctionBtn = nullptr;
    Node *emptyImage = nullptr, *lockText = nullptr;
    Label* tipText = nullptr;

private:
    void BtnFunction();

    ChapterChestData data;
};

// Asks whether to open a chest for gems, because another one is already being unlocked.
class ChestEnsurePanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void OnShow(const ChapterChestData& chest);

    Label *title = nullptr, *time = nullptr, *needGemCount = nullptr;
    Image* chestImage = nullptr;
    Button *buyBtn = nullptr, *closeBtn = nullptr;

private:
    ChapterChestData chestData;
};

// The chests that the player has won in chapters: a page of the window of all activities.
class ChapterChestUI : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void ShowUI();

    ListView* scrollComponent = nullptr;
    ChestEnsurePanel* ensurePanel = nullptr;
    // Where a chest flies to when it is opened away from the island.
    Node* flyPos = nullptr;

private:
    void RefreshContent();
    void ShowAnim(int32_t object, int32_t slot);
};
