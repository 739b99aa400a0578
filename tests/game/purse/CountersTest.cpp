#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/map/MapMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/presentation/TipFly.h"
#include "game/purse/ActiveBars.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyBar.h"
#include "game/purse/PaidRequest.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

namespace {

struct Counters : testing::Test {
    TestGame game;
    Node* screen = nullptr;

    Counters()
    {
        PlayerData::SetGoldCeiling(1000);
        PlayerData::SetCurrentGold(1500);
        MapMgr::LoadGameDataFromLocalCache();
        screen = game.Show("MainUI");
    }
    // Adds a picture to the screen from which a currency's icons fly to their counter.
    const Image& Gift(const char* sprite)
    {
        auto* gift = screen->AddChild("gift")->Add<Image>();
        gift->node->MakeArea();
        gift->sprite = Sprites::Get(sprite);
        return *gift;
    }
    static size_t InTheAir() { return Scene::Root()->GetAllWithin<TipFly>(Node::Hidden::Skip).size(); }
};

TEST_F(Counters, ShowLossesAtOnceAndGainsWhenTheirIconArrives)
{
    auto* slider = ActiveBars::Find(DirectModificationDataID::Gold)->node->GetWithin<VeliskSlider>();
    EXPECT_EQ(game.Text("MainUI/goldBar/text"), "1500");
    EXPECT_EQ(slider->GetCurrentValue(), 1);

    PlayerData::SetCurrentGold(500);
    game.Step(0.5);
    EXPECT_EQ(game.Text("MainUI/goldBar/text"), "500");
    EXPECT_NEAR(slider->GetCurrentValue(), 0.5f, 0.001);

    PlayerData::SetCurrentGold(600);
    ActiveBars::Find(DirectModificationDataID::Gold)->PlayFlyInAnimationFromUIElement(Gift("icon_coin"), 100);
    game.Step(0.1);
    EXPECT_EQ(game.Text("MainUI/goldBar/text"), "500");
    game.Step(2);
    EXPECT_EQ(game.Text("MainUI/goldBar/text"), "600");

    PlayerData::SetGoldCeiling(1200);
    game.Step(0.5);
    EXPECT_NEAR(slider->GetCurrentValue(), 0.5f, 0.001);
}

TEST_F(Counters, ShowRefundsAtOnce)
{
    int32_t gold = PlayerData::CurrentGold();
    PlayerData::SetCurrentGold(gold - 500);
    game.Step(0.5);
    PaidRequest::GiveBack({DirectModificationDataID::Gold, 500});
    game.Step(0.5);
    EXPECT_EQ(game.Text("MainUI/goldBar/text"), engine::ToText(gold));
}

TEST_F(Counters, OnPanelsShowGainsAtOnce)
{
    game.Show("VIPUI");
    PlayerData::SetCurrentGem(220);
    game.Step(0.5);
    EXPECT_EQ(game.Text("VIPUI/gemBar/text"), "220");
}

TEST_F(Counters, CountAnyCurrencyThatATemplateNames)
{
    constexpr int32_t chips = DirectModificationDataID::Chip;
    Templates::Read(Format("panel stage class=Canvas\n  use CurrencyBar currency={0}\n", chips), "test");
    Node* stage = Templates::Make("stage", Scene::Root());
    ComUtil::ChangeDirectModificationData(chips, 7);
    game.Step(0.5);
    EXPECT_EQ(stage->GetWithin<CurrencyBar>()->text->Text(),
              engine::ToText(ComUtil::GetDirectModificationDataCount(chips)));
    EXPECT_EQ(stage->GetWithin<CurrencyBar>()->icon->Get<Image>()->sprite->name, ComUtil::GetSprite(chips)->name);
}

TEST_F(Counters, TheMoreGemsTheMoreIconsFly)
{
    const std::pair<int32_t, size_t> rows[] = {{0, 1}, {10, 1}, {20, 6}, {100, 39}, {1000, 86}};
    for (auto [gems, icons] : rows) {
        ActiveBars::Find(DirectModificationDataID::Gem)->PlayFlyInAnimationFromUIElement(Gift("icon_diamond"), gems);
        game.Step(0.1);
        EXPECT_EQ(InTheAir(), icons) << gems;
        game.Step(5);
        EXPECT_EQ(InTheAir(), 0u);
    }
}

TEST_F(Counters, ShowGainsOnTheOpenPanelAndBehindIt)
{
    UIMgr::ShowUI(UIDef::VIPUI);
    game.Step(1);
    PlayerData::SetCurrentGem(PlayerData::CurrentGem() + 120);
    CommonObjectMgr::GetObjectCtrl()->ShowUI({{.id = DirectModificationDataID::Gem, .count = 120}});
    game.Step(1);
    game.Tap("confirmButton");
    game.Step(3);
    EXPECT_EQ(game.Text("VIPUI/gemBar/text"), engine::ToText(PlayerData::CurrentGem()));
    EXPECT_EQ(game.Text("MainUI/gemBar/text"), engine::ToText(PlayerData::CurrentGem()))
        << "the counter of the main screen, behind the panel, is wrong";
}

TEST_F(Counters, AreThoseOfThePresentGameMode)
{
    EXPECT_TRUE(ActiveBars::Find(DirectModificationDataID::Gold));
    GlobalVariable::SetGameState(GameState::PlunderMode);
    EXPECT_FALSE(ActiveBars::Find(DirectModificationDataID::Gold));
}

}  // namespace
