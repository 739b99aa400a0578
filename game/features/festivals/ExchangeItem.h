#pragma once
#include "engine/Names.h"
#include "game/map/entities/Speciality.h"

class ExchangeActivityItemSlider;
class MapObject;

// What makes a map object stand for one task of the exchange festival: it shows what is wanted and how long that still
// counts, and leaves the map, and the server, when that time is over.
class ExchangeItem : public Speciality {
public:
    void Bind(Binder& binder) override;
    void OnTake() override;
    void Tapped() override;
    void Restored() override { InitializeExchangeActivityItem(); }
    void Woken() override { Refresh(); }

    void InitializeExchangeActivityItem();  // once the object knows its task and its end
    void Refresh();                         // what is there of what it wants
    static void RefreshAllActivityItem();

private:
    void GoIn(int32_t seconds);
    void RequestServer_RemoveExchangeActivityItem();

    Node *interactingIcon = nullptr, *completedIcon = nullptr;
    ExchangeActivityItemSlider* exchangeActivityItemSlider = nullptr;
    int32_t deleteTimer = 0;
};
