#pragma once
#include "game/map/entities/Speciality.h"
#include "game/map/records/MapObjectGameData.h"

namespace GameProto {
class Update_object_event;
}  // namespace GameProto

// What makes a map object a loot ball: it shows its contents one after the other and lets them out when it is tapped.
class TrophyBall : public Speciality {
public:
    void Bind(engine::Binder& binder) override;
    void OnTake() override;
    void Tapped() override;

    void TrophyBallInit(const MapObjectGameData& record);
    const MapObjectGameData& Data() const { return trophyBallData; }

    // Whatever finds room comes out. What does not stays, and the ball with it.
    void OnTrophyBallClick();

private:
    void DisplayItem(size_t index);
    void StopTrophyBallTimer();
    void Hover();
    bool LetOut(const MapObjectGameData& content, GameProto::Update_object_event& cameOut);
    bool LetOutOntoCells(const MapObjectGameData& content, GameProto::Update_object_event& cameOut);

    MapObjectGameData trophyBallData;  // its own copy of its record
    size_t displayItemIndex = 0;
    int32_t refreshItemImageTimer = 0;
};
