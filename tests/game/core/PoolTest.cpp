#include "engine/scene/Fields.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "game/core/ComponentPool.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

using engine::Node, engine::Ref;

namespace {

struct PooledTip : engine::Component {
    void OnTake() override { taken++; }
    int taken = 0;
};
COMPONENT(PooledTip)

class PoolTest : public testing::Test {
protected:
    PoolTest() { engine::Templates::Read("node PooledTip class=PooledTip\n  node icon\n", "PoolTest"); }
    TestGame game;
};

}  // namespace

TEST_F(PoolTest, HandsOutTheNodeThatWasReturnedFirst)
{
    ComponentPool<PooledTip> pool("PooledTip", engine::Scene::Root());
    int created = 0;
    pool.Event_CreateInstance().Add([&](Node*) { created++; });
    pool.CreateAndAddInstance();
    EXPECT_EQ(pool.GetPoolData().size(), 1);
    PooledTip* first = pool.GetInstance();
    PooledTip* second = pool.GetInstance();
    EXPECT_EQ(pool.GetOutPoolList(), (std::vector{first, second}));
    EXPECT_EQ(first->node->Parent()->Name(), "PooledTip");

    first->node->SetScale(3);
    Ref<PooledTip> lastLife = first;
    pool.RecycleInstance(first);
    pool.RecycleInstance(second);
    EXPECT_FALSE(first->node->IsActive());
    EXPECT_FALSE(lastLife);

    EXPECT_EQ(pool.GetInstance(), first);
    EXPECT_EQ(first->node->Scale().x, 1);
    EXPECT_EQ(first->taken, 3);
    EXPECT_EQ(created, 2);
}

TEST_F(PoolTest, ReportsANodeThatIsReturnedTwice)
{
    SceneObjectPool pool("PooledTip");
    Node* node = pool.GetInstance();
    pool.RecycleInstance(node);
    pool.RecycleInstance(node);
    EXPECT_TRUE(TestLog::Contains("非常非常非常致命的错误 ： 池子里的东西进行了二次回收PooledTip"));
    EXPECT_NE(pool.GetInstance(), pool.GetInstance());
}

TEST_F(PoolTest, WorksOnAfterItsNodesWereDestroyed)
{
    SceneObjectPool pool("PooledTip");
    Ref<Node> resting = pool.GetInstance();
    Ref<Node> used = pool.GetInstance();
    pool.RecycleInstance(resting.Get());
    pool.Clear();
    EXPECT_TRUE(used);
    engine::Scene::Root()->DestroyChildren();
    EXPECT_TRUE(pool.GetOutPoolList().empty());
    EXPECT_TRUE(pool.GetInstance()->IsActiveInTree());
}
