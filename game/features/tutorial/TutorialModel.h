#pragma once
#include <string>

#include "engine/core/Dict.h"
#include "engine/core/Event.h"

// What the player is taught, in lessons of several steps each. The names are those of the saved progress.
enum class TutorialSection : int32_t {
    Save = 1,               // the first merge, on the island
    RescueAncientGod = 9,   // the first chapter
    APNotEnough = 11,       // the first time without stamina
    Evilforest = 14,        // land to unlock
    UnlockingPlunder = 15,  // the first line-up for a raid,
    PlunderFighting = 22,   // the raid itself,
    PlunderWin = 23,        // and how it ended
    PlunderFail = 24,
    PurificationHouse = 25,  // evolution
    DailyChest = 26,         // the rest of the first ten minutes
};

enum class TutorialState { Lock, Unlock, Finish };

// Knows on which step of each section the player is. A section is passed once its index lies beyond its last step; that
// comes back from the server, so an interrupted tutorial goes on where it was. What the game itself makes of it is the
// business of TutorialMgr, what it looks like that of TutorialUIModel.
class TutorialModel {
public:
    using Indices = engine::Dict<TutorialSection, int32_t>;
    using States = engine::Dict<TutorialSection, TutorialState>;

    // With the progress that was saved, or none for a newcomer. Who played another version of the tutorial has seen it.
    static void InitTutorialData(const std::string& saved);
    static std::string LoadCacheData();
    static void SaveTutorialData();  // in the full save
    static std::string SavedText();

    // `index` is the step that the caller believes to be the current one. Otherwise nothing happens.
    static void NextStep(TutorialSection section, int32_t index);
    static void PreviousStep(TutorialSection section, int32_t index);
    static void SetStep(TutorialSection section, int32_t newIndex);
    static void SkipAllTutorial();
    static void SkipChooseTutorial(TutorialSection section);
    static void Finish(TutorialSection section);  // and leave its index where it is

    static void UnLockTutorial(TutorialSection section);  // once, and shows its step
    static void ShowCurrentStep(TutorialSection section);
    static void HideCurrentStep(TutorialSection section);
    static void HideAllSteps();
    static void CheckToShowTutorial();  // those that are open

    // Before the player's data is there nobody is taught, so everything counts as complete.
    static bool IsTutorialComplete(TutorialSection section);
    static bool IsTutorialNotComplete(TutorialSection section) { return !IsTutorialComplete(section); }
    static bool IsTutorialUnlockAndNotComplete(TutorialSection section);
    static bool IsTutorialLockAndNotComplete(TutorialSection section);
    static bool CheckPlunderTutorialOver();  // of one of its two ends the last step was reached
    static bool CheckAllTutorial();
    static int32_t GetSectionIndex(TutorialSection section);  // 0 before the player's data is there

    static const Indices& TutorialCurrentIndexDict();
    static const States& TutorialStateDict();
    static const char* NameOf(TutorialSection section);

    static engine::Event<>& Event_CheckTutorialState();  // something ended, or all begins anew
    static engine::Event<>& Event_RuntimeAdjustIndex();  // an index has grown
    static engine::Event<int32_t, TutorialSection>& Event_IndexChangeEnd();
};
