#include "game/presentation/SeallockUnlockEffect.h"

#include "engine/scene/Drawing.h"
#include "game/presentation/AnimMgr.h"
#include "tests/TestGame.h"

TEST(SeallockUnlockEffect, FadesTheCoverBeforeItCallsBack)
{
    struct {
        const char* cover;
        double seconds;
    } cases[] = {{"sealLock", 2.9}, {"sealLockForPurchase", 2.65}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.cover);
        TestGame game;
        Node* lock = Templates::Make(one.cover, Scene::Root());
        const auto* cover = lock->Find("cover")->Get<engine::Drawing>();
        int opened = 0;
        AnimMgr::PlaySeallockObjectDisappearAnimation(lock, [&] { opened++; });
        game.Step(2.3);
        EXPECT_EQ(cover->GetColor().a, 1);
        game.Step(one.seconds - 2.4);
        EXPECT_LT(cover->GetColor().a, 0.5f);
        EXPECT_EQ(opened, 0);
        game.Step(0.2);
        EXPECT_EQ(opened, 1);

        // A cover that is hidden during the animation gets its colour back, and the land does not count as open.
        AnimMgr::PlaySeallockObjectDisappearAnimation(lock, [&] { opened++; });
        game.Step(2.5);
        lock->SetActive(false);
        game.Step(1);
        EXPECT_EQ(cover->GetColor().a, 1);
        EXPECT_EQ(opened, 1);
    }
}
