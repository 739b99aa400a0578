#include "engine/ui/VeliskWrapContent.h"

#include "engine/scene/Area.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

using namespace engine;

namespace {

class ListViewTest : public testing::Test {
protected:
    ListView& Make(std::string keys)
    {
        UIMgr::DestoryUI("ListPanel");  // removes the panel of the last call
        Templates::Read("panel ListPanel\n  list rows 0 0 200 300 " + keys +
                            "\n    node row 0 0 100 50 class=VeliskWrapContentItem\n",
                        "test");
        auto* list = game.Show("ListPanel")->GetWithin<ListView>();
        list->Event_OnRefreshWrapContentItem.Add([this](Node*, int32_t index) { filled.push_back(index); });
        return *list;
    }
    std::vector<int32_t> Shown(ListView& list)
    {
        std::vector<int32_t> shown;
        for (VeliskWrapContentItem* item : list.ItemList()) shown.push_back(item->Index());
        return shown;
    }

    TestGame game;
    std::vector<int32_t> filled;
};

TEST_F(ListViewTest, KeepsAsManyRowsAsFitIntoView)
{
    ListView& list = Make("dir=down gap=0,10 paddingTop=5 paddingBottom=5 forceRefresh=false");
    list.RefreshWrapContent(100, true);
    EXPECT_EQ(list.Content()->area->Size().y, 6000);
    EXPECT_EQ(Shown(list), (std::vector<int32_t>{0, 1, 2, 3, 4}));

    filled.clear();
    list.Content()->area->SetAnchored({0, 60});
    game.Step(0.1);
    EXPECT_EQ(filled, std::vector<int32_t>{5});

    EXPECT_EQ(list.MoveToTargetPosition(50).y, 3005);
    EXPECT_EQ(Shown(list), (std::vector<int32_t>{50, 51, 52, 53, 54, 55}));
    EXPECT_EQ(list.MoveTargetToCenter(50).y, 2880);
    EXPECT_EQ(list.MoveToTargetPosition(99).y, 5700);
    EXPECT_EQ(list.MoveToTargetPosition(100).y, 5700) << "the list scrolled beyond its last row";

    filled.clear();
    list.RefreshWrapContent(0, true);
    EXPECT_EQ(list.Content()->area->Size().y, 0);
    EXPECT_TRUE(filled.empty());
}

TEST_F(ListViewTest, FillsAGridLineByLine)
{
    ListView& list = Make("dir=down grid=2 gap=0,10 paddingTop=5 paddingBottom=5");
    list.RefreshWrapContent(5, true);
    EXPECT_EQ(list.Content()->area->Size().y, 180);
    EXPECT_EQ(list.GetItem(3)->Position() - list.GetItem(0)->Position(), Vec2(100, -60));
}

TEST_F(ListViewTest, WorksAlikeInAllFourDirections)
{
    struct {
        const char* dir;
        Vec2 step, target;
    } cases[] = {{"right", {110, 0}, {-1100, 0}},
                 {"left", {-110, 0}, {1100, 0}},
                 {"up", {0, 60}, {0, -600}},
                 {"down", {0, -60}, {0, 600}}};
    for (auto& c : cases) {
        ListView& list = Make(std::string("gap=10,10 dir=") + c.dir);
        list.RefreshWrapContent(100, true);
        EXPECT_EQ(list.GetItem(1)->Position() - list.GetItem(0)->Position(), c.step) << c.dir;
        EXPECT_EQ(list.MoveToTargetPosition(10), c.target) << c.dir;
        EXPECT_EQ(Shown(list)[0], 10) << c.dir;
    }
}

TEST_F(ListViewTest, ARowThatGrowsMovesThoseBehindIt)
{
    ListView& list = Make("dir=down");
    list.RefreshWrapContent(10, true);
    list.GetItem(1)->SetOwnSize({100, 80});
    game.Step(0.1);
    EXPECT_EQ(list.Content()->area->Size().y, 530);
    EXPECT_EQ(list.GetItem(3)->Position().y, -(50 + 80 + 50 + 25));
}

TEST_F(ListViewTest, DoesNotGlideOnAfterTheFingerHasRested)
{
    ListView& list = Make("dir=down jugeDrag=true");
    list.RefreshWrapContent(100, true);
    Vec2 place = game.driver->PlaceOf("ListPanel/rows");
    game.driver->Hold(place, place + Vec2{0, 100}, 0.1);
    EXPECT_FALSE(list.IsScrollStop());
    game.Step(0.5);
    float before = list.ContentOffset().y;
    game.driver->Release();
    game.Step(0.5);
    EXPECT_NEAR(list.ContentOffset().y, before, 1);
    EXPECT_TRUE(list.IsScrollStop());

    game.driver->Drag(place, place + Vec2{0, 100}, 0.1);
    game.Step(0.1);
    game.driver->Tap(place);  // the finger goes down and up within one frame
    before = list.ContentOffset().y;
    game.Step(0.5);
    EXPECT_EQ(list.ContentOffset().y, before);
}

TEST_F(ListViewTest, ATouchThatStopsItClicksNothing)
{
    ListView& list = Make("dir=down");
    int clicks = 0;
    list.Event_OnCreateWrapContentItem.Add([&](Node* row) { row->Add<Button>()->click.Add([&] { clicks++; }); });
    list.RefreshWrapContent(100, true);
    Vec2 place = game.driver->PlaceOf("ListPanel/rows");
    game.driver->Drag(place, place + Vec2{0, 100}, 0.1);
    game.Step(0.1);
    game.driver->Tap(place);
    EXPECT_EQ(clicks, 0);
    game.driver->Tap(place);
    EXPECT_EQ(clicks, 1);
}

TEST_F(ListViewTest, StaysWhereThePlayerLeftIt)
{
    ListView& list = Make("dir=down gap=0,10");
    list.RefreshWrapContent(100, true);
    list.MoveToTargetPosition(50);
    game.Step(0.1);
    UIMgr::HideUI("ListPanel");
    game.Show("ListPanel");
    EXPECT_EQ(Shown(list)[0], 50);

    list.MoveToTargetPositionAnimated(70);
    UIMgr::HideUI("ListPanel");
    list.MoveToTargetPosition(30);  // some panels fill and scroll their list before they are shown
    game.Show("ListPanel");
    EXPECT_EQ(Shown(list)[0], 30);

    list.MoveToTargetPositionAnimated(70);
    game.driver->Wheel(game.driver->PlaceOf("ListPanel/rows"), -1);
    game.Step(1);
    EXPECT_EQ(Shown(list)[0], 31) << "the list went on moving by itself";
}

TEST_F(ListViewTest, AGalleryShowsTheRowInTheMiddleLargest)
{
    ListView& list = Make("dir=right useGalleryMode=true galleryItemScaleCurve=0:1;1:0.4");
    list.RefreshWrapContent(20, true);
    for (int32_t index : {3, 8, 15}) {
        list.MoveTargetToCenter(index);
        list.ForceRefreshItemForGallery();
        EXPECT_NEAR(list.GetItem(index)->relativePosToCenter, 0, 0.01) << index;
        EXPECT_NEAR(list.GetItem(index)->Size().x, 100, 0.1) << index;
        EXPECT_NEAR(list.GetItem(index - 1)->Size().x, 50, 1) << index;
        EXPECT_NEAR(list.GetItem(index + 1)->Size().x, 50, 1) << index;
        EXPECT_EQ(list.GetItem(index)->node->Get<Group>()->alpha, 1) << index;
    }
}

}  // namespace
