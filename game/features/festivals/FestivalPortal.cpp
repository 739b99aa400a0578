#include "game/features/festivals/FestivalPortal.h"

#include "game/features/festivals/MajorFestivalsChapterModel.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/MapMgr.h"

COMPONENT(FestivalPortal)

void FestivalPortal::Created()
{
    protalSprite = node->Find("80401")->Get<SpriteView>();
    protalEffect = node->Find("PortalEffect");
}

void FestivalPortal::OnTake()
{
    ProtalStatusChange(MajorFestivalsChapterModel::CanEnterNext());
    MajorFestivalsModel::Event_MajorFestivalsLevel().Add(
        this, [this](int32_t) { NextChapterChanged(MajorFestivalsChapterModel::CanEnterNext()); });
}

void FestivalPortal::NextChapterChanged(bool isOpen)
{
    CameraGestureMgr* camera = CameraGestureMgr::Instance();
    if (portalIsOn || !isOpen || !camera || MapMgr::IsMapInitialzeLoading()) return ProtalStatusChange(isOpen);
    if (!opening.Running()) opening = Run(OpenInSight());
}

Routine FestivalPortal::OpenInSight()
{
    co_await Until(CameraGestureMgr::IsFree);
    auto arrived = [this] { ProtalStatusChange(true); };
    CameraGestureMgr::Instance()->MoveCamera(node->WorldPosition(), 0.2f, Alive(this, arrived));
}

void FestivalPortal::ProtalStatusChange(bool isOn)
{
    portalIsOn = isOn;
    protalSprite->SetSprite(Sprites::Get(isOn ? "80401_no" : "80401_off"));
    protalEffect->SetActive(isOn);
}
