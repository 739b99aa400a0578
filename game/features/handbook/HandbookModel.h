#pragma once
#include "engine/core/Event.h"
#include "game/features/handbook/HandbookData.h"

// The score that an open card of this rarity gives.
struct ChainScoreData {
    int32_t rarity = 0, score = 0;
};

struct Deed;
namespace google::protobuf {
template <typename T>
class RepeatedPtrField;
}
namespace GameProto {
class Sign_data;
}

// The handbook: all things that the player has ever had on the island or in a chapter. It consists of groups, their
// chains, and a card for each thing in a chain. When the player gets a thing for the first time, its card waits to be
// opened. Open cards give score, and those of dragons make all dragons stronger.
class HandbookModel {
public:
    using Group = std::shared_ptr<Handbook_GroupData>;
    using ObjectType = std::shared_ptr<Handbook_ObjectTypeData>;
    using Entry = std::shared_ptr<Handbook_IdData>;

    // `dataList` has the cards of all things that the player has had. The server calls a card a sign.
    static void LoadGameDataFromServer(const google::protobuf::RepeatedPtrField<GameProto::Sign_data>& dataList);
    static void LoadGameDataFromCache();  // as the last full save left it
    static void SaveHandbookData();

    static const std::vector<Group>& GroupDataList();
    static const engine::Dict<int32_t, Group>& GroupDataDic();
    static const std::vector<ChainScoreData>& ChainScoreDataList();  // the rarest first
    static ObjectType TypeOf(const MapObjectData& row);              // null for things that are not in the handbook
    static Entry EntryOf(const MapObjectData& row);

    // The player has got this object: its card can be opened.
    static void UnlockOneHandBook(const MapObjectData& row);
    static void Hear(const Deed& deed);  // the same for an object on cells; Listeners tells of dragons
    static void ClickHandBook_Group(Handbook_GroupData& group);
    static void ClickHandBook_ObjectType(Handbook_ObjectTypeData& type);
    static void ClickHandBook_IdData(const Entry& entry);

    static Entry GetFirstUnlockHandbook();  // the first card that waits to be opened
    static HandbookStatus GetHandbookStatus(int32_t id);
    static bool IsKnown(int32_t objectId);  // its card has been opened; true for 0
    static int32_t GetChainScoreValue();    // of the open cards
    static int32_t TotalScore();            // of all cards, open or not
    static int32_t CanClickCount();         // cards that wait to be opened
    static void SetCanClickCount(int32_t count);

    static float HandbookBonus();  // 0.0048 makes dragons 0.48 % stronger
    static uint32_t SeverBonus();  // the same in the server's unit
    // As panels show it: to a hundredth of a percent, a half to the even digit.
    static float RoundedBonus(float bonus = HandbookBonus());

    static inline engine::GameEvent<const Entry&> Event_UnlockOneHandbook;  // a card was opened
    static inline engine::GameEvent<> Event_CanClickCountChanged;
};
