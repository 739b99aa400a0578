#pragma once
#include "engine/Names.h"

class MapObject;
class SceneObjectPool;

// The base of all bars, tips and bubbles that hang over an object on the map. A widget comes from the pool of its
// template, follows the object, and returns to the pool by itself once the object is gone.
class ObjectWidget : public Component {
public:
    void Bind(Binder& binder) override;
    void LateUpdate() override;
    void Hide();

protected:
    template <class T>
    static T* Over(MapObject& object, const std::string& templateName)
    {
        return static_cast<T*>(Take(object, templateName));
    }
    virtual void Refresh() {}  // called in every frame, and before the widget is first drawn

    Ref<MapObject> object;

private:
    static ObjectWidget* Take(MapObject& object, const std::string& templateName);

    float lift = 0.15f;  // distance above the object's head
    float unit = 0.01f;  // world units for one canvas unit of the widget; 0: CameraGestureMgr::SignScale
    SceneObjectPool* pool = nullptr;
};
