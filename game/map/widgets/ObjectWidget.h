#pragma once
#include "engine/Names.h"

class MapObject;
class SceneObjectPool;

// What hangs over an object on the map: a bar, a tip, a bubble. It comes from the pool of its template, goes along with
// the object, and returns by itself once that is gone.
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
    virtual void Refresh() {}  // in every frame, and before it is first seen

    Ref<MapObject> object;

private:
    static ObjectWidget* Take(MapObject& object, const std::string& templateName);

    float lift = 0.15f;  // over the object's head
    float unit = 0.01f;  // of its own in the world; 0: it is a sign, see CameraGestureMgr::SignScale
    SceneObjectPool* pool = nullptr;
};
