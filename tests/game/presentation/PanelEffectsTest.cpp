#include "engine/motion/Animator.h"
#include "engine/ui/RichTextCurve.h"
#include "game/presentation/AnimEventTrigger.h"
#include "game/presentation/TypewriterEffect.h"
#include "game/presentation/VFXMgr.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

namespace {

struct PanelEffects : testing::Test {
    TestGame game;
    Node* Make(std::string lines)
    {
        Templates::Read("panel stage class=Canvas\n" + lines, "test");
        return Templates::Make("stage", Scene::Root())->Children()[0];
    }
    static std::vector<Node*> Flying(const Node& emitter)
    {
        std::vector<Node*> all;
        for (Node* child : emitter.Children()) {
            if (child->IsActive()) all.push_back(child);
        }
        return all;
    }
};

TEST_F(PanelEffects, StarsFlyOutwardsAndReturnToTheirPool)
{
    Node* emitter = Make(
        "  panel emitter 0 0 10 10 class=ParticleSystem_2D AutoPlay=true StartDelay=0.5 Radius=100 StartSpeed=200\n"
        "    img particleTemplate 0 0 30 30 off sprite=star\n");
    game.Step(0.4);
    EXPECT_EQ(Flying(*emitter).size(), 0u);
    game.Step(0.2);
    ASSERT_GE(Flying(*emitter).size(), 2u);
    const Node* first = Flying(*emitter)[0];
    Vec2 before = Anchored.get(*first);
    EXPECT_GE(before.Length(), 25);
    game.Step(0.1);
    Vec2 after = Anchored.get(*first);
    EXPECT_GT(after.Length(), before.Length());
    EXPECT_NEAR((after.Unit() - before.Unit()).Length(), 0, 0.001) << "the star did not fly straight outwards";
    game.Step(1);
    EXPECT_EQ(Flying(*emitter).size(), 0u) << "stars still fly after the end of the cycle";
    size_t made = emitter->Children().size();

    emitter->SetActive(false);
    emitter->SetActive(true);
    game.Step(0.8);
    EXPECT_GT(Flying(*emitter).size(), 2u);
    emitter->SetActive(false);
    EXPECT_EQ(Flying(*emitter).size(), 0u);
    EXPECT_EQ(emitter->Children().size(), made);
}

TEST_F(PanelEffects, WithARateOfZeroNothingFlies)
{
    Node* emitter = Make(
        "  panel emitter class=ParticleSystem_2D AutoPlay=true RateOverTime=0\n"
        "    img particleTemplate off\n");
    game.Step(0.5);
    EXPECT_EQ(Flying(*emitter).size(), 0u);
}

TEST_F(PanelEffects, ABannersLettersFollowTheCurve)
{
    Node* title =
        Make("  txt title 0 0 800 60 text=OOOOOOOOO class=RichTextCurve VertexCurve=0:0;0.5:1;1:0 CurveScale=20\n");
    auto* label = title->Get<Label>();
    auto heights = [&] {
        std::vector<float> all;
        for (const Label::Letter& letter : label->Letters()) {
            all.push_back((letter.corners[0].place.y + letter.corners[3].place.y) / 2);
        }
        return all;
    };
    std::vector<float> straight = heights();
    for (int time = 0; time < 2; time++) {
        title->Get<engine::RichTextCurve>()->RefreshWrapText();
        game.Step(0.1);
        std::vector<float> bent = heights();
        EXPECT_NEAR(bent[4] - straight[4], 20, 0.1);
        EXPECT_LT(bent[0] - straight[0], 2);
        const engine::Vertex* third = label->Letters()[2].corners;
        EXPECT_GT(third[3].place.y, third[0].place.y) << "the letter does not turn with the curve";
    }
}

TEST_F(PanelEffects, AnimatorsRaiseTheirMarkedEvents)
{
    Node* door =
        Make("  panel door class=Animator,AnimEventTrigger states=idle:0,open:1!CustomEvent=ChangeLeftLayer@0.4\n");
    std::vector<std::string> told;
    door->Get<AnimEventTrigger>()->OnCustomEventTrigger.Add([&](const std::string& name) { told.push_back(name); });
    door->Get<engine::Animator>()->SetTrigger("open");
    game.Step(0.3);
    EXPECT_EQ(told.size(), 0u);
    game.Step(2);
    EXPECT_EQ(told, std::vector<std::string>{"ChangeLeftLayer"});
}

TEST_F(PanelEffects, TheWelcomeIsWrittenLetterByLetter)
{
    auto* words = Make("  txt words 0 0 400 40 class=TypewriterEffect\n")->Get<Label>();
    game.Step(0.2);
    EXPECT_EQ(words->Text(), "");
    game.Step(0.2);
    EXPECT_EQ(words->Letters().size(), 5u) << "letters that are not seen yet have no place";
    game.Step(0.2);
    EXPECT_EQ(words->Text(), "欢迎欢迎！");

    std::vector<int32_t> cards{0, 1, 2, 3, 4, 5, 6};
    TypewriterEffect::washCardFun(cards);
    for (size_t i = 0; i < cards.size(); i++) EXPECT_NE(cards[i], int32_t(i));
}

}  // namespace
