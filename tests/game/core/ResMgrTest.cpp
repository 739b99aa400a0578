#include "game/core/ResMgr.h"

#include "engine/assets/Files.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

using engine::Archive;
using engine::Files;
using engine::TextAsset;

namespace {

std::string Folder(const std::string& file) { return Files::Persistent("AssetBundle/" + file); }

// Writes the files that an update leaves in the player's folder.
void Update(const std::string& list)
{
    Archive::Create(
        Folder("news.zip"),
        {{"ShopDataTable.json", "new"}, {"Maps/Level/3.json", "three"}, {"Notes.txt", "notes"}, {"Notes.json", "[]"}});
    Archive::Create(Folder("common.zip"), {{"Common.txt", "common"}});
    Files::Write(Folder("manifest.json"), R"({"news": ["common"], "common": ["news"]})");
    Files::Write(Folder("assetBundleIni.txt"), list);
}

const std::string List =
    "ShopDataTable|ShopDataTable.json|news\r\n"
    "Maps|Maps|news\r\n"
    "short|line\r\n"
    "Notes|Notes.json|news\r\n"
    "Common|Common.txt|common\r\n"
    "Lost|Lost.txt|lost\r\n"
    "VIPDataTable|VIPDataTable.json|news\r\n"
    "\r\n"
    "Late|Notes.txt|news\r\n";

std::string TextOf(const std::shared_ptr<TextAsset>& asset) { return asset ? asset->text : "none"; }

}  // namespace

TEST(ResMgr, AssetsOfAnUpdateReplaceThoseOfTheProgram)
{
    TestGame game;
    std::string before = ResMgr::Load<TextAsset>("ShopDataTable")->text;
    Update(List);
    EXPECT_EQ(ResMgr::Load<TextAsset>("ShopDataTable")->text, before);
    ResMgr::ReInit();

    const std::pair<const char*, const char*> cases[] = {
        {"ShopDataTable", "new"}, {"Maps/Level/3", "three"}, {"Notes", "[]"}, {"Late", "none"}, {"Lost", "none"},
    };
    for (auto& [name, text] : cases) EXPECT_EQ(TextOf(ResMgr::Load<TextAsset>(name)), text) << name;
    EXPECT_TRUE(TestLog::Contains("A line in a list of assets lacks fields: short|line"));
    EXPECT_TRUE(TestLog::Contains("你要加载的资源不存在 资源名称：Late"));
    EXPECT_TRUE(TestLog::Contains("加载AssetBundle:lost出错"));

    EXPECT_EQ(ResMgr::LoadResourcesOnly<TextAsset>("ShopDataTable")->text, before);
    EXPECT_EQ(TextOf(ResMgr::LoadAssetBundleOnly<TextAsset>("VIPDataTable")), "none");
    EXPECT_NE(TextOf(ResMgr::Load<TextAsset>("VIPDataTable")), "none");
    EXPECT_TRUE(ResMgr::IsReplacement("VIPDataTable"));
    EXPECT_FALSE(ResMgr::IsReplacement("ShopDataTable"));

    Archive::Create(Folder("news.zip"), {{"ShopDataTable.json", "newest"}});
    ResMgr::ReInit();
    EXPECT_EQ(ResMgr::Load<TextAsset>("ShopDataTable")->text, "newest");
}

TEST(ResMgr, ArchivesOfAnotherProgramAreNotUsed)
{
    TestGame game;
    Update(List);
    Files::Write(Folder("versionInfo.txt"), "older\r\n");
    ResMgr::ReInit();
    EXPECT_NE(TextOf(ResMgr::Load<TextAsset>("ShopDataTable")), "new");
}

