#pragma once
#include <string>

#include "engine/core/Dict.h"
#include "engine/core/Event.h"

// The sections of the tutorial, each with several steps. The saved progress uses the same names.
enum class TutorialSection : int32_t {
    Save = 1,                // the first merge, on the island
    RescueAncientGod = 9,    // the first chapter
    APNotEnough = 11,        // the first time without stamina
    Evilforest = 14,         // land to unlock
    UnlockingPlunder = 15,   // choosing the first team for a raid
    PlunderFighting = 22,    // the first raid
    PlunderWin = 23,         // after the first raid, if it was won
    PlunderFail = 24,        // after the first raid, if it was lost
    PurificationHouse = 25,  // evolution
    DailyChest = 26,         // the rest of the first ten minutes, and the opening of adventures
};

enum class TutorialState { Lock, Unlock, Finish };

// Stores the index of the step that the player has reached in each section. A section is complete once its index lies
// beyond its last step. The server keeps the indices, so an interrupted tutorial goes on where it stopped. TutorialMgr
// connects the steps with the game, and TutorialUIModel shows them.
class TutorialModel {
public:
    using Indices = engine::Dict<TutorialSection, int32_t>;
    using States = engine::Dict<TutorialSection, TutorialState>;

    // saved: the stored progress, empty for a new player. If it is unreadable or of another version, the whole tutorial
    // is skipped.
    static void InitTutorialData(const std::string& saved);
    static std::string LoadCacheData();  // the progress that SaveTutorialData has stored; empty if there is none
    static void SaveTutorialData();      // a step of the full save
    static std::string SavedText();

    // index: the step that the caller believes to be the current one. If another step is current, nothing happens.
    static void NextStep(TutorialSection section, int32_t index);
    static void PreviousStep(TutorialSection section, int32_t index);
    static void SetStep(TutorialSection section, int32_t newIndex);
    static void SkipAllTutorial();
    static void SkipChooseTutorial(TutorialSection section);
    static void Finish(TutorialSection section);  // marks the section as complete, and keeps its index

    static void UnLockTutorial(TutorialSection section);  // if the section is locked, unlocks it and shows its step
    static void LockTutorial(TutorialSection section);    // a step that is shown stays on the screen
    static void ShowCurrentStep(TutorialSection section);
    static void HideCurrentStep(TutorialSection section);
    static void HideAllSteps();
    static void CheckToShowTutorial();  // shows the step of one unlocked section; the next call that of the next one

    // Before the player's data is loaded, every section counts as complete, so that nothing is taught.
    static bool IsTutorialComplete(TutorialSection section);
    static bool IsTutorialNotComplete(TutorialSection section) { return !IsTutorialComplete(section); }
    static bool IsTutorialUnlockAndNotComplete(TutorialSection section);
    static bool IsTutorialLockAndNotComplete(TutorialSection section);
    static bool IsTutorialUnlockAndComplete(TutorialSection section);  // beyond its last step, but not marked as such
    static bool HasAnyNotCompletedTutorial();                          // a step is on the screen
    static bool CheckPlunderTutorialOver();  // the last step of PlunderWin or PlunderFail was reached
    static bool CheckAllTutorial();
    static int32_t GetSectionIndex(TutorialSection section);  // 0 before the player's data is there

    static const Indices& TutorialCurrentIndexDict();
    static const States& TutorialStateDict();
    static const char* NameOf(TutorialSection section);

    static inline engine::GameEvent<> Event_CheckTutorialState;  // a section has ended, or the progress was loaded
    static inline engine::GameEvent<> Event_RuntimeAdjustIndex;  // the index of a section has risen
    static inline engine::GameEvent<int32_t, TutorialSection> Event_IndexChangeEnd;
};
