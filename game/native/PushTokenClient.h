#pragma once

// Sends this device's push token to the push server, which needs it to send messages to the player. Nothing else
// depends on the result, so failures are only logged; the next login tries again.
class PushTokenClient {
public:
    static void SendNewToken();  // where there is such a server, until it has taken this token
    static void StartSendToken();
};
