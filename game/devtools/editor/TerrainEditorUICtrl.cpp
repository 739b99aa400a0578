#include "game/devtools/editor/TerrainEditorUICtrl.h"

#include "engine/assets/Files.h"
#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/Timer.h"
#include "game/devtools/editor/MapUtil.h"
#include "game/devtools/editor/PaintToolbar.h"
#include "game/devtools/editor/TerrainEditorContentEditorInterface.h"
#include "game/devtools/editor/TerrainEditorMap.h"
#include "game/devtools/editor/TerrainEditorPainter.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/FingerMgr.h"
#include "game/map/records/DrawnMap.h"
#include "game/map/tiles/TileMap.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Files;

COMPONENT(TerrainEditorUICtrl)

namespace {

constexpr const char* Base_Camp = "Map_BaseCamp";
constexpr int32_t firstSize = 35, smallestSide = 3, largestSide = 200;
constexpr int rightButton = 2;

struct State {
    std::string folder = "assets/maps", map;
};
PerGame<State> S;

// The description of a table's row, or only its id when the table has no such row.
template <class Row, class F>
std::string About(int32_t id, const Row* row, F words)
{
    return row ? words(*row) : std::to_string(id);
}

}  // namespace

TerrainEditorUICtrl::TerrainEditorUICtrl() = default;
TerrainEditorUICtrl::~TerrainEditorUICtrl() = default;

void TerrainEditorUICtrl::SetMapToOpen(std::string folder, std::string map)
{
    S() = {std::move(folder), std::move(map)};
}

void TerrainEditorUICtrl::Created()
{
    painter = std::make_unique<TerrainEditorPainter>(*layers, *layerCopy);
    painter->refused.Add(this, &TerrainEditorUICtrl::ShowTipText);
    painter->noGround.Add(this, [this](const std::string& why) {
        if (tipText->Text().empty()) ShowTipText(why);
    });
    layers->resized.Add(this, &TerrainEditorUICtrl::FitToMapSize);

    editorTypeSelectDropDown->SetOptions(TerrainEditorModel::loadPrefabNames);
    editorTypeSelectDropDown->changed.Add(this, &TerrainEditorUICtrl::EditorSelectDropDownValueChange);
    editInterface->Event_BrushStyleChange.Add(this, &TerrainEditorUICtrl::DropDownSelectChange);
    editInterface->Event_SaveEditor.Add(this, &TerrainEditorUICtrl::SaveEdiotr);
    editInterface->Event_SelectObjectItem.Add(this, [this](const MapObjectData* row) {
        painter->currentSelectObjectItemData = row;
        ShowChosen();
    });
    editInterface->Event_SelectVegetationItem.Add(this, [this](const VegetationData* row) {
        painter->currentSelectVegetationItemData = row;
        ShowChosen();
    });
    toolbar->Event_Undo.Add(this, [this] {
        painter->Release();
        layers->Undo();
    });
    toolbar->Event_Redo.Add(this, [this] {
        painter->Release();
        layers->Redo();
    });
    FingerMgr::Event_FingerDown().Add(this, &TerrainEditorUICtrl::OnFingerDown);
    FingerMgr::Event_FingerUp().Add(this, &TerrainEditorUICtrl::OnFingerUp);
    FingerMgr::Event_Drag().Add(this, &TerrainEditorUICtrl::OnDrag);

    isEditorToggle->changed.Add(this, &TerrainEditorUICtrl::IsEditorToggleValueChange);
    isCopyToggle->changed.Add(this, [this](bool on) {
        if (on) isEditorToggle->Choose(false);
    });
    const std::pair<Button*, void (TerrainEditorUICtrl::*)()> buttons[] = {
        {loadButton, &TerrainEditorUICtrl::OnLoadButtonClick},
        {exitButton, &TerrainEditorUICtrl::OnExitButtonClick},
        {previewButton, &TerrainEditorUICtrl::OnPreviewButtonClick},
        {settingButton, &TerrainEditorUICtrl::OnSettingButtonClick},
        {settingOkButton, &TerrainEditorUICtrl::OnSettingOKButtonClick},
        {sealLockMultipleButton, &TerrainEditorUICtrl::OnSealLockMultipleButtonClick}};
    for (auto [button, method] : buttons) button->click.Add(this, [this, method = method] { (this->*method)(); });
    settingExitButton->click.Add(this, [this] { settingObject->SetActive(false); });
    changeAllButton->click.Add(this, [this] { OnTintGroundButtonClick(true); });
    backChangeAllButton->click.Add(this, [this] { OnTintGroundButtonClick(false); });
    for (auto [toggle, layer] : Switches()) {
        toggle->changed.Add(this, [this, layer = layer](bool on) { layers->ShowLayer(*layer, on); });
    }
}