TEST(ResMgr, WithADamagedManifestTheProgramsOwnAssetsAreUsed)
{
    TestGame game;
    Update(List);
    Files::Write(Folder("manifest.json"), "{");
    int failures = 0;
    ResMgr::Event_LocalResInitFailed().Add([&](const std::string&) { failures++; });
    ResMgr::ReInit();
    EXPECT_NE(TextOf(ResMgr::Load<TextAsset>("ShopDataTable")), "new");
    EXPECT_NE(TextOf(ResMgr::Load<TextAsset>("VIPDataTable")), "none");
    EXPECT_EQ(failures, 1);
}

TEST(ResMgr, UnloadingAPanelClosesTheArchivesThatWereOpenedForIt)
{
    TestGame game;
    Update(List);
    ResMgr::ReInit();
    // This opens both archives, because each needs the other.
    engine::Ref<TextAsset> common = ResMgr::Load<TextAsset>("Common").get();
    ResMgr::StartRecordUIAsset("ShopUI");
    auto shop = ResMgr::Load<TextAsset>("ShopDataTable");
    ResMgr::StopRecordUIAsset();
    ResMgr::UnloadUIAsset("ShopUI");
    EXPECT_TRUE(common);

    ResMgr::UnloadAssetBundle("news");
    ResMgr::StartRecordUIAsset("ShopUI");
    engine::Ref<TextAsset> again = ResMgr::Load<TextAsset>("ShopDataTable").get();
    ResMgr::StopRecordUIAsset();
    EXPECT_NE(again.Get(), shop.get());
    ResMgr::UnloadUIAsset("ShopUI");
    EXPECT_FALSE(again);
    EXPECT_TRUE(common);
}

TEST(ResMgr, AClosedPanelUnloadsItsArchivesOnlyWhenAskedTo)
{
    TestGame game;
    Update(List);
    ResMgr::ReInit();
    for (bool isAsked : {false, true}) {
        UIMgr::SetUnloadAssetWhenUIClose(isAsked);
        ResMgr::StartRecordUIAsset("InformUI");
        engine::Ref<TextAsset> shop = ResMgr::Load<TextAsset>("ShopDataTable").get();
        ResMgr::StopRecordUIAsset();
        UIMgr::ShowUI(UIDef::InformUI);
        UIMgr::HideUI(UIDef::InformUI);
        EXPECT_EQ(bool(shop), !isAsked);
    }
}

TEST(ResMgr, UnloadsAnAssetByItsNameAndLeavesItsArchiveOpen)
{
    TestGame game;
    Update(List);
    ResMgr::ReInit();
    EXPECT_EQ(ResMgr::GetCachedAsset("Notes"), nullptr);
    auto notes = ResMgr::Load<TextAsset>("Notes");
    EXPECT_EQ(ResMgr::GetCachedAsset("Notes"), notes.get());
    ResMgr::UnloadAsset("Notes");
    EXPECT_EQ(ResMgr::GetCachedAsset("Notes"), nullptr);
    EXPECT_NE(ResMgr::GetCachedAssetBundle("news"), nullptr);
}

TEST(ResMgr, LoadsInTheBackground)
{
    TestGame game;
    Update(List);
    ResMgr::ReInit();
    std::vector<std::shared_ptr<TextAsset>> loaded;
    auto keep = [&](std::shared_ptr<TextAsset> asset) { loaded.push_back(std::move(asset)); };
    ResMgr::LoadAsync<TextAsset>("ShopDataTable", keep);
    ResMgr::LoadAsync<TextAsset>("ShopDataTable", keep);
    ResMgr::LoadAsync<TextAsset>("Lost", keep);
    EXPECT_TRUE(loaded.empty());
    for (int frame = 0; frame < 100000 && loaded.size() < 3; frame++) game.Step(1 / 30.0);
    ASSERT_EQ(loaded.size(), 3);
    std::sort(loaded.begin(), loaded.end());
    EXPECT_EQ(loaded[0], nullptr);
    EXPECT_EQ(TextOf(loaded[1]), "new");
    EXPECT_EQ(loaded[1], loaded[2]);

    ResMgr::LoadAsync<TextAsset>("Notes", keep);
    EXPECT_EQ(TextOf(loaded.back()), "[]");
}
