#pragma once

// Tells the push server by which token messages reach this device. Nobody waits for it: whatever fails stands in the
// log and is not tried again.
class PushTokenClient {
public:
    static void SendNewToken();  // where there is such a server, until it has taken this token
    static void StartSendToken();
};
