#include "game/features/activities/HighPurificationActivityUI.h"

#include <game_data.pb.h>

#include "game/features/activities/HighPurificationItem.h"

FIELDS(HighPurificationActivityUI, Component, veliskWrapContent)

void HighPurificationActivityUI::Init(ActivityTaskUIModel::Activity activity)
{
    auto offers = activity->Payload<GameProto::Activity_Evolve_Monster_list_data>();
    const int32_t count = offers.list_size(), id = activity->Id();
    // One or two rows stand in the middle, and need no scrolling.
    Anchored.x.set(*veliskWrapContent->node, count == 1 ? 380 : count == 2 ? 288.92f : 198);
    veliskWrapContent->Rows<HighPurificationItem>(
        [offers, id](HighPurificationItem& row, int32_t index) { row.Init(id, offers.list(index)); });
    veliskWrapContent->RefreshWrapContent(count, true);
    veliskWrapContent->ScrollView()->locked = count < 3;
}
