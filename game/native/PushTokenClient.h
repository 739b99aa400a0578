#pragma once

// Sends this device's push token to the push server, which needs it to send messages to the player. Nothing else
// depends on the result: the player is told when the server's name is unknown, other failures are only logged, and the
// next login tries again.
class PushTokenClient {
public:
    // Call it after each login. Does nothing without a push server, or when the server has accepted this token already.
    static void SendNewToken();
    static void StartSendToken();
};
