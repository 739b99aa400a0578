#include "game/features/alliance/SearchLeaguePanel.h"

#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(SearchLeaguePanel)

void SearchLeaguePanel::Created()
{
    constexpr int32_t waitBeforeSearchText = 26400009;
    searchInput->filter = SharedTexts::OnValidateInput;
    clearButton->click.Add(this, [this] { searchInput->SetText(""); });
    searchButton->click.Add(this, [this] {
        if (TimerMgr::IsTimerOpen(searchTimer)) return AnimMgr::PlayThirdLevelTip(waitBeforeSearchText);
        if (searchInput->Text().empty()) return AnimMgr::PlayThirdLevelTip(Words::EnterAllianceName);
        if (!LeagueModel::IsSearching() && !TimerMgr::IsTimerOpen(showResultsTimer)) FindOthers();
    });
    searchScrollView->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) { Listen(*row->Get<LeagueItem>()); });
    searchScrollView->Rows<LeagueItem>(
        [this](LeagueItem& row, int32_t index) { row.SetData(&searchList[size_t(index)]); });
}

void SearchLeaguePanel::ShowUI()
{
    searchInput->SetText("");
    if (UIMgr::IsOpen(UIDef::LeagueUI)) searchInput->Focus();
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
    constexpr float pause = 3;     // seconds until the player may search again
    constexpr float circling = 2;  // seconds for which the magnifying glass circles, even if the server answers at once
    auto answered = [this](std::optional<std::vector<LeagueBaseData>> found) {
        if (!found) return searchAnim->SetActive(false);
        showResultsTimer = TimerMgr::OpenOneTimerWithSecond(circling, Alive(this, [this, found] { Present(*found); }));
    };
    LeagueModel::ClientRequest_SearchLeague(searchInput->Text(), Alive(this, answered));
    TimerMgr::CloseOneTimer(showResultsTimer);
    searchTimer = TimerMgr::OpenOneTimerWithSecond(pause, nullptr);
    searchList.clear();
    ShowRows();
    searchAnim->SetActive(true);
}

void SearchLeaguePanel::Present(const std::vector<LeagueBaseData>& found)
{
    searchAnim->SetActive(false);
    searchList = found;
    ShowRows();
    if (searchList.empty() && node->IsActiveInTree()) AnimMgr::PlayThirdLevelTip(Words::NoSuchAlliance);
}
