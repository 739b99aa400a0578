#include "game/features/alliance/SearchLeaguePanel.h"

#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/presentation/AnimMgr.h"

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
        if (!searchAnim->IsActive()) FindOthers();
    });
    searchScrollView->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) { Listen(*row->Get<LeagueItem>()); });
    searchScrollView->Rows<LeagueItem>(
        [this](LeagueItem& row, int32_t index) { row.SetData(&searchList[size_t(index)]); });
}

void SearchLeaguePanel::ShowUI()
{
    presenting.Stop();
    searchInput->SetText("");
    searchList.clear();
    searchAnim->SetActive(false);
    ShowRows();
}

void SearchLeaguePanel::Update()
{
    constexpr int32_t toSearchText = 26400002;
    searchText->SetText(TimerMgr::IsTimerOpen(searchTimer) ? Format("{0}S", TimerMgr::GetRemainTimeToInt(searchTimer))
                                                           : L10NMgr::GetText(toSearchText));
}

void SearchLeaguePanel::ShowRows() { searchScrollView->RefreshWrapContent(int32_t(searchList.size()), true); }

void SearchLeaguePanel::FindOthers()
{
    constexpr float pause = 3;  // seconds until the player may search again
    auto answered = [this](std::optional<std::vector<LeagueBaseData>> found) {
        if (!searchAnim->IsActive()) return;  // the player has left the page and come back meanwhile
        found ? void(presenting = Run(Present(std::move(*found)))) : searchAnim->SetActive(false);
    };
    LeagueModel::ClientRequest_SearchLeague(searchInput->Text(), Alive(this, answered));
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
