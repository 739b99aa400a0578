#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "game/features/tutorial/TutorialUIData.h"

class TutorialUIDataEditor;
struct TutorialTableData;

// Shows the steps of the tutorial. How a step looks stands in assets/guide, a file for each section; what it says
// stands in the table. A step without a layout shows nothing and stops nobody.
class TutorialUIModel {
public:
    static void ShowUI(TutorialSection section, int32_t id);
    static void CloseUI(TutorialSection section, int32_t id);
    static void ShowWaiting();                             // each frame: those who wait until somebody else has spoken
    static void RecycleInstance(TutorialSection section);  // the section is over
    static bool IsUIActive(TutorialSection section);
    static TutorialUIDataEditor* OverlayOf(TutorialSection section);  // null when none is shown

    // Steps that point at the map name places of the world, which lie elsewhere on each screen.
    static void ChangDragAnimation(TutorialSection section, engine::Vec3 from, engine::Vec3 to, float time);
    static void ChangeClickPostion(TutorialSection section, engine::Vec3 click, engine::Vec3 indicating);

    static std::vector<TutorialUIData> Deserialize(TutorialSection section);
    static std::optional<TutorialUIData> FindUIdata(TutorialSection section, int32_t id);
    static std::string LoadTextString(const TutorialTableData& step, TutorialMark mark);

    static bool& playUIAnimation();  // whether a dialogue that begins pops up: not while the player steps back to it
    static engine::Event<TutorialSection, int32_t>& Event_OneTutorialClose();
};
