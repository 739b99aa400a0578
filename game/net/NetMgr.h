#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/core/Event.h"
#include "engine/net/SocketBase.h"

namespace google::protobuf {
class Message;
}

// What the game was doing, or what went wrong, when the connection ended. GameMgr decides by this how the game goes on.
// The value is usually set while the connection still stands.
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

// The connection with the game server. It carries requests (Send), whose answers go to a callback; pushes, which the
// server sends unasked and for which models register a callback; and reports (CacheSend) of changes that have happened
// here, which are kept on the disk until the server confirms them. Everything here runs on the main thread.
class NetMgr {
public:
    using Message = google::protobuf::Message;
    // The number of the request, or 0 for a push; the message, null when there is none; and whether it means success.
    using Callback = std::function<void(int32_t msgID, const Message* response, bool isSucceed)>;

    static void Init();
    // Call it twice a frame. While the game is in the background, OnDisconnected waits.
    static void Update(bool isInBackground = false);

    // One of the three events below follows.
    static void StartConnect(const std::string& host, int32_t port);
    static void CloseConnect(const std::string& reason);
    static void CloseSocketSliently();  // the game does not notice: no event follows
    static engine::SocketState GetClientState();
    static bool IsLoggedIn();  // on this connection
    static bool IsOnline();    // logged in, and not reconnecting

    static inline engine::GameEvent<> Event_CompleteConnect;  // the login comes later
    static inline engine::GameEvent<> OnDisconnected;
    static inline engine::GameEvent<const std::string&> Event_UnknownHost;  // the host's name has no address
    // Seconds to wait before the next attempt when so many have failed: 0, then about 1, 2, 4 and so on up to 256. They
    // are random, so that not all clients come back to a server in the same second.
    static double PauseAfter(int32_t failures);

    // Sends a request and returns its number. When the connection ends before the answer, `lost` is called in place of
    // the callback. Without a connection or a login nothing is sent: `lost` is called in the next frame or, if there is
    // none, the result is -1. Features that need the answer use a Request instead.
    static int32_t Send(int32_t cmd, const Message* message = nullptr, Callback callback = {},
                        std::function<void()> lost = {});
    // The same for a request whose body is a text.
    static int32_t SendString(int32_t cmd, const std::string& text, Callback callback, std::function<void()> lost = {});
    static bool IsWaitingFor(int32_t msgID);  // whether its answer can still come, or its callback is about to run
    static void Forget(int32_t msgID);        // neither its callback nor `lost` will run
    static void RegisterServerPushMessage(int32_t cmd, Callback callback);  // replaces an earlier callback

    // Reports a change that the client has already made. The report reaches the server exactly once, even when the
    // connection or the program ends meanwhile. Only while the game waits for a new connection are reports lost; the
    // game is then loaded again.
    static void CacheSend(int32_t cmd, const Message* message = nullptr);
    static void SendString(int32_t cmd, const std::string& text);  // a report whose body is a text
    static bool CanReport();                                       // whether a report made now would reach the server

    // Call it after a login, with the number of the last report that the server has applied. The later ones are sent
    // again; if there are any, Event_AllCacheDataSended is raised once the server has confirmed them.
    static void InitCache(int32_t uid, int32_t msgIDFromServer);
    static bool IsAllCachedDataSended();
    static inline engine::GameEvent<> Event_AllCacheDataSended;
    static void ClearAllMessages(int32_t uid);  // deletes the player's reports from this device

    // The game on this device may differ from the server's copy, so the next login loads it again. ReloadNow closes
    // the connection for that, ReloadAfterBreak waits until it ends by itself.
    static void ReloadNow();
    static void ReloadAfterBreak();
    static bool NeedsReload();
    static void MarkReloaded();  // call it when the game has been loaded from the server; undoes the two above

    static DisconnectStatus StatusWhenDisconnected();
    static void SetStatusWhenDisconnected(DisconnectStatus status);
};