// The layers, each with the toggle that shows or hides it.
std::array<std::pair<Toggle*, TileMap*>, 5> TerrainEditorUICtrl::Switches() const
{
    return {{{showTerrainToggle, layers->wallMap},
             {showVegetionToggle, layers->vegetationMap},
             {showObjectToggle, layers->objectMap},
             {showMaskToggle, layers->purificationMap},
             {showSealLockToggle, layers->sealLockMap}}};
}

void TerrainEditorUICtrl::Started()
{
    TerrainEditorModel::SetIsRunMapEditor(true);
    layers->Open({firstSize, firstSize, {}, {}});
    ExitEditor();
    ShowTipText("来测试一下");
    if (!S().map.empty()) OpenMap(S().map, "正在编辑\n" + S().map);
}

// ---- choosing a map

void TerrainEditorUICtrl::ExitEditor() { ShowState(false); }
void TerrainEditorUICtrl::LoadEditor()
{
    ShowState(true);
    Debug::Log("读取地图数据");
}

void TerrainEditorUICtrl::ShowState(bool isEditing)
{
    isEditorToggle->Choose(false);
    isCopyToggle->Choose(false);
    editorTypeSelectDropDown->node->SetActive(!isEditing);
    loadButton->node->SetActive(!isEditing);
    contentInputField->node->SetActive(!isEditing &&
                                       editorTypeSelectDropDown->Value() != int32_t(EditorType::BaseCamp));
    settingObject->SetActive(false);
    colours->Choose(false);
    for (Node* one : {exitButton->node, isEditorToggle->node, isCopyToggle->node, editInterface->node, toolbar->node,
                      previewButton->node, settingButton->node, showSettingObject}) {
        one->SetActive(isEditing);
    }
}

void TerrainEditorUICtrl::EditorSelectDropDownValueChange(int32_t index)
{
    ExitEditor();
    contentInputField->placeholder = index == int32_t(EditorType::Level) ? "输入关卡数" : "输入玩家名";
    contentInputField->SetText("");
}

void TerrainEditorUICtrl::OnLoadButtonClick()
{
    const std::string& text = contentInputField->Text();
    switch (EditorType(editorTypeSelectDropDown->Value())) {
        case EditorType::BaseCamp:
            Debug::Log("加载大本营地形!!!");
            OpenMap(Base_Camp, "正在編輯\n大本營");
            return;
        case EditorType::Level:
            if (!engine::text::ToInt(text)) return;
            Debug::LogFormat("加载第{0}关地形", *engine::text::ToInt(text));
            OpenMap(text, Format("第{0}关", text));
            return;
        case EditorType::Player:
            if (text.empty()) return ShowTipText("输入玩家名");
            Debug::LogFormat("加載或創建玩家{0}的地形", text);
            OpenMap(text, "编辑玩家:\n" + text);
    }
}

