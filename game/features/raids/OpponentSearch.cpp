#include "game/features/raids/OpponentSearch.h"

#include <network.pb.h>

#include "game/core/GlobalVariable.h"
#include "game/core/Timer.h"
#include "game/net/NetAPIDef.h"
#include "game/net/panels/LinkServerUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using GameProto::Plunder_response;

bool OpponentSearch::Send(const engine::Owner* owner, const GameProto::Plunder_event& event, Found found)
{
    if (request.IsUnderWay()) return false;
    // Answer and panel meet here; whichever is later goes on.
    struct Meeting {
        std::optional<Plunder_response> answer;
        bool hasBeenSeen = false, isOver = false;
    };
    auto meeting = std::make_shared<Meeting>();
    // Who has left the lobby meanwhile is in another fight.
    const bool isInLobby = UIMgr::IsOpen(UIDef::PlunderUI);
    auto meet = engine::Alive(owner, [meeting, isInLobby, found = std::move(found)] {
        if (!meeting->answer || !meeting->hasBeenSeen || std::exchange(meeting->isOver, true)) return;
        GlobalVariable::HideLinkServer();
        if (UIMgr::IsOpen(UIDef::PlunderUI) == isInLobby) found(*meeting->answer);
    });
    auto seen = [meeting, meet]() mutable {
        meeting->hasBeenSeen = true;
        meet();
    };
    constexpr float round = 2.5f;
    GlobalVariable::ShowLinkServer({LinkServerEnum::Plunder_FindePlayer, {}});
    Timer::AddDelayFunc(round, seen);  // others may hide the notice
    auto answered = [meeting, meet](const Plunder_response& answer, Outcome outcome) mutable {
        meeting->answer = answer;  // an empty one says that it failed
        if (outcome == Outcome::Lost) meeting->hasBeenSeen = true;
        meet();
    };
    request.Send<Plunder_response>(owner, NetAPIDef::eCTS_PLUNDER_EVENT, &event, answered);
    return true;
}
