#include "engine/scene/Area.h"
#include "game/ui/AddDataTimeCS.h"
#include "game/ui/DynamicNumber.h"
#include "game/ui/EventTriggerListener.h"
#include "game/ui/PolygonImage.h"
#include "game/ui/SwitchButton.h"
#include "game/ui/UIUtil.h"
#include "tests/TestGame.h"

namespace {

TEST(SmallWidgets, OnlyAClickOnASwitchIsReported)
{
    TestGame game;
    Templates::Read("panel Switches\n  use SwitchButton 0 0 380 60 as=sound initOn=true", "test");
    auto* sound = game.Show("Switches")->GetWithin<SwitchButton>();
    std::string log;
    sound->Event_OnClick.Add([&](bool on) { log += on ? "on " : "off "; });
    game.Tap("sound/switchButton");
    EXPECT_FALSE(sound->IsOn());
    float offPlace = sound->handlerImage->node->area->Anchored().x;
    sound->SetIsOn(true);
    game.Step(0.1);
    // The handle of a switch that is on lies to the left.
    EXPECT_LT(sound->handlerImage->node->area->Anchored().x, offPlace);
    EXPECT_EQ(log, "off ");
}

TEST(SmallWidgets, ANumberCountsInWholeNumbersToItsExactValue)
{
    TestGame game;
    Templates::Read("panel Numbers\n  node n 0 0 200 40 class=DynamicNumber isDynamic=true\n    txt numberText",
                    "test");
    auto* number = game.Show("Numbers")->GetWithin<DynamicNumber>();
    number->SetValue(12.5f);
    game.Step(0.5);
    EXPECT_EQ(game.Text("Numbers/n"), "6");
    number->SetValue(0);  // counts down from the number shown
    game.Step(0.5);
    EXPECT_EQ(game.Text("Numbers/n"), "3");
    number->SetValue(12.5f);
    game.Step(1.1);
    EXPECT_EQ(game.Text("Numbers/n"), "12.5");
}

TEST(SmallWidgets, TextsShowTimesInThePlayersTimeZone)
{
    TestGame game;
    Time::SetLocal(0, 8 * 60);
    for (auto [text, shown] : {
             std::pair{"from [time#0] to [time#86400]", "from 1970-01-01 08:00 to 1970-01-02 08:00"},
             {"[time#4102444800]", "2100-01-01 08:00"},
             {"[time#] [time#soon] [time#5", "[time#] [time#soon] [time#5"},
         }) {
        EXPECT_EQ(AddDataTimeCS::JudgingAttributesString(text), shown);
    }
    Templates::Read("panel Notice\n  txt until 0 0 400 40 class=AddDataTimeCS text=[time#0]", "test");
    auto* label = game.Show("Notice")->GetWithin<Label>();
    EXPECT_EQ(label->Text(), "1970-01-01 08:00");
    label->SetText("until [time#3600]");
    game.Step(0.05);
    EXPECT_EQ(label->Text(), "until 1970-01-01 09:00");
}

TEST(SmallWidgets, AChartTakesTouchesOnlyWithinItsPolygon)
{
    TestGame game;
    Templates::Read("panel Chart\n  node c 0 0 200 300 class=PolygonImage,PolygonImageEdge m_Weights=1,1,1,1", "test");
    auto* chart = game.Show("Chart")->GetWithin<PolygonImage>();
    EXPECT_TRUE(chart->Covers({0, 99}));
    EXPECT_FALSE(chart->Covers({0, 101}));
    EXPECT_FALSE(chart->Covers({60, 60}));  // beyond the side between two corners
    EXPECT_TRUE(chart->Covers({-49, 49}));
    chart->edgeWeights->Weights()[0] = 0.5f;
    EXPECT_FALSE(chart->Covers({0, 60}));
    chart->edgeWeights->Weights().clear();
    EXPECT_FALSE(chart->Covers({0, 0}));
}

TEST(SmallWidgets, AListenerPassesClicksOnWhenAskedTo)
{
    TestGame game;
    Templates::Read("panel Layers\n  btn below 0 0 200 100\n  img cover 0 0 300 200", "test");
    Node* panel = game.Show("Layers");
    std::string log;
    panel->FindBelow("below")->Get<Button>()->click.Add([&] { log += "below "; });
    auto* cover = EventTriggerListener::Get(panel->FindBelow("cover"));
    cover->onClick.Add([&](Node* node) { log += node->Name() + " "; });
    Vec2 middle = game.driver->PlaceOf("Layers/cover");
    game.driver->Tap(middle);
    cover->openPass = true;
    game.driver->Tap(middle);
    EXPECT_EQ(log, "cover cover below ");
}

TEST(SmallWidgets, PicturesFitTheirBoxes)
{
    TestGame game;
    Node* node = Scene::Root()->AddChild("thing");
    auto* view = node->Add<SpriteView>();
    for (auto [pixels, scale] : {std::pair{64.0f, 1.0f}, {128.0f, 0.5f}, {32.0f, 1.0f}}) {
        Sprite sprite = *Sprites::Get("btn_round");
        sprite.region = {0, 0, pixels, pixels / 2};
        sprite.pixelsPerUnit = 64;
        view->SetSprite(std::make_shared<Sprite>(sprite));
        UIUtil::ScaleSprite(view, 75, 75, 750, 5);
        EXPECT_FLOAT_EQ(node->Scale().x, scale) << pixels;
    }

    node->MakeArea();
    auto* image = node->Add<Image>();
    UIUtil::SetSpritePreserveAspectAndSize(image, view->GetSprite(), {32, 100});
    EXPECT_EQ(node->area->Size(), (Vec2{32, 100}));
    UIUtil::SetSpritePreserveAspectAndSize(image, view->GetSprite(), {33, 17});
    EXPECT_EQ(node->area->Size(), (Vec2{32, 16}));

    auto* label = node->Add<Label>();
    for (auto [amount, text] : {std::pair{1000, "1000"}, {1001, "1.0K"}, {2500, "2.5K"}}) {
        UIUtil::ToText(label, amount);
        EXPECT_EQ(label->Text(), text);
    }
}

}  // namespace
