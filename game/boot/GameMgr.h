#pragma once
#include <functional>
#include <string>

#include "engine/scene/Component.h"

struct AccountData;

// Takes the game from one step to the next: from the start to the login and the island, and back to the login after a
// lost connection. What the end of a connection means depends on NetMgr::StatusWhenDisconnected().
class GameMgr : public engine::Component {
public:
    void Created() override;
    void Started() override;
    void Update() override;
    void Paused(bool paused) override;
    void Quit() override;

    static void RequestAnnouncement();  // the next step once GameControl has let this version play
    static void VerifyGameAssets();
    // Runs a step on the way to the island. An exception is reported and shown to the player, who then starts over.
    static void TryOrShowError(const std::string& step, const std::function<void()>& go);
    static void ConnectGameServer();
    static void LoadGameDataFromCache();  // loads the game from this device, without the server's copy

    // Ends the player's game, stops all that runs in it and shows the title: when the player signs out or is refused,
    // when the connection is lost for good, or when the game is out of date. Pass false when the server has taken back
    // what the player did: then the game is not saved.
    static void EndGame(bool isWorthSaving = true);
    // Ends the game if it is reconnecting: before a notice, which AutoReconnectUI would cover, or when the game has to
    // be loaded anew.
    static void StopReconnecting();
    // Stops sounds, effects, tweens, the tutorial, raids and boss fights before the game's data is loaded again.
    static void PrepareBeforeReloadGameData();

    static bool IsPaused();
    static bool IsAutoReconnecting();
    static bool HasLostNetwork();              // which led to the server; false when the server is on this machine
    static bool IsBindingThirdpartyAccount();  // the player is away in another program to sign in

private:
    void VerifyGameAssetsFininshCallback();
    void GameServerConnected();
    void GetAccountDataHandler(const AccountData& account);
    void RequestGameData(int32_t uid);
    void MapMgrMapInitialzeLoadFinish();

    void DisconnectHandle();
    void AutoReconnect();
    void RollBack();
    void Resume();
};
