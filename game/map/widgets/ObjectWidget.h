#pragma once
#include "engine/Names.h"

class MapObject;
class SceneObjectPool;

// The base of all bars, tips and bubbles that hang over an object on the map. A widget comes from the pool of its
// template, follows the object, and returns to the pool by itself once the object is gone. A widget may also hang at a
// place; then it returns to the pool when the player leaves the map.
class ObjectWidget : public Component {
public:
    void LateUpdate() override;
    void Hide();

protected:
    template <class T>
    static T* Over(MapObject& object, const std::string& templateName)
    {
        return static_cast<T*>(Take(&object, {}, templateName));
    }
    template <class T>
    static T* At(Vec3 place, const std::string& templateName)
    {
        return static_cast<T*>(Take(nullptr, place, templateName));
    }
    virtual void Refresh() {}  // called in every frame, and before the widget is first drawn

    Ref<MapObject> object;  // empty for a widget at a place

private:
    static ObjectWidget* Take(MapObject* object, Vec3 place, const std::string& templateName);

    float FIELD(lift) = 0.15f;  // distance above the object's head
    float FIELD(unit) = 0.01f;  // world units for one canvas unit of the widget; 0: MapCamera::SignScale
    SceneObjectPool* pool = nullptr;
    engine::Life life;  // that of the object or, for a widget at a place, of the map
    Vec3 place;
};
