#include "engine/ui/VeliskWrapContent.h"

#include <cfloat>

#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Area.h"
#include "engine/scene/Template.h"
#include "engine/ui/Group.h"
#include "engine/ui/ScrollView.h"

namespace engine {

COMPONENT(VeliskWrapContent)

namespace {

constexpr float SCALE_MIN_SIZE = 0.2f;  // the smallest scale of a row in a gallery

}  // namespace

// ---- The same code serves all four directions. In each, Along(place) * Sign() grows towards the end of the list.

float VeliskWrapContent::Sign() const
{
    return direction == ScrollDirection::LeftToRight || direction == ScrollDirection::BottomToTop ? 1 : -1;
}

float VeliskWrapContent::Along(Vec2 v) const { return IsHorizontal() ? v.x : v.y; }

// Sets a place's coordinate on the scroll axis. `along` grows towards the end of the list.
Vec2 VeliskWrapContent::WithAlong(Vec2 place, float along) const
{
    (IsHorizontal() ? place.x : place.y) = along * Sign();
    return place;
}

// The part of a row that lies before its pivot, from 0 to 1.
float VeliskWrapContent::Lead() const { return Sign() > 0 ? Along(templatePivot) : 1 - Along(templatePivot); }

float VeliskWrapContent::ScrollLength() const
{
    return std::max(0.f, Along(content->area->Size()) - Along(viewPortSize));
}

Vec2 VeliskWrapContent::ContentOffset() const { return content->area->Anchored(); }

// ---- set-up

void VeliskWrapContent::Created() { InitializeWrapContent(); }

void VeliskWrapContent::OnTake()
{
    if (isInitialized) Listen();
}

void VeliskWrapContent::Listen()
{
    scrollView->moved.AddOnce(this, &VeliskWrapContent::OnScrolled);
    scrollView->dragBegan.AddOnce(this, &VeliskWrapContent::OnBeginDrag);
}

void VeliskWrapContent::InitializeWrapContent()
{
    if (isInitialized) return;
    isInitialized = true;
    scrollView = node->Get<engine::ScrollView>();
    content = scrollView->scrollContent;
    itemTemplate = content->Children().empty() ? nullptr : content->Children()[0];
    viewPortSize = node->area->Size();
    scrollView->horizontal = IsHorizontal();
    scrollView->vertical = !IsHorizontal();
    if (grid > 0) (IsHorizontal() ? row : column) = grid;
    row = std::max(row, 1);
    column = std::max(column, 1);
    supportChangeSize = PerLine() == 1;
    if (itemTemplate && itemTemplate->Get<VeliskWrapContentItem>()) {
        MeasureTemplate();
        itemTemplate->SetActive(false);
    } else {
        Log::Warning(Format(itemTemplate ? "The row of the list \"{0}\" has no class" : "The list \"{0}\" has no row",
                            node->Name()));
        itemTemplate = nullptr;
    }

    content->area->SetAnchored({});
    Vec2 edge = direction == ScrollDirection::RightToLeft   ? Vec2{1, 0.5f}
                : direction == ScrollDirection::LeftToRight ? Vec2{0, 0.5f}
                : direction == ScrollDirection::BottomToTop ? Vec2{0.5f, 0}
                                                            : Vec2{0.5f, 1};
    content->area->SetAnchors(IsHorizontal() ? Vec2{edge.x, 0} : Vec2{0, edge.y},
                              IsHorizontal() ? Vec2{edge.x, 1} : Vec2{1, edge.y});
    content->area->SetPivot(edge);
    content->area->SetSizeDelta({});
    Listen();
}

// The corner of the content at which the first row begins, as an anchor.
Vec2 VeliskWrapContent::Corner() const
{
    return {direction == ScrollDirection::RightToLeft ? 1.f : 0.f,
            direction == ScrollDirection::BottomToTop ? 0.f : 1.f};
}

void VeliskWrapContent::MeasureTemplate()
{
    Area& area = *itemTemplate->area;
    templateName = itemTemplate->Name();
    templatePivot = area.Pivot();
    itemSize = area.Size();
    // Rows are anchored to the corner, so the template's position is measured from there as well.
    Vec2 min = area.AnchorMin(), max = area.AnchorMax();
    area.SetAnchors(Corner(), Corner(), Area::Keep::Place);
    templateAnchoredPosition = area.Anchored();
    area.SetAnchors(min, max, Area::Keep::Place);
}

// ---- places and sizes of all data rows

void VeliskWrapContent::RefreshWrapContent(int32_t count, bool forceUpdateData)
{
    if (count < 0 || !itemTemplate) return;
    if (count != dataCount || forceUpdateData) {
        dataCount = count;
        viewPortSize = node->area->Size();
        BuildSizes();
        BuildPositions();
        BuildContentSize();
        MoveTo(Clamp(Along(ContentOffset()) * Sign(), -ScrollLength(), 0));
    }
    UpdateView(true);
    if (useGalleryMode) ForceRefreshItemForGallery();
}

void VeliskWrapContent::BuildSizes()
{
    rowSizes.assign(size_t(dataCount), itemSize);
    if (!supportChangeSize || Event_OnCalculateItemSize.Empty()) return;
    for (int32_t i = 0; i < dataCount; i++) {
        rowSizes[size_t(i)] = Event_OnCalculateItemSize.Raise(i).value_or(itemSize);
    }
}

void VeliskWrapContent::BuildPositions()
{
    float lead = Lead(), gap = Along(spacing);
    float start = float(direction == ScrollDirection::LeftToRight   ? paddingLeft
                        : direction == ScrollDirection::RightToLeft ? paddingRight
                        : direction == ScrollDirection::BottomToTop ? paddingBottom
                                                                    : paddingTop);
    bool singleLine = row == 1 && column == 1;
    int32_t perLine = PerLine();
    Vec2 cell = itemSize + spacing;

    rowPositions.resize(size_t(dataCount));
    float begin = start;
    for (int32_t i = 0; i < dataCount; i++) {
        if (!singleLine) begin = start + Along(cell) * float(i / perLine);
        float size = Along(singleLine ? rowSizes[size_t(i)] : itemSize);
        // Only the coordinate across the scroll axis counts here. WithAlong replaces the other.
        Vec2 across{templateAnchoredPosition.x + cell.x * float(i % perLine) + float(paddingLeft),
                    templateAnchoredPosition.y - cell.y * float(i % perLine) - float(paddingTop)};
        rowPositions[size_t(i)] = WithAlong(across, begin + size * lead);
        begin += size + gap;
    }
    BuildReaches();
}

void VeliskWrapContent::BuildContentSize()
{
    float length = float(IsHorizontal() ? paddingLeft + paddingRight : paddingTop + paddingBottom);
    if (supportChangeSize) {
        for (Vec2 size : rowSizes) length += Along(size);
        length += Along(spacing) * float(dataCount - 1);
    } else {
        int32_t lines = (dataCount + PerLine() - 1) / PerLine();
        length += Along(itemSize) * float(lines) + Along(spacing) * float(lines - 1);
    }
    content->area->SetSizeDelta(IsHorizontal() ? Vec2{length, 0} : Vec2{0, length});
}

// ---- which rows are in view

// Fills two lists: reachedUpTo[i] is the furthest end of the rows 0 to i, and begunFrom[i] the nearest beginning of the
// rows from i on. Both are sorted even if rows have different sizes, so a binary search quickly finds the rows in view
// among ten thousand.
void VeliskWrapContent::BuildReaches()
{
    // The part of a row behind its pivot. Rows have their pivot in the middle; with another one, only lists from left
    // to right are exact.
    float behind = direction == ScrollDirection::LeftToRight ? 1 - templatePivot.x : Along(templatePivot);
    reachedUpTo.resize(size_t(dataCount));
    begunFrom.resize(size_t(dataCount));
    float reached = -FLT_MAX, begun = FLT_MAX;
    for (size_t i = 0; i < reachedUpTo.size(); i++) {
        float end = Along(rowPositions[i]) * Sign() + Along(rowSizes[i]) * behind;
        reachedUpTo[i] = reached = std::max(reached, end);
    }
    for (size_t i = begunFrom.size(); i-- > 0;) {
        float begin = Along(rowPositions[i]) * Sign() - Along(rowSizes[i]) * Along(templatePivot);
        begunFrom[i] = begun = std::min(begun, begin);
    }
}

// If all rows lie before the view, or all behind it, FirstVisible and LastVisible give the ends of the whole list.
int32_t VeliskWrapContent::FirstVisible() const
{
    float begin = -Along(ContentOffset()) * Sign();
    auto found = std::lower_bound(reachedUpTo.begin(), reachedUpTo.end(), begin);
    return found == reachedUpTo.end() ? 0 : int32_t(found - reachedUpTo.begin());
}

int32_t VeliskWrapContent::LastVisible() const
{
    float end = Along(viewPortSize) - Along(ContentOffset()) * Sign();
    auto behind = std::upper_bound(begunFrom.begin(), begunFrom.end(), end);
    return behind == begunFrom.begin() ? dataCount - 1 : int32_t(behind - begunFrom.begin()) - 1;
}

void VeliskWrapContent::UpdateView(bool refillAll)
{
    int32_t start = FirstVisible(), end = LastVisible();
    int32_t count = std::clamp(end - start + 1, 0, dataCount);
    SetActiveRowCount(count);
    if (count > 0) BindRows(start, end, refillAll);
}

void VeliskWrapContent::SetActiveRowCount(int32_t wanted)
{
    while (int32_t(rowsInView.size()) > wanted) {
        auto leaving = moveDirection == MoveDirection::Forward ? rowsInView.begin() : std::prev(rowsInView.end());
        VeliskWrapContentItem* item = leaving->second;
        rowsInView.erase(leaving);
        item->node->SetActive(false);
        hiddenRows.push_back(item);
    }
    auto activeCount = [&] { return int32_t(rowsInView.size() + freeRows.size()); };
    while (activeCount() < wanted && !hiddenRows.empty()) {
        VeliskWrapContentItem* item = hiddenRows.front();
        hiddenRows.pop_front();
        item->node->SetActive(true);
        freeRows.push_back(item);
    }
    while (activeCount() < wanted) {
        VeliskWrapContentItem* item = MakeRow();
        freeRows.push_back(item);
        Event_OnCreateWrapContentItem.Raise(item->node);
    }
}

VeliskWrapContentItem* VeliskWrapContent::MakeRow()
{
    Node* made = Templates::Copy(itemTemplate, content);
    made->SetActive(true);
    made->area->SetAnchors(Corner(), Corner(), Area::Keep::Place);
    auto* item = made->Get<VeliskWrapContentItem>();
    item->Event_OnWrapContentItemSizeChanged.Add(this, &VeliskWrapContent::OnItemSizeChanged);
    return item;
}

void VeliskWrapContent::BindRows(int32_t start, int32_t end, bool refillAll)
{
    // This is a copy, because filling a row may change the list.
    std::vector<std::pair<int32_t, VeliskWrapContentItem*>> bound(rowsInView.begin(), rowsInView.end());
    for (auto [index, item] : bound) {
        if (index < start || index > end) {
            rowsInView.erase(index);
            freeRows.push_back(item);
            continue;
        }
        item->node->area->SetAnchored(rowPositions[size_t(index)]);
        if (refillAll || forceRefresh) Refill(*item, index);
    }
    for (int32_t index = start; index <= end && index < dataCount; index++) {
        if (rowsInView.contains(index) || freeRows.empty()) continue;
        VeliskWrapContentItem* item = freeRows.front();
        freeRows.pop_front();
        item->node->area->SetAnchored(rowPositions[size_t(index)]);
        item->node->SetName(Format("{0}_{1}", templateName, index));
        rowsInView[index] = item;
        Refill(*item, index);
    }
}

void VeliskWrapContent::Refill(VeliskWrapContentItem& item, int32_t index)
{
    item.SetIndex(index);
    if (useGalleryMode) item.SetSize(rowSizes[size_t(index)]);
    Event_OnRefreshWrapContentItem.Raise(item.node, index);
}

VeliskWrapContentItem* VeliskWrapContent::GetItem(int32_t index) const
{
    auto at = rowsInView.find(index);
    return at == rowsInView.end() ? nullptr : at->second;
}

std::vector<VeliskWrapContentItem*> VeliskWrapContent::ItemList() const
{
    std::vector<VeliskWrapContentItem*> items;
    for (auto [index, item] : rowsInView) items.push_back(item);
    return items;
}

void VeliskWrapContent::Clear()
{
    for (auto [index, item] : std::exchange(rowsInView, {})) item->node->Destroy();
    for (VeliskWrapContentItem* item : std::exchange(hiddenRows, {})) item->node->Destroy();
    for (VeliskWrapContentItem* item : std::exchange(freeRows, {})) item->node->Destroy();
    rowPositions.clear();
    rowSizes.clear();
    reachedUpTo.clear();
    begunFrom.clear();
    dataCount = 0;
}

// ---- scrolling

void VeliskWrapContent::OnBeginDrag()
{
    Tweens::Kill(this);  // ends an animated move, because the player scrolls now
    Event_OnBeginDrag.Raise();
}

void VeliskWrapContent::OnScrolled(Vec2 position)
{
    Vec2 step = ContentOffset() - lastContentPosition;
    if (std::abs(step.x) < 0.01f && std::abs(step.y) < 0.01f) return;
    lastContentPosition = ContentOffset();

    auto same = [](float a, float b) { return RoundEven(a, 2) == RoundEven(b, 2); };
    if (jugeDrag && same(position.x, lastScrollRectPercent.x) && same(position.y, lastScrollRectPercent.y)) {
        isScrollStop = true;
        return;
    }
    isScrollStop = false;
    float now = Along(position), last = Along(lastScrollRectPercent);
    bool backward = Sign() > 0 ? now < last : now >= last;
    moveDirection = backward ? MoveDirection::Backward : MoveDirection::Forward;
    lastScrollRectPercent = position;
    if (useGalleryMode) UpdateGallery();
    UpdateView(false);
    Event_OnScrolling.Raise();
}

void VeliskWrapContent::OnItemSizeChanged(int32_t index, Vec2 size)
{
    if (!supportChangeSize || index < 0 || index >= dataCount) return;
    if (rowSizes[size_t(index)] == size) return;
    rowSizes[size_t(index)] = size;
    BuildContentSize();
    BuildPositions();
    sizeChanged = true;
}

void VeliskWrapContent::Update()
{
    isScrollStop = true;  // OnScrolled sets it to false if the list moves in this frame
    if (!std::exchange(sizeChanged, false)) return;
    UpdateView(false);
}

void VeliskWrapContent::Disabled() { Tweens::Kill(this); }  // ends an animated move

// ---- the gallery: rows shrink and fade with their distance from the middle

float VeliskWrapContent::GalleryEdgeScale() const { return std::max(galleryItemScaleCurve.At(1), SCALE_MIN_SIZE); }

void VeliskWrapContent::UpdateGallery()
{
    float half = Along(viewPortSize) / 2;
    float viewMiddle = half * Sign() - Along(ContentOffset());
    rowSizes.assign(size_t(dataCount), itemSize * GalleryEdgeScale());
    for (auto [index, item] : rowsInView) {
        float rowMiddle = Along(item->Position()) + Along(item->Size()) * 0.5f * (Along(templatePivot) - 0.5f);
        float distance = half > 0 ? (rowMiddle - viewMiddle) / half : 0;
        item->relativePosToCenter = distance;
        float part = Clamp01(std::abs(distance));
        item->Scale(std::max(galleryItemScaleCurve.At(part), SCALE_MIN_SIZE));
        rowSizes[size_t(index)] = item->Size();
        item->node->GetOrAdd<Group>()->alpha = galleryItemAlphaCurve.At(part);
    }
    BuildContentSize();
    BuildPositions();
}

void VeliskWrapContent::ForceRefreshItemForGallery()
{
    // Sizes depend on places and places on sizes. After ten passes both have settled.
    for (int pass = 0; pass < 10; pass++) {
        UpdateGallery();
        UpdateView(false);
    }
}

// ---- moving to a row

std::optional<float> VeliskWrapContent::BeginTarget(int32_t index) const
{
    if (index < 0 || size_t(index) >= rowPositions.size()) return {};
    if (useGalleryMode) return -float(index) * GalleryEdgeScale() * Along(itemSize);
    float begin = Along(rowPositions[size_t(index)]) * Sign() - Along(rowSizes[size_t(index)]) * Lead();
    // A horizontal list leaves half of its padding free before the row.
    int32_t margin = direction == ScrollDirection::LeftToRight   ? paddingLeft / 2
                     : direction == ScrollDirection::RightToLeft ? paddingRight / 2
                                                                 : 0;
    return float(margin) - begin;
}

std::optional<float> VeliskWrapContent::CenterTarget(int32_t index) const
{
    std::optional<float> begin = BeginTarget(index);
    if (!begin) return {};
    if (useGalleryMode) return GalleryCenterTarget(index);
    float size = Along(rowSizes[size_t(index)]);
    // Rows have their pivot in the middle, so the share is a half either way.
    float share = IsHorizontal() ? 1 - Lead() : Lead();
    return Clamp(*begin + Along(viewPortSize) / 2 - size * share, -ScrollLength(), 0);
}

// The content's position that puts a row into the middle of a gallery. The middle row has its full width, and rows
// outside the view have the smallest one.
float VeliskWrapContent::GalleryCenterTarget(int32_t index) const
{
    if (!IsHorizontal()) {
        Log::Error("VeliskWrapContent 尚未实现的Feature");
        return 0;
    }
    float half = viewPortSize.x / 2, edgeWidth = GalleryEdgeScale() * itemSize.x;
    float covered = itemSize.x;
    int32_t beside = 0;
    while (viewPortSize.x > covered && edgeWidth > 0) {
        beside++;
        // The width of the next row depends on its place, and its place on its width. Each step comes closer to both.
        float width = itemSize.x / 2;
        auto widthThere = [&] { return itemSize.x * galleryItemScaleCurve.At((covered + width) / 2 / half); };
        for (int step = 0; step < 16 && std::abs(widthThere() - width) > 1; step++) width = (width + widthThere()) / 2;
        covered += 2 * std::max(width, edgeWidth);
    }
    return -(covered - viewPortSize.x) / 2 - edgeWidth * float(std::max(index - beside, 0));
}

void VeliskWrapContent::MoveTo(float target) { content->area->SetAnchored(WithAlong(ContentOffset(), target)); }

Vec2 VeliskWrapContent::JumpTo(std::optional<float> target)
{
    Tweens::Kill(this);
    scrollView->Stop();
    if (!target) return ContentOffset();
    MoveTo(*target);
    UpdateView(false);
    return ContentOffset();
}

Vec2 VeliskWrapContent::MoveToTargetPosition(int32_t index, bool)
{
    std::optional<float> target = BeginTarget(index);
    if (target) target = Clamp(*target, -ScrollLength(), 0);
    return JumpTo(target);
}

Vec2 VeliskWrapContent::MoveTargetToCenter(int32_t index) { return JumpTo(CenterTarget(index)); }

Tween VeliskWrapContent::MoveAnimated(std::optional<float> target, float shortest, float longest)
{
    if (!target) return {};
    Vec2 end = WithAlong(ContentOffset(), *target);
    float views = Along(viewPortSize) > 0 ? std::abs(Along(end - ContentOffset())) / Along(viewPortSize) : 0;
    Tweens::Kill(this);
    scrollView->Stop();
    return Tweens::Value(
               this, [this] { return ContentOffset(); }, [this](Vec2 place) { content->area->SetAnchored(place); }, end,
               Clamp(views * 4, shortest, longest))
        .OnUpdate(this, [this] { UpdateView(false); });
}

Tween VeliskWrapContent::MoveToTargetPositionAnimated(int32_t index, bool)
{
    std::optional<float> target = BeginTarget(index);
    if (target) target = Clamp(*target, -ScrollLength(), 0);
    return MoveAnimated(target, 0.1f, 0.2f);
}

Tween VeliskWrapContent::MoveTargetToCenterAnimated(int32_t index)
{
    return MoveAnimated(CenterTarget(index), 0.3f, 1);
}

}  // namespace engine
