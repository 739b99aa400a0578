#include "game/map/merge/MergePreview.h"

#include "engine/core/Game.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/DragOutline.h"
#include "game/map/merge/MergeGroup.h"
#include "game/map/merge/MergeMgr.h"
#include "game/map/merge/ObjectDrop.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/MapObjectRows.h"

using engine::ToText;

namespace {

constexpr size_t tipFrom = 6;  // members from which on a bubble shows their number; fewer are easily counted

struct State {
    MergeGroup group;
    std::vector<Vec3> freePlaces;  // positions of free members before the preview moved them
    DragOutlines outlines;
    Ref<Node> tip;
};
PerGame<State> S;

void ShowMergeTip(Vec3 place, size_t count)
{
    State& s = S();
    if (!s.tip) s.tip = Templates::Make("MergeTip", Scene::Root());
    s.tip->SetPosition(place + Vec3(0, 2));
    s.tip->SetScale(CameraGestureMgr::Instance()->CanvasUnit());
    s.tip->GetWithin<Label>()->SetText(ToText(count));
    Tweens::To(s.tip->Find("bubble"), Scale, 1, 0.2f).From(0).Ease(Ease::OutBack);
}

// Ends what an object does, and what dragons do at it, before it may merge. A dragon that the player drags only lays
// down what it carries.
void ReadyMergeClearAssociation(MapObject& object)
{
    if (object.IsMonster() && object.IsDraged()) {
        return object.harvester.UnloadingCollectObject(object.node->WorldPosition());
    }
    if (object.IsMonster()) return object.SwitchStatusToIdle();
    object.harvest.CollectInterrupt(true);
}

void OutlineCells(const MapObject& member)
{
    for (const MapGrid* cell : member.staticMapGridList) {
        S().outlines.Add(*cell, DragOutline::CAN_MOVE_CAN_MERGE);
    }
}

void LeanIn(const MapObject& dragged)
{
    State& s = S();
    Vec3 target = MapCells::GetWorldPosByPoint(s.group.target->point);
    float reach = dragged.IsMonster() ? MergeMgr::MOVE_RATE - MergeMgr::MOVE_OFFSET : MergeMgr::MOVE_RATE;
    for (size_t i = 1; i < s.group.members.size(); i++) {
        MapObject& member = *s.group.members[i];
        if (!dragged.BasicData().detachGrid) member.node->SetPosition(MapCells::GetWorldPosByPoint(member.StaticPos()));
        member.animation.PutDown();  // softly ends its idle animation
        AnimMgr::InSituMovement(member, target, reach, MergeMgr::IN_SITU_MOVE_TIME, MergeMgr::MOVE_EASE);
    }
    for (const Ref<MapObject>& other : s.group.inTheWay) {
        other->SlideTo(other->node->Position() - Vec3(MergeMgr::MOVE_OFFSET, 0), 0.2f);
    }
    if (s.group.members.size() >= tipFrom) ShowMergeTip(target, s.group.members.size());
}

}  // namespace

bool MergePreview::Show(MapObject& object, MapGrid* grid)
{
    CancelMoveAnimation();
    MergeMgr::BeginChain(object);
    auto group = MergeGroup::Find(object, grid);
    if (!group) return false;

    State& s = S();
    s.group = std::move(*group);
    for (const Ref<MapObject>& member : s.group.members) {
        if (object.BasicData().detachGrid) s.freePlaces.push_back(member->node->Position());
        ReadyMergeClearAssociation(*member);
        if (member.Get() == &object) continue;
        member->SwitchStatus(StatusName::MergeAnimationStatus);
        OutlineCells(*member);
    }
    LeanIn(object);
    return true;
}

bool MergePreview::IsShown() { return !S().group.members.empty(); }

void MergePreview::CancelMoveAnimation()
{
    State& s = S();
    HideMergeTip();
    RecycleAllMergeOutLine();
    MergeGroup group = std::exchange(s.group, {});
    std::vector<Vec3> freePlaces = std::exchange(s.freePlaces, {});
    for (size_t i = 1; i < group.members.size(); i++) {
        MapObject* member = group.members[i].Get();
        if (!member || member->currentMergeState == MergeState::MergeAnimation) continue;
        member->SwellTo(1, MergeMgr::BACK_ORIPOS_TIME);
        if (i < freePlaces.size()) {
            member->StopSliding();
            member->node->SetPosition(freePlaces[i]);
        } else {
            member->SlideTo(MapCells::GetWorldPosByPoint(member->StaticPos()), MergeMgr::BACK_ORIPOS_TIME);
        }
        if (member->CurrentStatus() == StatusName::MergeAnimationStatus) member->SwitchStatus(StatusName::Idle);
    }
    for (const Ref<MapObject>& other : group.inTheWay) {
        if (other) ObjectDrop::ReturnToCell(*other);
    }
}

void MergePreview::HideMergeTip()
{
    if (Node* tip = S().tip.Get()) tip->Destroy();
    S().tip = {};
}

void MergePreview::RecycleAllMergeOutLine() { S().outlines.Clear(); }
