#pragma once
#include "game/map/entities/Speciality.h"
#include "game/map/records/MapObjectGameData.h"

class ObjectReport;
namespace GameProto {
class Update_object_event;
}  // namespace GameProto

// The component of a loot ball: shows the ball's contents one after the other, and lets them out at a tap.
class TrophyBall : public Speciality {
public:
    void OnTake() override;
    void Tapped() override;

    void TrophyBallInit(const MapObjectGameData& record);
    const MapObjectGameData& TrophyBallData() const { return trophyBallData; }

    // Lets out all contents that find room. If some don't, they stay in the ball.
    void OnTrophyBallClick();

private:
    void DisplayItem(size_t index);
    void StopTrophyBallTimer();
    void Hover();
    // `newJobs` takes the objects to which newer tables give another job. The server hears of them after the opening.
    bool LetOut(const MapObjectGameData& content, GameProto::Update_object_event& cameOut, ObjectReport& newJobs);
    bool LetOutOntoCells(const MapObjectGameData& content, GameProto::Update_object_event& cameOut,
                         ObjectReport& newJobs);

    MapObjectGameData trophyBallData;  // a copy of the ball's record in TrophyBallMgr
    size_t displayItemIndex = 0;
    int32_t refreshItemImageTimer = 0;
};
