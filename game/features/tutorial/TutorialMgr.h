#pragma once
#include "engine/Names.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/map/grid/Point.h"

struct Deed;

// Connects the tutorial with the game. It unlocks sections, moves some of them on when something happens in the game,
// and restricts what new players may do. Only the first merge restricts them, and only while its eggs are on the map.
class TutorialMgr : public Component {
public:
    void Created() override;
    void Update() override;

    static void RestInitValue();  // called before the game's data is loaded again
    static void Hear(const Deed& deed);
    static bool CanDrag(Point cell);      // whether the player may drag an object to that cell
    static Point DragTarget(Point cell);  // the cell to use instead; differs from `cell` only in the first merge
    static bool openDailyReward();        // whether the boat shows the countdown to the next chest
    static void RecycleTreasureUI();      // the player has the boat's gift and needs no lesson about it

    static void RaidsOpened();  // the player has opened the window of raids

    // ---- Called by raids. filled: places of the team that are taken; offered: dragons to choose from; slot: place of
    // the dragon that can be sent next, -1 for none.
    static void SwitchPlunderLineUpTutorialIndex(int32_t filled, int32_t offered);
    static void SwitchingPlunderState(int32_t phase, int32_t slot);
    static void ChoiceBattleMonster(int32_t slot);
    static void OnDragEnd();
    static void PutMonsterIntoScene();
    static void StopPlunderFightingTutorial();           // no dragon is left to send
    static void StopFinghtTutorial();                    // the player leaves the raid
    static void FinishFighting();                        // the first raid is over, also if it was cut off
    static void SetPlunderFightingValue(int32_t value);  // 1 when the raid has earned a star, else 0

    static constexpr int32_t EGG_ID = 55001, DRAGON_ID = 55002;
    static constexpr int32_t PlunderMonsterMount = 2, unlockChapterLevel = 5, unlockPlunderLevel = 10;

    static inline GameEvent<> Event_TutorialLoadOver;  // the tutorial has started on a new map or reached another step
    static inline GameEvent<> Event_AllTutorialCompleted;
};