// Reads a map's file into savedMap. A map without a file begins blank.
bool TerrainEditorUICtrl::LoadData(const std::string& name)
{
    auto file = Files::Inside(S().folder, name + ".txt");
    if (!file) return ShowTipText("请输入正确的名字"), false;
    auto text = Files::ReadText(*file);
    try {
        if (text) {
            savedMap = std::make_unique<DrawnMap>(*file, *text);
        } else {
            Debug::Log("不存在這個关卡");
            savedMap = std::make_unique<DrawnMap>(*file, DrawnMap::Blank(name + ", drawn in the editor."));
        }
    } catch (const std::runtime_error& error) {
        Debug::LogError(error.what());
        return ShowTipText(error.what()), false;
    }
    path = *file;
    return true;
}

bool TerrainEditorUICtrl::OpenMap(const std::string& name, const std::string& title)
{
    if (!LoadData(name)) return false;
    // Festivals have their own table of map objects, which is used in the state EventTemplate.
    bool isFestival = name.starts_with("Map_Festival");
    GlobalVariable::SetGameState(isFestival ? GameState::EventTemplate : GameState::LevelModel);
    MapDataCache map = savedMap->Map();
    TerrainEditorMap::LogFaults(map);
    if (map.playerDataList.empty()) {
        map = {layers->Width(), layers->Height(), {}, {}};
        for (int32_t x = 0; x < map.width; x++) {
            for (int32_t y = 0; y < map.height; y++) map.playerDataList.push_back({x, y});
        }
        savedMap->Draw(map);  // so that an untouched new map does not count as unsaved work
    }
    layers->Open(std::move(map));
    Vec2 middle = Point(layers->Width(), layers->Height()).ToVec2() / 2;
    CameraGestureMgr::Instance()->MoveCameraInstant(layers->wallMap->Coordinate2WorldPosition(middle));
    // Takes the chosen object from the table that this map uses.
    const MapObjectData*& object = painter->currentSelectObjectItemData;
    if (object) object = TableDataMgr::GetSingleMapObjectData(object->id);
    LoadEditor();
    editInterface->InitData(title);
    ShowChosen();
    return true;
}

// The map that is being edited stays as it is.
void TerrainEditorUICtrl::SaveAllLeveData()
{
    constexpr int32_t levels = 200;
    for (int32_t level = 0; level < levels; level++) {
        std::string file = Format("{0}/{1}.txt", S().folder, level);
        if (!Files::Exists(file)) continue;
        try {
            DrawnMap(file, Files::ReadText(file).value_or("")).Map();
        } catch (const std::runtime_error& error) {
            Debug::LogError(error.what());
        }
    }
}

void TerrainEditorUICtrl::SaveEdiotr()
{
    const auto present = Files::ReadText(path);
    if (present && *present != savedMap->Text() && *present != warnedOf) {
        warnedOf = *present;
        return ShowTipText("文件已被别处修改，再保存一次就覆盖");
    }
    DrawnMap drawn = *savedMap;
    drawn.Draw(layers->Data());
    bool isWritten = Files::Write(path, drawn.Text());
    if (isWritten) *savedMap = std::move(drawn);
    ShowTipText((isWritten ? "已保存 " : "无法保存 ") + path);
    warnedOf.clear();
}

bool TerrainEditorUICtrl::ConfirmExit()
{
    if (!savedMap) return true;
    DrawnMap changed = *savedMap;
    changed.Draw(layers->Data());
    std::string work = changed.Text();
    if (work == savedMap->Text() || work == warnedOf) return true;
    warnedOf = work;
    ShowTipText("还没有保存，再按一次就离开");
    return false;
}

void TerrainEditorUICtrl::OnExitButtonClick()
{
    if (!ConfirmExit()) return;
    warnedOf.clear();
    savedMap.reset();
    layers->Close();
    editorTypeSelectDropDown->SetValue(int32_t(EditorType::BaseCamp));
    ExitEditor();
}

// ---- what to paint

void TerrainEditorUICtrl::IsEditorToggleValueChange(bool on)
{
    if (on) isCopyToggle->Choose(false);
    editInterface->ShowLists(on);
}

