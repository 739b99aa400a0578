#include "game/devtools/LogUtil.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/assets/Archive.h"
#include "engine/assets/Files.h"
#include "engine/assets/Settings.h"
#include "engine/core/Text.h"
#include "engine/net/Http.h"
#include "game/core/GameConfig.h"
#include "tests/TestGame.h"

using engine::Files;

namespace {

struct LogFile : testing::Test, TestGame {
    const std::string working = Files::Persistent("Log/gamelog.txt");

    void RunOnce(const std::string& line)
    {
        LogUtil::Init();
        LogUtil::LogToFile(line);
    }
};

TEST_F(LogFile, OneRunIsKeptBesideThePresentOne)
{
    RunOnce("first");
    EXPECT_EQ(Files::Read(working), "first\n\r\n");
    RunOnce("second");
    RunOnce("third");
    EXPECT_EQ(Files::Read(working), "third\n\r\n");
    EXPECT_EQ(Files::Read(LogUtil::BackupLogFile()), "second\n\r\n");
}

TEST_F(LogFile, DoesNotTellTheNameOfTheHomeFolder)
{
    const char* set = std::getenv("HOME");
    const std::string before = set ? set : "";
    for (auto [home, line] : {std::pair("/home/anna", "Cannot open ~/7.db from https://isle/"),
                              {"/home/anna/", "Cannot open ~/7.db from https://isle/"},
                              {"/", "Cannot open /home/anna/7.db from https://isle/"}}) {
        setenv("HOME", home, 1);
        RunOnce("Cannot open /home/anna/7.db from https://isle/");
        EXPECT_EQ(Files::Read(working), std::string(line) + "\n\r\n") << home;
    }
    setenv("HOME", before.c_str(), 1);
}

TEST_F(LogFile, TestersCanRetryAFailedUpload)
{
    GameConfig::Get().LogServer = "https://logs/";
    RunOnce("what happened");
    LogUtil::Init();
    engine::HttpAnswer answer{.error = "no way"};
    engine::Http::UseScript([&](const engine::HttpRequest&) { return answer; });
    Show("UploadLogUI");
    EXPECT_EQ(Text("UploadLogUI/progressText"), "Upload Error:no way, please retry");
    Picture("UploadLogUI");
    answer = {.status = 200};
    Tap("UploadLogUI/retryButton");
    Step(0.1);
    EXPECT_FALSE(Visible("UploadLogUI/progressText"));
}

TEST_F(LogFile, NoLineOfManyThreadsIsLost)
{
    RunOnce("0");
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; i++) {
        threads.emplace_back([] {
            for (int line = 0; line < 100; line++) LogUtil::LogToFile("line");
        });
    }
    for (std::thread& thread : threads) thread.join();
    EXPECT_EQ(engine::text::Split(Files::Read(working).value_or(""), 'l').size(), 401u);
}

TEST_F(LogFile, TheLogStaysUntilItHasArrived)
{
    engine::Settings::Set("CachedUID", 7);
    GameConfig::Get().LogServer = "https://logs/";
    RunOnce("what happened");
    LogUtil::Init();
    std::vector<engine::HttpRequest> sent;
    int32_t status = 500;
    engine::Http::UseScript([&](const engine::HttpRequest& request) {
        sent.push_back(request);
        return engine::HttpAnswer{.status = status};
    });
    LogUtil::UploadBackupLog();
    Step(0.1);
    EXPECT_TRUE(Files::Exists(LogUtil::BackupLogFile()));
    status = 200;
    LogUtil::UploadBackupLog();
    Step(0.1);
    EXPECT_FALSE(Files::Exists(LogUtil::BackupLogFile()));
    LogUtil::UploadBackupLog();
    ASSERT_EQ(sent.size(), 2u) << "the log was sent again after it had arrived";

    EXPECT_EQ(sent[1].address, "https://logs/upload_log/upload?platform=Log");
    const engine::HttpRequest::Part& part = sent[1].parts.at(0);
    EXPECT_TRUE(part.fileName.starts_with("7_")) << part.fileName;
    std::string arrived = Files::Persistent("arrived.zip");
    Files::Write(arrived, part.bytes);
    auto archive = engine::Archive::Open(arrived);
    ASSERT_TRUE(archive);
    EXPECT_EQ(archive->Read(archive->Names().at(0)), "what happened\n\r\n");
}

}  // namespace
