#pragma once
#include <deque>
#include <functional>
#include <map>
#include <vector>

#include "engine/core/Event.h"
#include "engine/motion/Curve.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"
#include "engine/ui/ScrollDirection.h"
#include "engine/ui/VeliskWrapContentItem.h"

namespace engine {

class ScrollView;

enum class MoveDirection { Forward, Backward };

// A list or grid that shows any number of data rows with as many row objects as fit into view. The owner says how many
// rows there are and fills each one when it is asked to:
//     content->Rows<MailItem>([](MailItem& row, int index) { row.Show(MailModel::MailDataList()[index], false); });
//     content->RefreshWrapContent(MailModel::MailDataList().size(), true);
// A list that is shown again is still scrolled to where the player left it.
class VeliskWrapContent : public Component {
public:
    void Created() override;
    void OnTake() override;
    void Update() override;
    void Disabled() override;

    // Runs when the list is created. Code that needs the list earlier can call it before; further calls do nothing.
    void InitializeWrapContent();
    // Sets the number of rows and fills those in view. With forceUpdateData the sizes and places of all rows are worked
    // out again even if their number is the same.
    void RefreshWrapContent(int32_t count, bool forceUpdateData);
    void Clear();

    // Sets the function that fills a row. It gets the row as an object of the class `Row`, and replaces all handlers of
    // Event_OnRefreshWrapContentItem.
    template <class Row, class F>
    void Rows(F fill)
    {
        Event_OnRefreshWrapContentItem.Set(nullptr, [fill](Node* row, int32_t index) {
            if (Row* one = row->Get<Row>()) fill(*one, index);
        });
    }

    VeliskWrapContentItem* GetItem(int32_t index) const;  // null unless that row is in view
    std::vector<VeliskWrapContentItem*> ItemList() const;

    // Scroll until a row is at the beginning or in the middle of the view; `isBeginOrEnd` has no effect. Those without
    // animation return the content's new place. For an index that the list does not have, nothing moves.
    Vec2 MoveToTargetPosition(int32_t index, bool isBeginOrEnd = true);
    Tween MoveToTargetPositionAnimated(int32_t index, bool isBeginOrEnd = true);
    Vec2 MoveTargetToCenter(int32_t index);
    Tween MoveTargetToCenterAnimated(int32_t index);
    void ForceRefreshItemForGallery();

    ScrollDirection Direction() const { return direction; }
    Node* Content() const { return content; }
    Vec2 ContentOffset() const;
    engine::ScrollView* ScrollView() const { return scrollView; }
    bool UseGalleryMode() const { return useGalleryMode; }
    bool IsScrollStop() const { return isScrollStop; }
    void SetIsScrollStop(bool stopped) { isScrollStop = stopped; }

    Event<Node*> Event_OnCreateWrapContentItem;
    Event<Node*, int32_t> Event_OnRefreshWrapContentItem;
    Event<> Event_OnScrolling;
    Event<> Event_OnBeginDrag;
    // Gives the size of each row, for lists with one row in each line and rows of different sizes.
    Event<Vec2(int32_t)> Event_OnCalculateItemSize;

    // Set by the template.
    ScrollDirection FIELD(direction) = ScrollDirection::TopToBottom;
    bool FIELD(forceRefresh) = true;  // every step of scrolling fills all rows in view, not only those that entered it
    Vec2 FIELD(spacing);
    int32_t FIELD(paddingLeft) = 0, FIELD(paddingRight) = 0, FIELD(paddingTop) = 0, FIELD(paddingBottom) = 0;
    int32_t FIELD(row) = 1, FIELD(column) = 1;
    // How many rows stand side by side. Sets `row` in a horizontal list, `column` in a vertical one; 0 sets neither.
    int32_t FIELD(grid) = 0;
    bool FIELD(useGalleryMode) = false;  // rows shrink and fade with their distance from the middle of the view
    bool FIELD(jugeDrag) = false;        // rows are updated only after scrolling by about 1 % of the list
    // Always 1, unless the template sets them.
    Curve FIELD(galleryItemScaleCurve) = {{0, 1}}, FIELD(galleryItemAlphaCurve) = {{0, 1}};

private:
    bool IsHorizontal() const { return direction <= ScrollDirection::RightToLeft; }
    int32_t PerLine() const { return IsHorizontal() ? row : column; }  // how many rows stand across the scroll axis
    float Sign() const;
    float Along(Vec2 v) const;
    Vec2 WithAlong(Vec2 place, float along) const;
    float Lead() const;
    float ScrollLength() const;  // how far the content can be scrolled
    Vec2 Corner() const;

    void Listen();
    void MeasureTemplate();
    void BuildSizes();
    void BuildPositions();
    void BuildContentSize();
    void BuildReaches();

    int32_t FirstVisible() const;
    int32_t LastVisible() const;
    void UpdateView(bool refillAll);
    void SetActiveRowCount(int32_t wanted);
    VeliskWrapContentItem* MakeRow();
    void BindRows(int32_t start, int32_t end, bool refillAll);
    void Refill(VeliskWrapContentItem& item, int32_t index);

    void OnBeginDrag();
    void OnScrolled(Vec2 position);
    void OnItemSizeChanged(int32_t index, Vec2 size);
    float GalleryEdgeScale() const;  // the scale of rows far from the middle
    void UpdateGallery();

    std::optional<float> BeginTarget(int32_t index) const;
    std::optional<float> CenterTarget(int32_t index) const;
    float GalleryCenterTarget(int32_t index) const;
    void MoveTo(float target);
    Vec2 JumpTo(std::optional<float> target);
    Tween MoveAnimated(std::optional<float> target, float shortest, float longest);

    int32_t dataCount = 0;
    std::map<int32_t, VeliskWrapContentItem*> rowsInView;
    std::deque<VeliskWrapContentItem*> freeRows;  // active row objects without a data row
    std::deque<VeliskWrapContentItem*> hiddenRows;
    std::vector<Vec2> rowPositions, rowSizes;
    std::vector<float> reachedUpTo, begunFrom;  // see BuildReaches

    Node* itemTemplate = nullptr;
    Node* content = nullptr;
    engine::ScrollView* scrollView = nullptr;
    std::string templateName;
    Vec2 templateAnchoredPosition, templatePivot, itemSize, viewPortSize;
    Vec2 lastScrollRectPercent, lastContentPosition;
    MoveDirection moveDirection = MoveDirection::Forward;
    bool supportChangeSize = false, isInitialized = false, isScrollStop = true, sizeChanged = false;
};

using ListView = VeliskWrapContent;

}  // namespace engine
