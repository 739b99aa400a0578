#include "game/features/alliance/RecommendLeaguePanel.h"

#include "game/core/TimerMgr.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/ui/ChooseLanguageUI.h"
#include "game/ui/SharedLooks.h"

COMPONENT(RecommendLeaguePanel)

void RecommendLeaguePanel::Created()
{
    constexpr int32_t notSoFastText = 26300005;
    for (LeagueItem* row : recommendList) Listen(*row);
    refreshButton->click.Add(this, [this] {
        if (TimerMgr::IsTimerOpen(refreshTimer)) return AnimMgr::PlayThirdLevelTip(notSoFastText);
        FindOthers();
    });
    langeageButton->click.Add(this, [this] {
        auto chosen = [this](LanguageTypeEnum language) {
            LeagueModel::SetRecommendLanguage(language);
            RefreshLanguage();
        };
        ChooseLanguageUI::Open(LanguageChoose::RecommandLeague, Alive(this, chosen));
    });
    LeagueModel::Event_RefreshRecommendList().Add(this, &RecommendLeaguePanel::RefreshRecommendListWithAnimation);
}

void RecommendLeaguePanel::Update()
{
    constexpr int32_t showOthersText = 26300008;
    refreshText->SetText(TimerMgr::IsTimerOpen(refreshTimer)
                             ? Format("{0}S", TimerMgr::GetRemainTimeToInt(refreshTimer))
                             : Format("{0}{1}", ComUtil::Expression_Refresh, L10NMgr::GetText(showOthersText)));
}

void RecommendLeaguePanel::ShowUI()
{
    flip.Kill();
    for (LeagueItem* row : recommendList) row->content->SetScale(1);  // a reload may have left them folded up
    ShowRows();
    RefreshLanguage();
}

void RecommendLeaguePanel::RefreshLanguage()
{
    languageFlag->sprite = SharedLooks::GetCountryIcon(LeagueModel::RecommendLanguage());
    languageText->SetText(L10NMgr::GetCountryName(LeagueModel::RecommendLanguage()));
}

void RecommendLeaguePanel::ShowRows()
{
    auto leagues = LeagueModel::GetRecommendList();
    for (size_t i = 0; i < recommendList.size(); i++)
        recommendList[i]->SetData(i < leagues.size() ? leagues[i] : nullptr);
}

void RecommendLeaguePanel::FindOthers()
{
    constexpr float pause = 3;  // seconds until the player may ask again
    refreshTimer = TimerMgr::OpenOneTimerWithSecond(pause, nullptr);
    LeagueModel::ClearRecommendList();
    if (!LeagueModel::HasRecommendations()) return LeagueModel::ClientRequest_RecommendList();
    RefreshRecommendListWithAnimation();
}

// The rows fold up one after another, and after a pause they unfold with the next alliances on them.
void RecommendLeaguePanel::RefreshRecommendListWithAnimation()
{
    constexpr float time = 0.15f;
    flip.Kill();
    if (!node->IsActiveInTree()) return ShowRows();
    Sequence turn;
    for (LeagueItem* row : recommendList) turn.Append(Tweens::To(row->content, Scale.y, 0, time));
    turn.Call(this, [this] { ShowRows(); }).Wait(0.2f);
    for (LeagueItem* row : recommendList) turn.Append(Tweens::To(row->content, Scale.y, 1, time));
    flip = turn;
}
