#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/Fields.h"

// How fields of each type take their values and children from a template. To let templates set another type of value,
// write a ReadField and a WriteField for it beside the type.
namespace engine {

bool ReadField(std::string_view text, bool& value);
bool ReadField(std::string_view text, int32_t& value);
bool ReadField(std::string_view text, int64_t& value);
bool ReadField(std::string_view text, float& value);
bool ReadField(std::string_view text, double& value);
bool ReadField(std::string_view text, std::string& value);
bool ReadField(std::string_view text, Vec2& value);  // "x,y"
bool ReadField(std::string_view text, Vec3& value);
bool ReadField(std::string_view text, Color& value);               // "#RRGGBB" or "#RRGGBBAA"
bool ReadField(std::string_view text, std::vector<float>& value);  // "1,0.5,2"

std::string WriteField(bool value);
std::string WriteField(int32_t value);
std::string WriteField(int64_t value);
std::string WriteField(float value);
std::string WriteField(double value);
std::string WriteField(const std::string& value);
std::string WriteField(Vec2 value);
std::string WriteField(Vec3 value);
std::string WriteField(const Color& value);
std::string WriteField(const std::vector<float>& value);

// A type's name as it is written in the code, without its namespace.
template <class T>
std::string TypeName()
{
    std::string_view all = __PRETTY_FUNCTION__;  // "... [with T = engine::Button; ...]"
    size_t from = all.find("T = ") + 4;
    std::string_view name = all.substr(from, all.find_first_of(";]", from) - from);
    if (name.starts_with("engine::")) name.remove_prefix(8);
    return std::string(name);
}

namespace fields {

template <class F>
concept Readable = requires(F& f) { ReadField(std::string_view(), f); };

template <class F>
struct Maker {
    static_assert(Readable<F> || std::is_enum_v<F>, "A FIELD of this type needs a ReadField beside the type");
    static FieldType Make()
    {
        FieldType type{FieldType::Kind::Value, TypeName<F>()};
        if constexpr (Readable<F>) {
            type.set = [](void* at, std::string_view text) { return ReadField(text, *static_cast<F*>(at)); };
            type.get = [](const void* at) { return WriteField(*static_cast<const F*>(at)); };
        } else {
            type.set = [](void* at, std::string_view text) {
                int32_t number = 0;
                if (!ReadField(text, number)) return false;
                *static_cast<F*>(at) = F(number);
                return true;
            };
            type.get = [](const void* at) { return WriteField(int32_t(*static_cast<const F*>(at))); };
        }
        type.copy = [](void* at, const void* from) { *static_cast<F*>(at) = *static_cast<const F*>(from); };
        return type;
    }
};

// The component as a T; null when it is none. Works also where T is only declared, see ComponentClass::cast.
template <class T>
T* As(Component* component)
{
    static const std::string name = TypeName<T>();
    static const ComponentClass* known = ClassName::Find(name.substr(name.rfind(':') + 1));
    return known ? static_cast<T*>(known->cast(component)) : nullptr;
}

template <class T>
T* Fitting(Node* node, Component* component)
{
    if constexpr (std::is_same_v<T, Node>) {
        return node;
    } else {
        return As<T>(component);
    }
}

template <class T>
bool Fits(Component* component)
{
    return std::is_same_v<T, Node> || As<T>(component);
}

// The type of a field F that refers to a T: a T* or a Ref<T>.
template <class T, class F>
FieldType Reference()
{
    FieldType type{std::is_same_v<T, Node> ? FieldType::Kind::Node : FieldType::Kind::Component, TypeName<T>()};
    type.take = [](void* at, Node* node, Component* component) {
        T* found = Fitting<T>(node, component);
        if (found) *static_cast<F*>(at) = found;
        return found != nullptr;
    };
    type.fits = &Fits<T>;
    type.empty = [](const void* at) { return !*static_cast<const F*>(at); };
    return type;
}

template <class T>
struct Maker<T*> {
    static FieldType Make() { return Reference<T, T*>(); }
};

template <class T>
struct Maker<Ref<T>> {
    static FieldType Make()
    {
        FieldType type = Reference<T, Ref<T>>();
        type.isOptional = true;
        return type;
    }
};

template <class T>
struct Maker<std::vector<T*>> {
    static FieldType Make()
    {
        FieldType type{std::is_same_v<T, Node> ? FieldType::Kind::Nodes : FieldType::Kind::Components, TypeName<T>()};
        type.take = [](void* at, Node* node, Component* component) {
            T* found = Fitting<T>(node, component);
            if (found) static_cast<std::vector<T*>*>(at)->push_back(found);
            return found != nullptr;
        };
        type.fits = &Fits<T>;
        type.empty = [](const void* at) { return static_cast<const std::vector<T*>*>(at)->empty(); };
        return type;
    }
};

}  // namespace fields

template <class F>
const FieldType& FieldTypeOf()
{
    static const FieldType type = fields::Maker<F>::Make();
    return type;
}

}  // namespace engine
