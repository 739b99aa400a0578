#pragma once
#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <memory>
#include <typeindex>

#include "engine/assets/Files.h"
#include "engine/desktop/Driver.h"
#include "engine/GameLoop.h"
#include "game/tables/TableDataMgr.h"
#include "server/GameServer.h"
#include "server/Listener.h"

// The real game without a window, for tests: real nodes, panels and tweens, a temporary folder for its files, and a
// server that answers within a step. The player is logged in and connected, and there is no map. Step runs whole frames
// of 1/30 s; Tap and Show return when the animations that they have started are over.
class TestGame {
public:
    explicit TestGame(const char* island = "Map_BaseCamp");  // the island of a new player

    void Step(double seconds) { driver->Step(seconds); }
    // Steps until the condition holds, for three minutes (5,400 frames) at most. Returns whether it holds.
    bool Until(const std::function<bool()>& holds);
    void Tap(std::string_view path);
    engine::Node* Show(std::string_view panel);  // opens the panel through UIMgr; any template can be shown

    // Saves pictures of the screen in the shapes of three devices, with an island behind the open panels, but only when
    // the test runs like this: PICTURES=build/pictures ./test Mail. With TEXTS=English they show English texts.
    void Picture(const std::string& name);

    std::string Text(std::string_view path) const { return driver->Text(path); }
    bool Visible(std::string_view path) const { return driver->Visible(path); }

    // Returns a copy of a table's row, for the test to change. The game uses the copy from now on. If the table has no
    // row with this id, a new one is added.
    template <class T>
    T& Row(int32_t id)
    {
        auto& row = rows[{typeid(T), id}];
        if (!row) {
            Table<T> table = TableDataMgr::Get<T>();
            const T* original = table.Find(id);
            auto copy = std::make_shared<T>(original ? *original : T{});
            copy->id = id;
            table.Replace(id, copy.get());
            TableDataMgr::Set(std::make_shared<const Table<T>>(std::move(table)));
            row = std::move(copy);
        }
        return *static_cast<T*>(row.get());
    }

    // Ends the game and starts it again with the same disk and server.
    void Restart();
    std::string language;  // the texts' language after the next Restart, such as "English"

    GameServer server;
    std::unique_ptr<engine::Driver> driver;

private:
    void Start();
    void LogIn();
    void Settle();

    engine::ScratchFolder disk;
    std::unique_ptr<engine::GameLoop> loop;
    std::unique_ptr<Listener> listener;
    std::map<std::pair<std::type_index, int32_t>, std::shared_ptr<void>> rows;
};
