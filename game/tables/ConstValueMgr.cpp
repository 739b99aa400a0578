#include "game/tables/ConstValueMgr.h"

#include "engine/core/Text.h"
#include "game/core/Debug.h"
#include "game/tables/CommonRows.h"
#include "game/tables/TableDataMgr.h"

int32_t ConstValueMgr::MergeExtraAp() { return Constant(103); }
int32_t ConstValueMgr::SkipSleepExtraAp() { return Constant(104); }
int32_t ConstValueMgr::ChapterMaxAp() { return Constant(406); }
int32_t ConstValueMgr::MostMonsters() { return ClientValue(301); }

int32_t ConstValueMgr::Constant(int32_t id)
{
    if (const ConstValue* row = TableDataMgr::GetSingleConstValue(id)) return row->value;
    Debug::LogErrorFormat("There is no constant {0}", id);
    return 0;
}

int32_t ConstValueMgr::ClientValue(int32_t id)
{
    const ClientValueData* row = TableDataMgr::GetSingleClientValueData(id);
    return row ? engine::text::ToInt(row->value).value_or(0) : 0;
}
