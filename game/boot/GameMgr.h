#pragma once
#include <functional>
#include <string>

#include "engine/core/Date.h"
#include "engine/scene/Component.h"

struct AccountData;

// Drives the run of the game: from the start over the login to the island, and back there after a lost connection. What
// the connection's end means is told by the status that was set before it.
class GameMgr : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;
    void Started() override;
    void Update() override;
    void Paused(bool paused) override;
    void Quit() override;

    static void RequestAnnouncement();  // GameControl has let this client in
    static void VerifyGameAssets();
    // A step on the way to the island. What fails there is reported, and the player can begin anew.
    static void Attempt(const std::string& step, const std::function<void()>& go);
    static void ConnectGameServer();

    // The player's game ends here, whatever the way out: signed out, refused, lost or out of date. Nothing of it runs
    // on, and the title takes its place. What the server has taken back is not worth saving.
    static void EndGame(bool isWorthSaving = true);
    static void PrepareBeforeReloadGameData();

    static bool IsPaused();
    static bool IsAutoReconnecting();
    static bool IsOnline();                    // the server hears the player, who is logged in
    static bool IsBindingThirdpartyAccount();  // the player is away in another program to sign in
    static void SetIsBindingThirdpartyAccount(bool is);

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
