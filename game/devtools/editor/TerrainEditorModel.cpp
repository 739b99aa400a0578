#include "game/devtools/editor/TerrainEditorModel.h"

#include <algorithm>

#include "engine/core/Game.h"
#include "engine/core/Text.h"
#include "game/tables/HandbookRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"

const std::vector<std::string> TerrainEditorModel::loadPrefabNames{"大本营", "关卡选择", "构造玩家数据"};
const std::vector<std::string> TerrainEditorModel::editoryLayouts{"草皮", "物件", "遮罩", "锁定"};
const std::vector<std::string> TerrainEditorModel::brushStyleElements{"正常", "拉涂"};

namespace {

struct State {
    bool isRunMapEditor = false;
};
engine::PerGame<State> S;

template <class Row>
std::vector<std::string> Ids(const std::vector<const Row*>& rows)
{
    std::vector<std::string> ids;
    for (const Row* row : rows) ids.push_back(std::to_string(row->id));
    return ids;
}

}  // namespace

bool TerrainEditorModel::IsRunMapEditor() { return S().isRunMapEditor; }
void TerrainEditorModel::SetIsRunMapEditor(bool is) { S().isRunMapEditor = is; }

std::vector<std::string> TerrainEditorModel::PurificationElements() { return Ids(TableDataMgr::GetAllDeadLandDatas()); }
std::vector<std::string> TerrainEditorModel::SealLockElements() { return Ids(TableDataMgr::GetAllMapUnlockDatas()); }

const std::vector<const VegetationData*>& TerrainEditorModel::AllVegetationElements()
{
    return TableDataMgr::GetAllVegetationDatas();
}

const std::vector<const MapObjectData*>& TerrainEditorModel::AllOjbectElements()
{
    return TableDataMgr::GetAllMapObjectDatas();
}

const std::string& TerrainEditorModel::NameOf(const MapObjectData& row)
{
    bool isNamed = !row.standbyName.empty() && row.standbyName != "0";
    return isNamed ? row.standbyName : L10NMgr::GetText(row.name);
}

std::vector<const MapObjectData*> TerrainEditorModel::FindObjects(const std::string& text)
{
    const std::string wanted = engine::text::Lower(text);
    std::vector<const MapObjectData*> found;
    for (const MapObjectData* row : AllOjbectElements()) {
        std::vector<std::string> names = L10NMgr::InAllLanguages(row->name);
        names.insert(names.end(), {std::to_string(row->id), row->currentName, row->standbyName});
        if (const ChainGroupData* part = TableDataMgr::GetSingleChainGroupData(row->illustration)) {
            std::ranges::copy(L10NMgr::InAllLanguages(part->name), std::back_inserter(names));
        }
        for (const std::string& name : names) {
            if (engine::text::Lower(name).find(wanted) == name.npos) continue;
            found.push_back(row);
            break;
        }
    }
    return found;
}
