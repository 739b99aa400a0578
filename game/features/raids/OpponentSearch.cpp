#include "game/features/raids/OpponentSearch.h"

#include <network.pb.h>

#include "game/boot/GameMgr.h"
#include "game/core/Timer.h"
#include "game/net/NetAPIDef.h"
#include "game/net/panels/LinkServerUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using GameProto::Plunder_response;

// Answer and sight meet here; whichever is later goes on.
struct OpponentSearch::Meeting {
    std::optional<Plunder_response> answer;
    Outcome outcome = Outcome::Lost;
    bool hasBeenSeen = false, isOver = false;
};

bool OpponentSearch::Send(const engine::Owner* owner, const GameProto::Plunder_event& event, Found found,
                          bool hasNotice)
{
    if (request.IsUnderWay()) return false;
    meeting = std::make_shared<Meeting>();
    // Who has left the lobby meanwhile is in another fight.
    const bool isInLobby = UIMgr::IsOpen(UIDef::PlunderUI);
    auto meet = engine::Alive(owner, [=, meeting = meeting, found = std::move(found)] {
        if (!meeting->answer || !meeting->hasBeenSeen || std::exchange(meeting->isOver, true)) return;
        if (hasNotice) LinkServerUI::Close();
        if (UIMgr::IsOpen(UIDef::PlunderUI) != isInLobby) return;
        // A raid that begins while there is no connection ends as soon as its island stands.
        GameMgr::IsOnline() ? found(*meeting->answer, meeting->outcome) : found({}, Outcome::Lost);
    });
    auto seen = [meeting = meeting, meet]() mutable {
        meeting->hasBeenSeen = true;
        meet();
    };
    const float round = hasNotice ? 2.5f : 2;
    if (hasNotice) LinkServerUI::Open({LinkServerEnum::Plunder_FindePlayer, {}});
    Timer::AddDelayFunc(round, seen);  // others may hide the notice
    auto answered = [meeting = meeting, meet](const Plunder_response& answer, Outcome outcome) mutable {
        meeting->answer = answer;  // an empty one says that it failed
        meeting->outcome = outcome;
        if (outcome == Outcome::Lost) meeting->hasBeenSeen = true;
        meet();
    };
    request.Send<Plunder_response>(owner, NetAPIDef::eCTS_PLUNDER_EVENT, &event, answered);
    return true;
}

void OpponentSearch::SetSeen()
{
    if (meeting) meeting->hasBeenSeen = true;
}

void OpponentSearch::Cancel()
{
    request.Forget();
    if (meeting) meeting->isOver = true;
}
