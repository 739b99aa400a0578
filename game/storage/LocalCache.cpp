#include "game/storage/LocalCache.h"

#include <chrono>

#include "engine/assets/Files.h"
#include "engine/assets/PutAside.h"
#include "engine/core/Game.h"
#include "engine/core/Numbers.h"
#include "game/analytics/GuideLogUpLoad.h"
#include "game/boot/FullSave.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/map/entities/MapObjectTimerControl.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/MapBuild.h"
#include "game/net/ConnectionConfig.h"
#include "game/presentation/AnimMgr.h"
#include "game/storage/LocalCacheTables.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/L10NMgr.h"

using engine::Database;
using engine::DatabaseError;

namespace {

struct State {
    std::optional<Database> dbConnection;
};
engine::PerGame<State> S;

// At every opening, so that a file whose making was interrupted, or that is older than a table, is made whole.
void InitializeDatabase(Database& database)
{
    Database::Transaction all(database);
    for (const LocalTable& table : LocalTable::All()) {
        table.BringUpToDate(database);
        if (!table.onDemand) database.Execute(table.CreateText());
    }
    all.Commit();
}

void Open(Database& database)
{
    if (database.IsOpen()) return;
    try {
        std::string health = database.Scalar("PRAGMA quick_check(1)").Text();
        if (health != "ok") throw DatabaseError(health, true);
        InitializeDatabase(database);
    } catch (...) {
        database.Close();
        throw;
    }
}

void KeepCameraSize()
{
    const CameraGestureMgr* camera = CameraGestureMgr::Instance();
    if (!camera || !OnIsland()) return;
    PlayerProfile::SaveGameCameraOrthographicSize(engine::Trunc32(camera->OrthographicSize() * 10));
}

}  // namespace

void LocalCache::Init(int32_t uid)
{
    DropPending();
    std::string path = engine::Files::Persistent(engine::Format("{0}.db", uid));
    std::optional<Database>& database = S().dbConnection;
    database.emplace(path);
    try {
        Open(*database);
    } catch (const DatabaseError& error) {
        Debug::LogError(error.what());
        if (error.broken) engine::PutAside(path);  // the next use makes a new one
        // All that the game needs is at the server, so a full disk keeps nobody from playing.
        if (!error.broken) database.emplace(":memory:");
    }
}

void LocalCache::CloseDBConnection() { S().dbConnection.reset(); }

bool LocalCache::HasStore() { return S().dbConnection.has_value(); }

Database& LocalCache::Store()
{
    std::optional<Database>& database = S().dbConnection;
    if (!database) throw DatabaseError("There is no store before the login");
    Open(*database);
    return *database;
}

void LocalCache::SaveAllData()
{
    bool isBeingBuilt = OnIsland() && MapBuild::IsMapInitialzeLoading();
    if (!HasStore() || GlobalVariable::GameState() == GameState::LoginModel || isBeingBuilt) {
        return Debug::Log("LocalCache未初始化，不保存任何数据");
    }
    MapObjectTimerControl::SaveRemainTime();
    GuideLogUpLoad::SaveFile();
    KeepCameraSize();

    auto start = std::chrono::steady_clock::now();
    Database::Transaction all(Store());
    FullSave::Write();
    all.Commit();
    auto taken = std::chrono::steady_clock::now() - start;
    Debug::LogFormat("保存数据成功 ，用时:{0}毫秒", taken / std::chrono::milliseconds(1));
}

void LocalCache::SaveUserData()
{
    Database& store = Store();
    store.Run("DELETE FROM user_data");
    store.Run("INSERT INTO user_data VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
              PlayerData::UserName(), PlayerData::AvatarAndAvatarBox(), PlayerData::AvatarUrl(),
              PlayerData::CurrentExp(), PlayerData::Level(), PlayerData::VipScore(), PlayerData::VipLevel(),
              PlayerData::ChangeNameCount(), PlayerData::LeagueId(), PlayerData::CurrentAP(), PlayerData::CurrentGold(),
              PlayerData::GoldCeiling(), PlayerData::CurrentStone(), PlayerData::StoneCeiling(),
              PlayerData::CurrentGem(), PlayerData::TaskStar(), PlayerData::ApRecoverTimestamp());
}

engine::SqlTable LocalCache::LoadTable(const std::string& tableName)
{
    if (!HasStore()) return {};
    Database& store = Store();
    const LocalTable* table = LocalTable::Find(tableName);
    if (table && table->onDemand) store.Execute(table->CreateText());
    return store.Query("SELECT * FROM " + tableName);
}

bool LocalCache::CheckHasTable(std::string_view tableName)
{
    if (HasStore()) return Store().HasTable(tableName);
    AnimMgr::PlayThirdLevelTip(Format(L10NMgr::GetText(30700019), ConnectionConfig::Get().supportAddress));
    return false;
}
