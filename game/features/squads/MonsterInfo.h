#pragma once
#include <memory>

#include "engine/Names.h"

class CommonItemFrame;
class PlunderLineUpData;
namespace GameProto {
class Monster_data;
}

// A place in the team of dragons on a player's profile or card: its dragon, or empty.
class MonsterInfo : public Component {
public:
    void Created() override;

    // Shows a dragon of another player. Null: the place is empty.
    void RefreshSlefUI(const GameProto::Monster_data* monster);
    // Shows one of the player's own dragons, and returns its power. Null: the place is empty.
    int32_t RefreshOtherUI(const std::shared_ptr<PlunderLineUpData>& dragon);

    Event<const GameProto::Monster_data&> Event_OnOtherMonsterClick;
    Event<const PlunderLineUpData&> Event_OnSelfMonsterClick;

private:
    void Show(int32_t id, int32_t power);  // id 0: empty

    Button* FIELD(haveMonster);
    Node* FIELD(noMonster);
    CommonItemFrame* FIELD(commonItemFrame);
    Image* FIELD(monsterIcon);
    Label* FIELD(powerText);

    std::shared_ptr<const GameProto::Monster_data> otherMonsterData;
    std::shared_ptr<PlunderLineUpData> selfMonsterData;
};
