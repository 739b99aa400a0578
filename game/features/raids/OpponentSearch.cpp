#include "game/features/raids/OpponentSearch.h"

#include <network.pb.h>

#include "game/core/Timer.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/net/panels/LinkServerUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using GameProto::Plunder_response;

// A search ends when the answer is there and the player has seen the search for long enough. Then found is called.
struct OpponentSearch::Progress {
    std::optional<Plunder_response> answer;
    Outcome outcome = Outcome::Lost;
    bool isMinimumTimeOver = false, isOver = false;
};

bool OpponentSearch::Send(const engine::Owner* owner, const GameProto::Plunder_event& event, Found found,
                          bool hasNotice, Heard heard)
{
    if (IsUnderWay()) return false;
    progress = std::make_shared<Progress>();
    // A player who has left the lobby during the search may be in another fight, so the result is dropped.
    const bool isInLobby = UIMgr::IsOpen(UIDef::PlunderUI);
    auto finish = engine::Alive(owner, [=, progress = progress, found = std::move(found)] {
        if (!progress->answer || !progress->isMinimumTimeOver || progress->isOver) return;
        progress->isOver = true;
        if (hasNotice) LinkServerUI::Close();
        if (UIMgr::IsOpen(UIDef::PlunderUI) != isInLobby) return;
        // Without a connection a raid would end as soon as its island is loaded, so it does not begin.
        NetMgr::IsOnline() ? found(*progress->answer, progress->outcome) : found({}, Outcome::Lost);
    });
    auto minimumTimeOver = [progress = progress, finish]() mutable {
        progress->isMinimumTimeOver = true;
        finish();
    };
    const float shownFor = hasNotice ? 2.5f : 2;  // 2.5: until the dots of the notice begin anew
    if (hasNotice) LinkServerUI::Open({LinkServerEnum::Plunder_FindePlayer, {}});
    Timer::AddDelayFunc(shownFor, minimumTimeOver);  // independent of the notice, which other code may close
    auto answered = [progress = progress, finish, heard = std::move(heard)](const Plunder_response& answer,
                                                                            Outcome outcome) mutable {
        if (heard) heard(answer);
        progress->answer = answer;  // empty when it was lost
        progress->outcome = outcome;
        if (outcome == Outcome::Lost) progress->isMinimumTimeOver = true;
        finish();
    };
    request.Send(owner, NetAPIDef::eCTS_PLUNDER_EVENT, &event, answered);
    return true;
}

void OpponentSearch::EndMinimumTime()
{
    if (progress) progress->isMinimumTimeOver = true;
}

void OpponentSearch::Cancel()
{
    request.Forget();
    if (progress) progress->isOver = true;
}

bool OpponentSearch::IsUnderWay() const { return progress && !progress->isOver; }