void TerrainEditorUICtrl::DropDownSelectChange(DropDownSelectType type, const std::string& name)
{
    if (type == DropDownSelectType::BrushStyle) {
        brushStyle = name == TerrainEditorModel::brushStyleElements[0] ? BrushStyle::None : BrushStyle::BoxUp;
        mapUtil->ClearLineList();
    } else if (type == DropDownSelectType::Layout) {
        const std::vector<std::string>& all = TerrainEditorModel::editoryLayouts;
        SelectLayout(EditoryLayoutType(std::find(all.begin(), all.end(), name) - all.begin()));
    } else if (painter->layoutType == EditoryLayoutType::Purification) {
        painter->purificationLevel = engine::text::ToInt(name).value_or(0);
    } else if (painter->layoutType == EditoryLayoutType::SealLock) {
        painter->sealLockId = engine::text::ToInt(name).value_or(0);
        layers->DistinguishSealLock(painter->sealLockId);
    }
}

void TerrainEditorUICtrl::SelectLayout(EditoryLayoutType layout)
{
    painter->layoutType = layout;
    mapUtil->DrawGridHightLight(Point::one);
    const bool isMask = layout == EditoryLayoutType::Purification, isLock = layout == EditoryLayoutType::SealLock;
    // Both lists are in the order of Switches(). While locks are drawn, objects and dead land are hidden although their
    // toggles are on. If such a toggle was off, switching it on shows its layer.
    const bool isLayerShown[] = {true, true, !isLock, isMask, isLock};
    const bool isToggleOn[] = {true, true, true, isMask || isLock, isLock};
    size_t next = 0;
    for (auto [toggle, layer] : Switches()) {
        layers->ShowLayer(*layer, isLayerShown[next]);
        toggle->Choose(isToggleOn[next++]);
    }
}

void TerrainEditorUICtrl::ShowChosen()
{
    const MapObjectData* object = painter->currentSelectObjectItemData;
    editInterface->Mark(painter->currentSelectVegetationItemData, object);
    bool placesObject = painter->layoutType == EditoryLayoutType::Object && object;
    mapUtil->DrawGridHightLight(placesObject ? MapObject::AreaOf(*object) : Point::one);
}

// ---- painting

Point TerrainEditorUICtrl::CellUnderPointer() const
{
    const Camera* camera = CameraGestureMgr::Instance()->gameCamera;
    return layers->vegetationMap->WorldPosition2Coordinate(camera->ScreenToWorld(engine::Input::PointerPlace()));
}

// While painting or carrying, a touch does not scroll the map.
void TerrainEditorUICtrl::OnFingerDown(FingerMgrOperation, const engine::Gesture& gesture)
{
    bool paints = isEditorToggle->IsChosen(), carries = isCopyToggle->IsChosen();
    if (gesture.fingers > 1 || (!paints && !carries) || !layers->HasAppeared()) return painter->Release();
    FingerMgr::SetFingerMgrOperation(FingerMgrOperation::None);
    Point cell = CellUnderPointer();
    if (carries) {
        if (brushStyle == BrushStyle::None && !engine::Input::IsButtonHeld(rightButton)) painter->PickUpOrPutDown(cell);
        return;
    }
    ScriptableTool& chosen = toolbar->Chosen();
    if (dynamic_cast<TilePicker*>(&chosen)) {
        painter->Pick(cell);
        if (painter->layoutType == EditoryLayoutType::Purification)
            editInterface->SelectElement(painter->purificationLevel);
        if (painter->layoutType == EditoryLayoutType::SealLock) editInterface->SelectElement(painter->sealLockId);
        return ShowChosen();
    }
    if (brushStyle != BrushStyle::BoxUp) return Press(cell, chosen);
    boxStart = cell;
}

void TerrainEditorUICtrl::Press(Point cell, ScriptableTool& tool)
{
    // Boxes are drawn by a tool of their own, but erase when the eraser is chosen in the toolbar.
    bool erases = engine::Input::IsButtonHeld(rightButton) || dynamic_cast<Eraser*>(&toolbar->Chosen());
    painter->Press(cell, tool, erases);
    lineGridPoint = {-1, -1};
}

