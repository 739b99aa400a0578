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

// The real game without a window: real nodes, panels and tweens, a disk of its own in memory, and a server that answers
// within a step. It begins logged in and connected, without a map. Step runs whole frames of 1/30 s; Tap and Show
// return when what they set in motion has come to rest.
class TestGame {
public:
    explicit TestGame(const char* island = "Map_BaseCamp");  // where the player begins

    void Step(double seconds) { driver->Step(seconds); }
    bool Until(const std::function<bool()>& holds);  // steps so long, for three minutes at most
    void Tap(std::string_view path);
    engine::Node* Show(std::string_view panel);  // as UIMgr does; any template will do

    // For looking at: PICTURES=build/pictures ./test Mail leaves the screen there in the shapes of three devices, with
    // an island behind what is open. Otherwise it does nothing. With TEXTS=English they show those texts.
    void Picture(const std::string& name);

    std::string Text(std::string_view path) const { return driver->Text(path); }
    bool Visible(std::string_view path) const { return driver->Visible(path); }

    // This game's own copy of a table's row, to be changed; a new row when the table has none with that id.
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
    std::string language;  // of the texts, from the next start on: "English"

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
