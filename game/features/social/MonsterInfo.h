#pragma once
#include <memory>

#include "engine/Names.h"

class CommonItemFrame;
class PlunderLineUpData;
namespace GameProto {
class Monster_data;
}

// A dragon in the team that somebody shows to others, or its empty place.
class MonsterInfo : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void RefreshSlefUI(const GameProto::Monster_data* monster);                // another player's; null: nobody
    int32_t RefreshOtherUI(const std::shared_ptr<PlunderLineUpData>& dragon);  // the player's own; tells its power

    Event<const GameProto::Monster_data&> Event_OnOtherMonsterClick;
    Event<const PlunderLineUpData&> Event_OnSelfMonsterClick;

private:
    void Show(int32_t id, int32_t power);  // 0: nobody

    Button* haveMonster = nullptr;
    Node* noMonster = nullptr;
    CommonItemFrame* commonItemFrame = nullptr;
    Image* monsterIcon = nullptr;
    Label* powerText = nullptr;

    std::shared_ptr<const GameProto::Monster_data> otherMonsterData;
    std::shared_ptr<PlunderLineUpData> selfMonsterData;
};
