#include "engine/assets/Archive.h"

#include <gtest/gtest.h>

#include "engine/assets/Files.h"
#include "engine/assets/Resources.h"
#include "engine/core/Game.h"

using engine::Archive;
using engine::Files;
using engine::Ref;
using engine::Resources;
using engine::ScratchFolder;
using engine::TextAsset;

TEST(Archive, AnEntryThatLeadsOutOfTheFolderIsRefused)
{
    ScratchFolder folder;
    ASSERT_TRUE(Archive::Create(folder.Path("bad.zip"), {{"good.txt", "1"}, {"../x", "2"}}));
    EXPECT_FALSE(Archive::Extract(folder.Path("bad.zip"), folder.Path("out")));
    EXPECT_EQ(Files::List(folder.Path(), "*", true), std::vector<std::string>{"bad.zip"});
}

TEST(Archive, ExtractingReplacesExistingFiles)
{
    ScratchFolder folder;
    ASSERT_TRUE(Archive::Create(folder.Path("a.zip"), {{"maps/1.json", "new"}, {"empty", ""}}));
    Files::Write(folder.Path("out/maps/1.json"), "old one");
    EXPECT_TRUE(Archive::Extract(folder.Path("a.zip"), folder.Path("out")));
    EXPECT_EQ(Files::Read(folder.Path("out/maps/1.json")), "new");
    EXPECT_EQ(Files::Read(folder.Path("out/empty")), "");
}

TEST(Archive, AssetsAreFoundWithOrWithoutExtensionAndLoadedOnce)
{
    ScratchFolder folder;
    Archive::Create(folder.Path("a.zip"), {{"maps/level.1/3.json", "three"}, {"maps/level.1", "whole"}});
    auto opening = Archive::OpenInBackground(folder.Path("a.zip"));
    auto archive = opening.Take();
    ASSERT_TRUE(archive);
    auto three = archive->Load<TextAsset>("maps/level.1/3");
    ASSERT_TRUE(three);
    EXPECT_EQ(three->text, "three");
    EXPECT_EQ(archive->Load<TextAsset>("maps/level.1/3.json"), three);
    EXPECT_EQ(archive->Load<TextAsset>("maps/level.1")->text, "whole");
    EXPECT_EQ(archive->Load<TextAsset>("maps/level"), archive->Load<TextAsset>("maps/level.1"));
    EXPECT_FALSE(archive->Load<TextAsset>("maps"));
    EXPECT_FALSE(Archive::Open(folder.Path("missing.zip")));
}

TEST(Archive, DroppingAnAssetEmptiesReferencesButNotSharedPointers)
{
    ScratchFolder folder;
    Archive::Create(folder.Path("a.zip"), {{"a", "A"}, {"b", "B"}, {"c", "C"}, {"d", "D"}});
    auto archive = Archive::Open(folder.Path("a.zip"));
    auto shown = archive->Load<TextAsset>("a");
    Ref<TextAsset> a = shown.get(), b = archive->Load<TextAsset>("b").get(), c = archive->Load<TextAsset>("c").get();

    archive->Drop(b.Get());
    EXPECT_FALSE(b);
    EXPECT_TRUE(c);
    archive->DropUnused();
    EXPECT_FALSE(c);
    EXPECT_TRUE(a);

    auto kept = archive->Load<TextAsset>("d");
    archive->CloseKeepingLoaded();
    EXPECT_TRUE(a);
    EXPECT_FALSE(archive->Load<TextAsset>("a"));

    auto again = Archive::Open(folder.Path("a.zip"));
    Ref<TextAsset> d = again->Load<TextAsset>("d").get();
    again->Close();
    EXPECT_FALSE(d);
    EXPECT_EQ(shown->text, "A");
}

TEST(ArchiveManifest, NeedsAreListedInLoadingOrderEvenInCycles)
{
    engine::ArchiveManifest manifest(R"({"ui":["common","fonts"],"common":["base"],"base":["ui","common"]})");
    EXPECT_EQ(manifest.Needs("ui"), (std::vector<std::string>{"base", "common", "fonts"}));
    EXPECT_EQ(manifest.Needs("unknown"), std::vector<std::string>());
}

TEST(Resources, AnArchiveReadsAsAFolderAndLooseFilesGoFirst)
{
    ScratchFolder folder;
    Archive::Create(folder.Path("tables.zip"),
                    {{"Shop.json", "packed"}, {"Vip.json", "vip"}, {"fest/Egg.json", "egg"}});
    Files::Write(folder.Path("tables/Shop.json"), "loose");
    Files::Write(folder.Path("config.json"), "config");
    engine::Game game;
    Files::SetFolders({.packaged = folder.Path()});

    EXPECT_EQ(Resources::Load<TextAsset>("tables/Shop")->text, "loose");
    EXPECT_EQ(Resources::Load<TextAsset>("tables/fest/Egg")->text, "egg");
    EXPECT_EQ(Resources::Load<TextAsset>("config")->text, "config");
    EXPECT_FALSE(Resources::Load<TextAsset>("tables/Sho"));
    std::string all;
    for (const auto& asset : Resources::LoadFolder<TextAsset>("tables")) all += asset->name + "=" + asset->text + " ";
    EXPECT_EQ(all, "tables/Shop=loose tables/Vip=vip tables/fest/Egg=egg ");
}
