#include "game/map/input/CameraGestureConfig.h"

#include "game/map/input/CameraGestureMgr.h"

COMPONENT(CameraGestureConfig)

namespace {

struct Setting {
    const char* caption;
    float lowest, highest;
    float CameraGestureMgr::* value;
};
constexpr Setting settings[] = {
    {"设置摄像机视野最大值", 1, 12, &CameraGestureMgr::maxOrthographicSize},
    {"设置摄像机视野最小值", 1, 12, &CameraGestureMgr::minOrthographicSize},
    {"设置缩放速度, 越大缩放越快", 0, 2, &CameraGestureMgr::pinchSpeed},
    {"视野达到极限时回弹的速度， 越大回弹时间越久", 0, 1, &CameraGestureMgr::correctOrthographicSizeTime},
    {"到达边界回弹的速度， 越大回弹时间越久", 0, 1, &CameraGestureMgr::correctPosTime},
    {"松开手后移动的插值，越大停下的越快", 0, 20, &CameraGestureMgr::moveLerpStrenth},
};
constexpr Rect testRange{-3, -5, 10, 10};

}  // namespace

void CameraGestureConfig::OnCreate()
{
    for (VeliskSlider* slider : sliders) slider->Event_OnValueChanged.Add(this, [this](float) { SetOrthographic(); });
}

void CameraGestureConfig::OnShow()
{
    for (size_t i = 0; i < std::size(settings); i++) {
        const Setting& one = settings[i];
        float value = CameraGestureMgr::Instance()->*one.value;
        sliders[i]->SetValueWithOutAnimation(engine::Clamp((value - one.lowest) / (one.highest - one.lowest), 0, 1));
        WriteCaption(i, value);
    }
}

void CameraGestureConfig::WriteCaption(size_t setting, float value)
{
    captions[setting]->SetText(Format("{0}{1:0.##}", settings[setting].caption, value));
}

void CameraGestureConfig::SetOrthographic()
{
    CameraGestureMgr& camera = *CameraGestureMgr::Instance();
    for (size_t i = 0; i < std::size(settings); i++) {
        const Setting& one = settings[i];
        float value = one.lowest + sliders[i]->Value() * (one.highest - one.lowest);
        camera.*one.value = value;
        WriteCaption(i, value);
    }
    // Puts the camera into a small test range. There, the largest size from the sliders becomes the smallest, and the
    // range itself limits the largest.
    camera.Init(camera.maxOrthographicSize, testRange);
}
