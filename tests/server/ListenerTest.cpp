#include "server/Listener.h"

#include <gtest/gtest.h>

#include <arpa/inet.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/core/Game.h"

static Listener::Conversation Echo()
{
    return [](const std::string& heard) { return heard; };
}

static int Open() { return socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0); }

static bool IsAnswered(int caller, const Listener& listener)
{
    const sockaddr_in to{AF_INET, htons(uint16_t(listener.Port())), {htonl(INADDR_LOOPBACK)}, {}};
    const timeval patience{5, 0};
    setsockopt(caller, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    char byte = '?';
    return connect(caller, reinterpret_cast<const sockaddr*>(&to), sizeof to) == 0 &&
           send(caller, &byte, 1, MSG_NOSIGNAL) == 1 && recv(caller, &byte, 1, 0) == 1;
}

TEST(Listener, RefusesOtherUsersOfTheComputer)
{
    engine::Game game;
    Listener listener(0, Echo);
    const int caller = Open();
    if (fchown(caller, 65534, 65534) != 0) GTEST_SKIP() << "only root can call as another user";
    EXPECT_FALSE(IsAnswered(caller, listener));
    close(caller);
}

TEST(Listener, ServesAgainAfterACrowdHasLeft)
{
    engine::Game game;
    rlimit usual, few;  // numbers of files that this process may open
    getrlimit(RLIMIT_NOFILE, &usual);
    few = {500, usual.rlim_max};
    setrlimit(RLIMIT_NOFILE, &few);
    Listener listener(0, Echo);
    std::vector<int> crowd(300);
    std::ranges::generate(crowd, Open);
    for (int caller : crowd) IsAnswered(caller, listener);
    for (int caller : crowd) close(caller);
    // The server may hear of a new connection before it has heard that the others are closed.
    bool isBack = false;
    for (int i = 0; i < 20 && !isBack; i++) {
        const int caller = Open();
        isBack = IsAnswered(caller, listener);
        close(caller);
    }
    EXPECT_TRUE(isBack);
    setrlimit(RLIMIT_NOFILE, &usual);
}
