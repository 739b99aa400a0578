#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Owner.h"
#include "engine/scene/Component.h"

namespace engine {

class Area;
class Blueprint;

// One thing in the scene: a name, a place relative to its parent, children in order, and components that give it looks
// and behaviour. Parents own their children. Nodes are made by AddChild or from a template, and end by Destroy.
class Node final : public Owner {
public:
    ~Node() override;

    const std::string& Name() const { return name; }
    void SetName(std::string name) { this->name = std::move(name); }

    // ---- the tree
    Node* Parent() const { return parent; }
    const std::vector<Node*>& Children() const { return children; }
    Node* AddChild(std::string name);
    // A child by its name or by a path like "list/row/icon"; null when there is none.
    Node* Find(std::string_view path) const;
    // The first node of that name below this one, depth first, hidden ones too; null when there is none.
    Node* FindBelow(std::string_view name) const;
    bool IsWithin(const Node* other) const;  // a node counts as within itself

    enum class Keep { Local, World };
    void SetParent(Node* parent, Keep keep = Keep::World);
    int SiblingIndex() const;
    void SetSiblingIndex(int index);  // clamped
    void SetFirst() { SetSiblingIndex(0); }
    void SetLast() { SetSiblingIndex(INT32_MAX); }

    void SetActive(bool active);
    bool IsActive() const { return active; }  // the node's own flag, whatever its parents are
    bool IsActiveInTree() const { return activeInTree; }

    // Takes the node out of the tree at once, calls Disabled and Destroyed on its components, and makes all references
    // to it read as empty. The memory stays until the frame ends, so a member function that is running may finish, and
    // can still read the node's last place in the world.
    void Destroy();
    void DestroyChildren();

    int Layer() const { return layer; }
    void SetLayer(int layer);
    void SetLayerRecursively(int layer);  // this node and everything under it

    // ---- components
    template <class T>
    T* Add()
    {
        return static_cast<T*>(Attach(MakeComponent<T>()));
    }
    void Remove(Component* component);
    const std::vector<std::unique_ptr<Component>>& Components() const { return components; }

    // The first component that is a T, be it a class or an interface; null when there is none.
    template <class T>
    T* Get() const
    {
        for (const auto& c : components) {
            if (T* found = dynamic_cast<T*>(c.get())) return found;
        }
        return nullptr;
    }
    template <class T>
    T* GetOrAdd()
    {
        T* found = Get<T>();
        return found ? found : Add<T>();
    }
    enum class Hidden { Too, Skip };
    // The first T on this node or below it, depth first; null when there is none.
    template <class T>
    T* GetWithin(Hidden hidden = Hidden::Too) const
    {
        T* found = nullptr;
        Walk(hidden, [&](const Node& n) { return (found = n.Get<T>()) != nullptr; });
        return found;
    }
    template <class T>
    std::vector<T*> GetAllWithin(Hidden hidden = Hidden::Too) const
    {
        std::vector<T*> all;
        Walk(hidden, [&](const Node& n) {
            for (const auto& c : n.components) {
                if (T* one = dynamic_cast<T*>(c.get())) all.push_back(one);
            }
            return false;
        });
        return all;
    }
    // The T on this node or on the nearest node above that has one; null when there is none.
    template <class T>
    T* GetAbove() const
    {
        for (const Node* n = this; n; n = n->parent) {
            if (T* found = n->Get<T>()) return found;
        }
        return nullptr;
    }
    // Visits this node and those below it, depth first, until `visit` returns true.
    template <class F>
    bool Walk(Hidden hidden, F&& visit) const
    {
        if (hidden == Hidden::Skip && !active) return false;
        if (visit(*this)) return true;
        for (const Node* child : children) {
            if (child->Walk(hidden, visit)) return true;
        }
        return false;
    }

    // ---- place, turn and size; y up, larger z lies further back
    Vec3 Position() const;
    void SetPosition(Vec3 position);
    Vec3 WorldPosition() const { return World().origin; }
    void SetWorldPosition(Vec3 position);
    const Quaternion& Rotation() const { return rotation; }
    void SetRotation(const Quaternion& rotation);
    Vec3 Angles() const { return rotation.Euler(); }  // degrees
    void SetAngles(Vec3 degrees) { SetRotation(Quaternion::Euler(degrees)); }
    Quaternion WorldRotation() const;
    void SetWorldRotation(const Quaternion& rotation);
    Vec3 Scale() const { return scale; }
    void SetScale(Vec3 scale);
    void SetScale(float all) { SetScale(Vec3(all, all, all)); }
    Vec3 WorldScale() const;
    const Affine& World() const;
    Vec3 ToWorld(Vec3 local) const { return World().Point(local); }
    Vec3 ToLocal(Vec3 world) const { return World().Inverse().Point(world); }

    // A number that changes when the last result of World() is out of date.
    uint32_t PlaceVersion() const { return PlaceVersion(slot); }
    static uint32_t PlaceVersion(uint32_t slot) { return placeVersions[slot]; }

    Area* area = nullptr;  // the rectangle of a user-interface node; others have none
    Area& MakeArea();

private:
    friend class Area;
    friend class Blueprint;
    friend class Building;
    friend class Component;
    friend class Scene;

    explicit Node(std::string name);
    Component* Attach(std::unique_ptr<Component> component);
    void PlaceChanged() const;

    std::string name;
    Node* parent = nullptr;
    std::vector<Node*> children;
    std::vector<std::unique_ptr<Component>> components;

    Vec3 position, scale{1, 1, 1};
    Quaternion rotation;
    mutable Affine world;
    mutable bool worldKnown = false;

    bool active = true;
    bool activeInTree = false;
    bool building = false;  // part of a template that is not complete yet: no component is called
    bool settling = false;  // the template's Created calls are under way; all other calls wait until they are done
    bool destroyed = false;
    int layer = 0;
    const Blueprint* madeFrom = nullptr;

    // Indexed by Owner::slot. One array for all nodes, because each frame reads those of everything that is drawn.
    static inline std::vector<uint32_t> placeVersions;
};

template <class T>
std::unique_ptr<Component> MakeComponent()
{
    auto made = std::make_unique<T>();
    Component& component = *made;
    // If T does not override Update, &T::Update is Component's function, and the type of the pointer says so.
    component.hasUpdate = !std::is_same_v<decltype(&T::Update), void (Component::*)()>;
    component.hasLateUpdate = !std::is_same_v<decltype(&T::LateUpdate), void (Component::*)()>;
    return made;
}

}  // namespace engine
