#pragma once
#include <memory>

#include "engine/Names.h"

class CommonItemFrame;
namespace GameProto {
class Monster_data;
}

// A dragon in the team that somebody shows to others, or its empty place.
class MonsterInfo : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void RefreshSlefUI(const GameProto::Monster_data* monster);  // another player's; null: nobody
    // pending: PlunderUIModel::AttackLineUp() is shown by RefreshOtherUI and Event_OnSelfMonsterClick

    Event<const GameProto::Monster_data&> Event_OnOtherMonsterClick;

private:
    Button* haveMonster = nullptr;
    Node* noMonster = nullptr;
    CommonItemFrame* commonItemFrame = nullptr;
    Image* monsterIcon = nullptr;
    Label* powerText = nullptr;

    std::shared_ptr<const GameProto::Monster_data> otherMonsterData;
};
