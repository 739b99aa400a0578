#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>

#include <filesystem>

#include "engine/assets/Files.h"
#include "engine/core/Text.h"

namespace {

// Another program that runs beside the test until it ends or is killed. The test reads its output.
class Program {
public:
    Program(const std::string& name, std::vector<std::string> arguments)
    {
        arguments.insert(arguments.begin(), std::filesystem::read_symlink("/proc/self/exe").parent_path() / name);
        std::vector<char*> argv;
        for (std::string& argument : arguments) argv.push_back(argument.data());
        argv.push_back(nullptr);
        int ends[2];
        if (pipe2(ends, O_CLOEXEC)) return;
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
        if (posix_spawn(&process, argv[0], &actions, nullptr, argv.data(), environ)) process = 0;
        posix_spawn_file_actions_destroy(&actions);
        close(ends[1]);
        output = fdopen(ends[0], "r");
    }
    ~Program()
    {
        Kill();
        fclose(output);
    }
    Program(const Program&) = delete;

    // The next line that the program prints. Null once the program has ended.
    std::optional<std::string> Line()
    {
        char text[200];
        if (!fgets(text, sizeof(text), output)) return {};
        return std::string(engine::text::Trim(text));
    }
    void Send(int signal)
    {
        if (process) kill(process, signal);
    }
    // Returns when the program has ended.
    void Kill(int signal = SIGKILL)
    {
        Send(signal);
        if (process) waitpid(std::exchange(process, 0), nullptr, 0);
    }

private:
    pid_t process = 0;
    FILE* output = nullptr;
};

}  // namespace

TEST(Interruptions, LeaveEveryChangeOnTheServerExactlyOnce)
{
    engine::ScratchFolder folder;
    std::string port = "0";
    auto serve = [&] {
        std::vector<std::string> options{"--port", port, "--web", "0", "--database", folder.Path("db")};
        auto server = std::make_unique<Program>("game-server", std::move(options));
        std::string line = server->Line().value_or("");
        port = line.substr(5, line.find(',') - 5);  // the server prints "game 1234, web 5678, ..."
        return server;
    };
    auto server = serve();

    int32_t made = 0;
    for (int round = 0; round < 16; ++round) {
        Program client("interrupted-client", {port, folder.Path(), "60"});
        auto found = client.Line();
        ASSERT_TRUE(found && found->starts_with("found ")) << found.value_or("no answer") << " in round " << round;
        // No change may be missing at the next login, whether the client or the server was killed.
        ASSERT_GE(engine::text::ToInt(found->substr(6)), made) << "in round " << round;
        for (int changes = 1 + round * 7 % 12; changes > 0; --changes) {
            made = engine::text::ToInt(client.Line().value_or("")).value_or(made);
        }
        if (round % 2) {
            server->Kill();
            while (auto line = client.Line()) made = engine::text::ToInt(*line).value_or(made);
            server = serve();
        } else {
            client.Kill();
            while (auto line = client.Line()) made = engine::text::ToInt(*line).value_or(made);
        }
    }
    Program last("interrupted-client", {port, folder.Path(), "0"});
    std::string found = last.Line().value_or("no answer");
    ASSERT_TRUE(found.starts_with("found ")) << found;
    EXPECT_GE(engine::text::ToInt(found.substr(6)), made);
    EXPECT_GT(made, 16);
}

// Starts a server that begins with this reaction to the signal, as a shell and nohup choose it.
static std::unique_ptr<Program> Serve(const engine::ScratchFolder& folder, int end, sighandler_t reaction)
{
    auto own = signal(end, reaction);
    std::vector<std::string> options{"--port", "0", "--web", "0", "--database", folder.Path("db")};
    auto server = std::make_unique<Program>("game-server", std::move(options));
    signal(end, own);
    return server;
}

TEST(Interruptions, AServerThatEndsLeavesAllPlayersInOneFile)
{
    const std::vector<std::string> closed{"db", "db.lock"};
    for (int end : {SIGINT, SIGHUP, SIGTERM}) {
        engine::ScratchFolder folder;
        auto server = Serve(folder, end, SIG_DFL);
        ASSERT_TRUE(server->Line());
        // A network drive that goes away would end a program that shares memory through its files.
        EXPECT_FALSE(engine::Files::Exists(folder.Path("db-shm")));
        server->Kill(end);
        EXPECT_EQ(engine::Files::List(folder.Path()), closed) << end;
    }
}

TEST(Interruptions, AServerStartedWithNohupOutlivesItsTerminal)
{
    engine::ScratchFolder folder;
    auto server = Serve(folder, SIGHUP, SIG_IGN);
    std::string line = server->Line().value_or("");
    server->Send(SIGHUP);
    Program client("interrupted-client", {line.substr(5, line.find(',') - 5), folder.Path(), "0"});
    EXPECT_TRUE(client.Line().value_or("").starts_with("found "));
}