void TerrainEditorUICtrl::OnDrag(FingerMgrOperation, const engine::Gesture& gesture)
{
    auto start = std::exchange(boxStart, std::nullopt);
    if (start && gesture.fingers == 1) Press(*start, toolbar->Box());
    if (gesture.phase == engine::Gesture::Phase::Updated || !painter->IsPainting()) return;
    Debug::Log(gesture.phase == engine::Gesture::Phase::Started ? "编辑开始" : "编辑结束");
}

void TerrainEditorUICtrl::OnFingerUp(FingerMgrOperation, const engine::Gesture&)
{
    boxStart.reset();
    painter->Release();
    mapUtil->ClearLineList();
    lineGridPoint = {-1, -1};
}

void TerrainEditorUICtrl::Update()
{
    if (engine::Input::WentDown(engine::Key::G)) {
        Debug::Log("全部按下了");
        if (++keyDownCount % 4 == 0) SaveAllLeveData();
    }
    toolbar->ShowHistory(layers->CanUndo(), layers->CanRedo());
    const bool drawsBoxes = brushStyle == BrushStyle::BoxUp;
    if (!painter->IsPainting() && (drawsBoxes || FingerMgr::ReturnIsTouchOnUGUI(false))) return;
    Point cell = CellUnderPointer();
    if (cell == lineGridPoint) return;
    lineGridPoint = cell;
    mapUtil->MoveHighLight(cell);
    painter->Move(cell);
    if (isEditorToggle->IsChosen()) {
        ScriptableTool& tool = drawsBoxes ? toolbar->Box() : toolbar->Chosen();
        bool shows = !dynamic_cast<Fill*>(&tool);  // Fill has no preview: it looks at the map only when it is pressed
        const std::vector<Point> none;
        const std::vector<Point>& region = shows ? painter->Region(cell, tool) : none;
        mapUtil->DrawListLineGrid(region.size() > 1 ? region : none);
    }
    const MapGridGameData* record = layers->At(cell);
    if (record && !drawsBoxes) ShowCell(*record);
}

void TerrainEditorUICtrl::ShowCell(const MapGridGameData& record)
{
    mousePosText->SetText(Format("坐标: {0},{1}", record.x, record.y));
    terrainText->SetText(Format("地形: {0}", record.hasTerrain ? std::to_string(record.hasTerrain) : "没有地形"));

    auto tint = layers->TintOf({record.x, record.y});  // none while the layer of the ground is hidden
    if (!record.hasVegetation) {
        vegetationText->SetText("草地: 没有草地");
    } else if (tint) {
        vegetationText->SetText(Format("草地: {0} 色:{1}饱:{2}亮:{3}", record.hasVegetation, tint->hue,
                                       tint->saturation, tint->brightness));
    }

    const MapGridGameData* anchor = layers->ObjectOver({record.x, record.y});
    int32_t id = anchor ? anchor->entityId : 0;
    auto names = [](const MapObjectData& row) {
        return Format("{0}->{1}->{2}", row.id, row.standbyName, row.currentName);
    };
    entityText->SetText("物体: " +
                        (id ? About(id, TableDataMgr::GetSingleMapObjectData(id), names) : std::string("没有物体")));

    id = record.purificationLevel;
    auto need = [](const DeadLandData& row) { return Format("{0} (净化所需:{1})", row.id, row.pureNeed1); };
    deadText->SetText("死地: " +
                      (id ? About(id, TableDataMgr::GetSingleDeadLandData(id), need) : std::string("没有死地")));

    id = record.sealLockId;
    auto power = [](const MapUnlockData& row) { return Format("{0}(局龙之力:{1})", row.id, row.count); };
    lockText->SetText("锁定: " +
                      (id ? About(id, TableDataMgr::GetSingleMapUnlockData(id), power) : std::string("没有锁定")));
}

// ---- preview and colours

