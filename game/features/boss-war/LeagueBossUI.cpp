#include "game/analytics/AnalyticsModel.h"
#include "game/features/boss-war/LeagueBossReadyModel.h"
#include "game/features/boss-war/LeagueWarModel.h"
#include "game/features/boss-war/LeagueWarSettlement.h"
#include "game/features/squads/LeagueBossInProgressItem.h"
#include "game/presentation/AnimMgr.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIBase.h"

using Model = LeagueWarModel;

// The panel over a fight with a boss: the boss's life, the player's dragons, the time, and the buttons for the speed
// and for leaving. The fight begins when the panel is shown. At its end the panel shows the result.
class LeagueBossUI : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

private:
    void OnAddSpeedButtonClick();

    Button* FIELD(exitButton);
    VeliskSlider* FIELD(lifeBar);
    Label *FIELD(lifeText), *FIELD(timeText);
    Button* FIELD(addSpeedButton);
    Label* FIELD(addSpeedText);
    std::vector<LeagueBossInProgressItem*> FIELD(allPlunderList);
    LeagueWarSettlement* FIELD(leagueWarSettlement);
};
COMPONENT(LeagueBossUI)

void LeagueBossUI::OnCreate()
{
    addSpeedButton->click.Add(this, &LeagueBossUI::OnAddSpeedButtonClick);
    exitButton->click.Add(this, [this] {
        if (Model::State() == LeagueWarProgressState::Null) return;
        Model::AbnormalDisconnectionInit();  // ends the fight and reports its damage
        leagueWarSettlement->Init(Model::BossId());
    });
    Model::Event_LeagueWarOver().Add(this, [this](int32_t boss, BattleType type) {
        if (type == BattleType::LegueBoss) leagueWarSettlement->Init(boss);
    });
}

void LeagueBossUI::OnShow()
{
    UIBase::OnShow();
    leagueWarSettlement->node->SetActive(false);
    addSpeedText->SetText(Format("x{0}", Model::AddSpeedIndex()));
    SharedLooks::ChangeALLTextMaterial(addSpeedButton->node, !Model::HasUnlockedSpeed());
    const LineUp& dragons = LeagueBossReadyModel::BattleLineUpList();
    Model::StartLeagueBossWar(dragons);
    Update();  // otherwise the first frame shows the time and life that were left in the last fight
    for (size_t i = 0; i < allPlunderList.size(); i++) allPlunderList[i]->SetData(dragons[i]);
}

void LeagueBossUI::Update()
{
    if (Model::State() == LeagueWarProgressState::Null) return;
    lifeBar->SetValueWithOutAnimation(Model::BOSSProgress());
    lifeText->SetText(Model::BOSSProgressString());
    timeText->SetText(std::to_string(int32_t(Model::ProgressTimer())));
}

void LeagueBossUI::OnAddSpeedButtonClick()
{
    constexpr int32_t whenFasterText = 25500063;
    if (!Model::AddSpeed()) return AnimMgr::PlayThirdLevelTip(whenFasterText);
    addSpeedText->SetText(Format("x{0}", Model::AddSpeedIndex()));
    AnalyticsModel::UserDefineEvent(SelfEvent::League_Boss_Use_Speed_X2);
}
