#pragma once
#include <cstdint>

// Types and ids of the map objects for which the code has rules of its own. All others are only known to the tables.
struct MapObjectIds {
    // ---- values of MapObjectData::objectType
    static constexpr int32_t OBJECT_TYPE_PURIFY_BALL = 101;
    static constexpr int32_t OBJECT_TYPE_PURIFY_GOD_TREE = 206;
    static constexpr int32_t SleepBuilding_ObjectType = 301;
    static constexpr int32_t StoneBuilding_ObjectType = 302;
    static constexpr int32_t GoldBuilding_ObjectType = 303;
    static constexpr int32_t OBJECT_TYPE_FREE_CHEST = 401;
    static constexpr int32_t OBJECT_TYPE_SHOP_CHEST_A = 402;
    static constexpr int32_t OBJECT_TYPE_SHOP_CHEST_B = 403;
    static constexpr int32_t OBJECT_TYPE_SHOP_CHEST_C = 404;
    static constexpr int32_t OBJECT_TYPE_SHOP_CHEST_D = 405;
    static constexpr int32_t OBJECT_TYPE_SHOP_CHEST_E = 406;
    static constexpr int32_t OBJECT_TYPE_GRIMM_CHEST = 407;
    static constexpr int32_t OBJECT_TYPE_FOGGY_MOUNTAIN = 605;
    static constexpr int32_t OBJECT_TYPE_TOTEM = 606;
    static constexpr int32_t OBJECT_TYPE_PURIFIER = 608;
    static constexpr int32_t OBJECT_TYPE_EVIL_MONSTER = 611;
    static constexpr int32_t OBJECT_TYPE_STRANGE_STONE_ARRAY = 614;
    static constexpr int32_t OBJECT_TYPE_PURIFY_POWER = 701;
    static constexpr int32_t OBJECT_TYPE_LOCKED_TROPHY_BALL = 711;
    static constexpr int32_t OBJECT_TYPE_ENEMY_TOTEM = 714;
    static constexpr int32_t OBJECT_TYPE_DRAG_EGG_NEST_SMALL = 718;
    static constexpr int32_t OBJECT_TYPE_DRAG_EGG_NEST_BIG = 719;
    static constexpr int32_t OBJECT_TYPE_EGG_CHEST_1 = 720;
    static constexpr int32_t OBJECT_TYPE_EGG_CHEST_2 = 721;
    static constexpr int32_t OBJECT_TYPE_EGG_GROUP_CHEST_1 = 722;
    static constexpr int32_t OBJECT_TYPE_EGG_GROUP_CHEST_2 = 723;
    static constexpr int32_t OBJECT_TYPE_EGG_GROUP_CHEST_3 = 724;
    static constexpr int32_t OBJECT_TYPE_CHAPTER_CHEST = 725;
    static constexpr int32_t OBJECT_TYPE_DAILY_CHEST = 726;
    static constexpr int32_t OBJECT_TYPE_MAGIC_CAVE = 728;
    static constexpr int32_t OBJECT_TYPE_TROPHY_BALL = 729;
    static constexpr int32_t OBJECT_TYPE_BATTER_BALL = 730;
    static constexpr int32_t Foundation_ObjectType = 732;
    static constexpr int32_t OBJECT_TYPE_MYSTERIOUS_CHEST = 733;
    static constexpr int32_t OBJECT_TYPE_PLUNDER_CHEST = 734;
    static constexpr int32_t OBJECT_TYPE_PREDERENTI_BOX = 735;
    static constexpr int32_t LEAGUE_BOSS = 738;
    static constexpr int32_t OBJECT_TYPE_WIND_GIFT = 740;
    static constexpr int32_t EVENT_SCORE_TYPE = 800;

    // ---- ids of MapObjectData
    static constexpr int32_t OBJECT_ID_PURIFY_GOD_TREE_MAX = 20611;
    static constexpr int32_t OBJECT_ID_PURIFIER = 70004;
    static constexpr int32_t OBJECT_ID_RAIN_CLOUD = 70013;
    static constexpr int32_t OBJECT_ID_CLOUD_1 = 70014;
    static constexpr int32_t OBJECT_ID_CLOUD_2 = 70015;
    static constexpr int32_t OBJECT_ID_SPILLING_STONE = 70017;
    static constexpr int32_t OBJECT_ID_MAGIC_BOOK = 70022;
    static constexpr int32_t OBJECT_ID_DAILY_CHEST = 70023;
    static constexpr int32_t OBJECT_ID_SPILLING_COIN = 70024;
    static constexpr int32_t OBJECT_ID_EXCHANGE_ITEM = 70027;
    static constexpr int32_t OBJECT_ID_DAILY_CHEST_ITEM = 72601;
    static constexpr int32_t OBJECT_ID_SPECIAL_BALL = 73101;
    static constexpr int32_t OBJECT_ID_BUILDING_FOUNDATION = 73201;
    static constexpr int32_t OBJECT_ID_STARLIGHT_CLOUD = 74003;
    static constexpr int32_t EVENTOBJECT_PORTAL_ID = 80401;

    static constexpr int32_t INFINITE_VALUE = 2100000000;  // the number of taps, harvests and so on that never run out
};

// Values of MapObjectData::illustration: the object's part of the handbook.
enum class Handbook { None, Resources, Miracle, Building, Chest, Monster, Other };

// Values of MapObjectData::destructType.
enum class DestructType { CannotBeDestroy, DestroyedByEnemy, DestroyedByAlly };