void TerrainEditorUICtrl::OnPreviewButtonClick()
{
    bool begins = editInterface->node->IsActive();
    isEditorToggle->Choose(false);
    isCopyToggle->Choose(false);
    for (Node* one : {editInterface->node, exitButton->node, isEditorToggle->node, isCopyToggle->node,
                      settingButton->node, showSettingObject, toolbar->node}) {
        one->SetActive(!begins);
    }
    layers->ShowAsPlayed(begins);
    if (begins) {
        mapUtil->DisableDraw();
        tileMapActiveSelfDict.clear();
        for (auto [toggle, layer] : Switches()) {
            tileMapActiveSelfDict.push_back(layer->node->IsActive());
            if (layer != layers->wallMap) layers->ShowLayer(*layer, layer != layers->purificationMap);
        }
    } else {
        mapUtil->EnableDraw();
        size_t next = 0;
        for (auto [toggle, layer] : Switches()) layers->ShowLayer(*layer, tileMapActiveSelfDict[next++]);
    }
}

void TerrainEditorUICtrl::OnTintGroundButtonClick(bool toNew)
{
    auto kind = engine::text::ToInt(vegetationInputFiled->Text());
    if (!kind) return ShowTipText("请输入 草皮ID");
    std::optional<TerrainEditorMap::Tint> tint;
    if (toNew) {
        auto hue = engine::text::ToInt(hueInputFiled->Text());
        auto saturation = engine::text::ToDouble(saturationInputFiled->Text());
        auto brightness = engine::text::ToDouble(brightnessInputFiled->Text());
        if (!hue || !saturation || !brightness) return ShowTipText("三个参数都不能为空  必须全部输入值");
        tint = {float(*hue), float(*saturation), float(*brightness)};
    }
    layers->BeginOperation();
    layers->TintGround(*kind, tint);
    layers->FinishOperation();
}

void TerrainEditorUICtrl::OnSealLockMultipleButtonClick()
{
    auto times = engine::text::ToDouble(sealLockInputFiled->Text());
    if (!times) return ShowTipText("请输入 锁定树林要变更的倍数");
    layers->BeginOperation();
    layers->TintCovers(float(*times));
    layers->FinishOperation();
}

void TerrainEditorUICtrl::ShowTipText(const std::string& text)
{
    tipFade.Kill();
    tipText->SetText(text);
    tipText->SetColor({});
    auto fade = [this] {
        tipFade.Kill();
        tipFade = Tweens::To(tipText, Alpha, 0, 0.5f).OnComplete(this, [this] { tipText->SetText(""); });
    };
    Timer::AddDelayFunc(0.5f, Alive(this, fade));
}

// ---- size

// Fits the grid's lines and the limits of the view to the map's size.
void TerrainEditorUICtrl::FitToMapSize()
{
    const int32_t width = layers->Width(), height = layers->Height();
    mapUtil->DrawMapGridLine(width, height);
    const float times = std::max(1.f, float(std::max(width, height)) / firstSize);
    CameraGestureMgr::Instance()->Init(5, {-60 * times, -10, 120 * times, 70 * times});
}

void TerrainEditorUICtrl::OnSettingButtonClick()
{
    settingObject->SetActive(true);
    sizeXInputFiled->SetText(std::to_string(layers->Width()));
    sizeYInputFiled->SetText(std::to_string(layers->Height()));
}

void TerrainEditorUICtrl::OnSettingOKButtonClick()
{
    auto width = engine::text::ToInt(sizeXInputFiled->Text()), height = engine::text::ToInt(sizeYInputFiled->Text());
    auto fits = [](const std::optional<int32_t>& side) {
        return side && *side >= smallestSide && *side <= largestSide;
    };
    if (!fits(width) || !fits(height)) return ShowTipText("请输入正确的尺寸！！！");
    layers->BeginOperation();
    layers->Resize(*width, *height);
    layers->FinishOperation();
    TerrainEditorMap::LogFaults(layers->Data());
    settingObject->SetActive(false);
}
