#pragma once
#include "engine/Names.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/map/grid/Point.h"

class MapObject;
class UIBase;
struct Deed;

// What the game makes of the tutorial: which sections it opens, what ends their steps, where their hands point on the
// map, and what newcomers may not do yet. Only the first merge holds anybody up, and only as long as its eggs are
// there.
class TutorialMgr : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    static void RestInitValue();  // the game is about to be loaded anew
    static void Hear(const Deed& deed);
    static bool CanDrag(Point cell);      // whether what is dragged may go there
    static Point DragTarget(Point cell);  // where a finger over that cell wants to go
    static bool AsksToBuild();            // the captain does, so dragons leave it to the player
    static bool openDailyReward();        // the boat tells when the next chest comes

    static void RaidsOpened();  // the player wants to see them

    // ---- told by raids, which know how many dragons are chosen and which one comes next (-1: none)
    static void SwitchPlunderLineUpTutorialIndex(int32_t filled, int32_t offered);
    static void SwitchingPlunderState(int32_t phase, int32_t slot);
    static void ChoiceBattleMonster(int32_t slot);
    static void OnDragEnd();
    static void PutMonsterIntoScene();
    static void StopFinghtTutorial();                    // the player leaves the raid,
    static void SetPlunderFightingValue(int32_t value);  // which earned a star (1) or none (0)

    static constexpr int32_t EGG_ID = 55001, DRAGON_ID = 55002;
    static constexpr int32_t PlunderMonsterMount = 2, unlockPlunderLevel = 10;

    static Event<>& Event_TutorialLoadOver();  // shown on a new map, or a step further
    static Event<>& Event_AllTutorialCompleted();
};
