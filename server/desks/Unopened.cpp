#include <network.pb.h>

#include "game/net/NetAPIDef.h"
#include "server/Desk.h"

using namespace GameProto;
using enum NetAPIDef::Id;

template <int32_t status>
static int32_t Say(Visit&, std::string_view, google::protobuf::Message&)
{
    return status;
}

// Where success would promise something that there is not yet.
const Subject desks::Unopened = {{
    {eCTS_GET_ACTIVITY_TASK_EVENT_DATA, Say<GAME_COMMON_STATUS_ACTIVITY_NOT_OPEN>},
}};
