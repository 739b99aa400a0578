#include "game/features/alliance/SearchLeaguePanel.h"

#include <network.pb.h>

#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/presentation/AnimMgr.h"

using namespace GameProto;

FIELDS(SearchLeaguePanel, FindLeaguePanel, searchInput, searchButton, clearButton, searchText, searchScrollView,
       searchAnim)

void SearchLeaguePanel::Created()
{
    constexpr int32_t waitBeforeSearchText = 26400009;
    searchInput->placeholder = L10NMgr::GetText(Words::AllianceName);
    searchInput->filter = SharedTexts::OnValidateInput;
    clearButton->click.Add(this, [this] { searchInput->SetText(""); });
    searchButton->click.Add(this, [this] {
        if (TimerMgr::IsTimerOpen(searchTimer))
            return AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(waitBeforeSearchText));
        if (searchInput->Text().empty()) return AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(Words::EnterAllianceName));
        FindOthers();
    });
    searchScrollView->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) { Listen(*row->Get<LeagueItem>()); });
    searchScrollView->Rows<LeagueItem>(
        [this](LeagueItem& row, int32_t index) { row.SetData(&searchList[size_t(index)]); });
}

void SearchLeaguePanel::ShowUI()
{
    searchRequest.Forget();
    presenting.Stop();
    searchInput->SetText("");
    searchList.clear();
    searchAnim->SetActive(false);
    ShowRows();
}

void SearchLeaguePanel::Update()
{
    constexpr int32_t toSearchText = 26400002;
    searchText->SetText(TimerMgr::IsTimerOpen(searchTimer)
                            ? SharedTexts::GetMajorTimeStr(TimerMgr::GetRemainTimeToInt(searchTimer))
                            : L10NMgr::GetText(toSearchText));
}

void SearchLeaguePanel::ShowRows() { searchScrollView->RefreshWrapContent(int32_t(searchList.size()), true); }

void SearchLeaguePanel::FindOthers()
{
    constexpr float pause = 3;  // seconds until the player may search again
    Search_alliance_event event;
    event.set_name(searchInput->Text());
    auto answered = [this](const Search_alliance_response& reply, Outcome outcome) {
        if (outcome != Outcome::Yes) return searchAnim->SetActive(false);
        presenting = Run(Present(std::vector<LeagueBaseData>(reply.base_list().begin(), reply.base_list().end())));
    };
    if (!searchRequest.Send<Search_alliance_response>(this, NetAPIDef::eCTS_ALLIANCE_SEARCH, &event, answered)) return;
    presenting.Stop();
    searchTimer = TimerMgr::OpenOneTimerWithSecond(pause, nullptr);
    searchList.clear();
    ShowRows();
    searchAnim->SetActive(true);
}

// The magnifying glass circles for two seconds, even if the server answers at once.
Routine SearchLeaguePanel::Present(std::vector<LeagueBaseData> found)
{
    co_await RealSeconds(2);
    searchAnim->SetActive(false);
    searchList = std::move(found);
    ShowRows();
    if (searchList.empty()) AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(Words::NoSuchAlliance));
}
