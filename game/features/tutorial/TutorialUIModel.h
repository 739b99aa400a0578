#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "game/features/tutorial/TutorialUIData.h"

class TutorialUIDataEditor;
struct TutorialTableData;

// Shows the steps of the tutorial. Their layouts stand in assets/guide, a file for each section; their texts stand in
// the table. A step without a layout shows nothing and blocks nothing.
class TutorialUIModel {
public:
    // Whether the section is about the kind of map that is in play. ShowUI shows no other section.
    static bool IsForCurrentMap(TutorialSection section);
    static void ShowUI(TutorialSection section, int32_t id);
    static void CloseUI(TutorialSection section, int32_t id);
    // Called in each frame: shows the steps that waited while the captain spoke in another section.
    static void ShowWaitingSteps();
    static void RecycleInstance(TutorialSection section);  // when the section is over
    static bool IsUIActive(TutorialSection section);
    static TutorialUIDataEditor* OverlayOf(TutorialSection section);  // null when none is shown

    // For steps that point at the map. All positions are world positions.
    static void ChangDragAnimation(TutorialSection section, engine::Vec3 from, engine::Vec3 to, float time);
    static void ChangeClickPostion(TutorialSection section, engine::Vec3 click, engine::Vec3 indicating);

    static std::vector<TutorialUIData> Deserialize(TutorialSection section);
    static std::optional<TutorialUIData> FindUIdata(TutorialSection section, int32_t id);
    static std::string LoadTextString(const TutorialTableData& step, TutorialMark mark);

    static bool& playUIAnimation();  // whether dialogues appear with an animation; not when going back
    static inline engine::GameEvent<TutorialSection, int32_t> Event_OneTutorialClose;
};
