#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/core/Event.h"
#include "engine/net/SocketBase.h"

namespace google::protobuf {
class Message;
}

// Why the connection ended, or would end now: it decides how the game goes on.
enum class DisconnectStatus {
    BeforeLogin,
    Login,
    LoginFailed,
    LoadingMap,
    NormalPlayGaming,
    SignOut,
    ErrorFlow,
    Rollback,
    AccountAlreadyInGame,
    AppStayTooLongInBackground,
    SocketClosedWhenSending,
};

// The one connection with the game server. Requests get their answers by a number, pushes go to whoever has registered
// for them, and the player's own changes are kept on the disk until the server has confirmed them. Everything here runs
// on the main thread.
class NetMgr {
public:
    using Message = google::protobuf::Message;
    // The number of the request, or 0 for a push; the message, null when there is none; and whether it means success.
    using Callback = std::function<void(int32_t msgID, const Message* response, bool isSucceed)>;

    static void Init();
    static void Update();  // twice a frame

    static void StartConnect(const std::string& host, int32_t port);  // Event_CompleteConnect or OnDisconnected follows
    static void CloseConnect(const std::string& reason);
    static engine::SocketState GetClientState();
    static bool IsLoggedIn();  // on this connection
    static engine::Event<>& Event_CompleteConnect();
    static engine::Event<>& OnDisconnected();

    // The request's number. A connection that ends takes its callbacks with it, and tells those who wait by lost. So
    // does one that is not there, or on which nobody is logged in yet, in the next frame; who has no lost gets -1.
    // Whoever waits for the answer, or for the latest of several, asks through a Request.
    static int32_t Send(int32_t cmd, const Message* message = nullptr, Callback callback = {},
                        std::function<void()> lost = {});
    static bool IsWaitingFor(int32_t msgID);                                // until its callback runs, or never will
    static void Forget(int32_t msgID);                                      // its callback never will
    static void RegisterServerPushMessage(int32_t cmd, Callback callback);  // in place of who did so before

    // Reports a change that has already happened here. It reaches the server once, however often the connection or the
    // program ends meanwhile. What is reported while the game waits for a new connection is lost, and the game is
    // loaded anew.
    static void CacheSend(int32_t cmd, const Message* message = nullptr);
    static void SendString(int32_t cmd, const std::string& text);
    static bool KeepsReports();  // else the server would never hear of one

    // After a login: what the server has not applied yet is sent again before anything else.
    static void InitCache(int32_t uid, int32_t msgIDFromServer);
    static bool IsAllCachedDataSended();
    static engine::Event<>& Event_AllCacheDataSended();
    static void ClearAllMessages(int32_t uid);  // that this device has kept for the server

    // The server may know another game than the one that stands here: it is loaded anew, at once where there is a
    // connection.
    static void DoubtTheGame();
    static void ReloadAfterBreak();  // the same, but the connection is left to end by itself
    static bool IsGameInDoubt();
    static void TrustTheGame();  // it has just been loaded

    static DisconnectStatus StatusWhenDisconnected();
    static void SetStatusWhenDisconnected(DisconnectStatus status);
};
