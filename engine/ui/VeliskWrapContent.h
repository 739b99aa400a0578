#pragma once
#include <deque>
#include <functional>
#include <map>
#include <vector>

#include "engine/core/Event.h"
#include "engine/motion/Curve.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "engine/ui/ScrollDirection.h"
#include "engine/ui/VeliskWrapContentItem.h"

namespace engine {

class Area;
class ScrollView;

enum class MoveDirection { Forward, Backward };

// A list or grid that shows any number of data rows with as many row objects as fit into view. The owner says how many
// rows there are and fills each one when it is asked to:
//     content->Rows<MailItem>([](MailItem& row, int index) { row.SetData(MailModel::Mails()[index]); });
//     content->RefreshWrapContent(MailModel::Mails().size(), true);
// Whoever comes back to it finds it at its beginning, or where its owner moves it.
class VeliskWrapContent : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void OnTake() override;
    void Update() override;
    void Disabled() override;

    // Runs once, at the list's creation or before; calling it again changes nothing.
    void InitializeWrapContent();
    // Sets the number of rows and fills what is in view. Forced, it also works out all places anew.
    void RefreshWrapContent(int32_t count, bool forceUpdateData);
    void Clear();

    // Joins the two events: `fill` gets the row's own class.
    template <class Row, class F>
    void Rows(F fill)
    {
        Event_OnRefreshWrapContentItem.Set(nullptr, [fill](Node* row, int32_t index) {
            if (Row* one = row->Get<Row>()) fill(*one, index);
        });
    }

    VeliskWrapContentItem* GetItem(int32_t index) const;
    std::vector<VeliskWrapContentItem*> ItemList() const;

    // Scroll until a row is at the beginning or in the middle of the view. They return the content's new place; for an
    // index that the list does not have, nothing moves.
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
    Event<Vec2(int32_t)> Event_OnCalculateItemSize;  // for rows of different sizes in a single line

    // Set by the template.
    ScrollDirection direction = ScrollDirection::TopToBottom;
    bool keepsPlace = false;   // the player finds it as he left it
    bool forceRefresh = true;  // every step of scrolling fills all rows in view, not only those that entered it
    Vec2 spacing;
    int32_t paddingLeft = 0, paddingRight = 0, paddingTop = 0, paddingBottom = 0;
    int32_t row = 1, column = 1;
    int32_t grid = 0;  // how many rows stand side by side: `row` of a horizontal list, `column` of a vertical one
    bool useGalleryMode = false;
    bool jugeDrag = false;  // a scroll step too small to see counts as standing still
    Curve galleryItemScaleCurve, galleryItemAlphaCurve;

private:
    bool IsHorizontal() const { return direction <= ScrollDirection::RightToLeft; }
    float Sign() const;
    float Along(Vec2 v) const;
    Vec2 WithAlong(Vec2 place, float along) const;
    float Lead() const;
    float Longest() const;  // how far the content can be scrolled
    Vec2 Corner() const;

    void Listen();
    void PlaceTemplate();
    void BuildSizes();
    void BuildPositions();
    void BuildContentSize();
    void BuildReaches();

    int32_t FirstVisible() const;
    int32_t LastVisible() const;
    void UpdateView(bool refillAll);
    void SetLiveRows(int32_t wanted);
    VeliskWrapContentItem* MakeRow();
    void BindRows(int32_t start, int32_t end, bool refillAll);
    void Refill(VeliskWrapContentItem& item, int32_t index);

    void OnBeginDrag();
    void OnScrolled(Vec2 position);
    void OnItemSizeChanged(int32_t index, Vec2 size);
    float GalleryRest() const;  // the scale of rows far from the middle
    void UpdateGallery();

    std::optional<float> BeginTarget(int32_t index) const;
    std::optional<float> CenterTarget(int32_t index) const;
    float GalleryCenterTarget(int32_t index) const;
    void MoveTo(float target);
    Vec2 JumpTo(std::optional<float> target);
    Tween MoveAnimated(std::optional<float> target, float shortest, float longest);

    int32_t dataCount = 0;
    std::map<int32_t, VeliskWrapContentItem*> usingWrapContentItemList;
    std::deque<VeliskWrapContentItem*> willUsingWrapContentItemList;  // active, waiting for a data row
    std::deque<VeliskWrapContentItem*> recycledWrapContentItemList;
    std::vector<Vec2> wrapContentItemPositionDic, wrapContentItemSizeDic;
    std::vector<float> reachedUpTo, begunFrom;

    Node* itemTemplate = nullptr;
    Node* content = nullptr;
    engine::ScrollView* scrollView = nullptr;
    std::string templateName;
    Vec2 templateAnchoredPosition, templatePivot, itemSize, viewPortSize;
    Vec2 lastScrollRectPercent, lastContentPosition;
    MoveDirection moveDirection = MoveDirection::Forward;
    bool supportChangeSize = false, isInitailized = false, isScrollStop = true, sizeChanged = false;
};

using ListView = VeliskWrapContent;

}  // namespace engine
