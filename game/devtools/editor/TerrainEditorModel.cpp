#include "game/devtools/editor/TerrainEditorModel.h"

#include <algorithm>

#include "engine/core/Game.h"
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

std::vector<std::string> TerrainEditorModel::GetObjectElementsDropDownOptionData(int32_t illustration)
{
    std::vector<std::string> names;
    for (const MapObjectData* row : AllOjbectElements()) {
        if (row->illustration == illustration) names.push_back(L10NMgr::GetText(row->name));
    }
    return names;
}

std::vector<const MapObjectData*> TerrainEditorModel::FindObjects(const std::string& text, bool alsoTranslated)
{
    std::vector<const MapObjectData*> found;
    for (const MapObjectData* row : AllOjbectElements()) {
        auto matches = [&text](const std::string& name) { return name.find(text) != name.npos; };
        bool isIt = matches(std::to_string(row->id)) || matches(row->currentName) || matches(row->standbyName);
        if (isIt || (alsoTranslated && matches(L10NMgr::GetText(row->name)))) found.push_back(row);
    }
    return found;
}
