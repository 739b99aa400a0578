#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

// Describes the type of a field: how the field is pointed at a child node or component, or how its value is read from
// text and written as text. Functions that do not apply to the type are null.
struct FieldType {
    enum class Kind { Component, Node, Components, Nodes, Value };

    Kind kind;
    std::string name;         // the class or type as written, without "engine::"
    bool isOptional = false;  // stays empty unless a key of the template names the node

    // Points the field at the node, or at the component if that has the field's type; adds it to a list field. False
    // when the type does not fit.
    bool (*take)(void* field, Node* node, Component* component) = nullptr;
    bool (*fits)(Component* component) = nullptr;
    bool (*empty)(const void* field) = nullptr;

    bool (*set)(void* field, std::string_view text) = nullptr;  // false when the text is no such value
    std::string (*get)(const void* field) = nullptr;
    void (*copy)(void* field, const void* from) = nullptr;

    bool IsList() const { return kind == Kind::Components || kind == Kind::Nodes; }
    bool IsReference() const { return kind == Kind::Component || kind == Kind::Node || IsList(); }
};

// A field that templates can set in the components of one class.
struct Field {
    std::string_view name;
    ptrdiff_t offset;  // from the start of the component
    const FieldType* type;

    void* In(Component& component) const { return reinterpret_cast<char*>(&component) + offset; }
};

// The fields of the component's class, those of its base first.
const std::vector<Field>& FieldsOf(Component& component);

template <class F>
const FieldType& FieldTypeOf();

// Marks a field that templates can set, where the class declares it:
//     Button* FIELD(closeButton);       points to the child "closeButton"
//     std::vector<Node*> FIELD(slots);  has the children "slots_0", "slots_1" and so on
//     float FIELD(speed) = 1;           takes the value of the key speed=
// Without a value behind it, the field begins as null, empty or zero.
//
// To learn which fields a class has, the engine makes one more object of the class, and deletes it again. So the
// constructor of a component must have no side effects. It may set marked fields in its body, but not in its
// initialiser list, which would replace the mark; tools/fields reports this.
#define FIELD(name) name = engine::NoteField(#name, &name)

// What NoteField returns. The last example above stands for `float speed = engine::NoteField("speed", &speed) = 1;`.
template <class F>
struct FirstValue {
    F operator=(F value) const { return value; }  // with a value behind FIELD, the field begins with that value
    operator F() const { return F(); }            // without one, it begins as null, empty or zero
};

inline bool learnsFields = false;  // true only while that additional object is being made
void LearnField(std::string_view name, void* at, const FieldType& type);

template <class F>
FirstValue<F> NoteField(const char* name, F* at)
{
    if (learnsFields) [[unlikely]]
        LearnField(name, at, FieldTypeOf<F>());
    return {};
}

// What templates need to know of a class.
struct ComponentClass {
    const std::type_info& type;
    size_t size;                           // tells its own fields from those of others that its constructor makes
    std::unique_ptr<Component> (*make)();  // null for an abstract class
    // Returns the component as a pointer to this class; null if it has another class. `Button* FIELD(closeButton)`
    // needs this, because a dynamic_cast does not compile in a header that only declares Button.
    void* (*cast)(Component*);
};

template <class C>
ComponentClass ClassOf()
{
    auto cast = [](Component* component) -> void* { return dynamic_cast<C*>(component); };
    if constexpr (std::is_abstract_v<C>) {
        return {typeid(C), sizeof(C), nullptr, cast};
    } else {
        return {typeid(C), sizeof(C), &MakeComponent<C>, cast};
    }
}

// Makes a class known to templates under its name. COMPONENT does this for each class.
class ClassName {
public:
    ClassName(const char* name, const ComponentClass& known);
    static const ComponentClass* Find(std::string_view name);  // null when unknown
    static std::vector<std::string> All();
};

// In the .cpp file, right behind the class if it is there: COMPONENT(MailCtrl) makes the class known to templates.
#define COMPONENT(Class) static const engine::ClassName className##Class(#Class, engine::ClassOf<Class>());

// Makes a method known under its name, so that buttons, animators and the tutorial can call it. The method takes
// nothing or a text: an animator's action Say=left calls Say("left"). ACTIONS does this for several methods.
class ActionName {
public:
    template <class C>
    ActionName(const char* name, void (C::*method)())
        : ActionName(name, [method](Component& c, std::string_view) {
              auto* self = dynamic_cast<C*>(&c);
              if (self) (self->*method)();
              return self != nullptr;
          })
    {
    }
    template <class C, class Text>
    ActionName(const char* name, void (C::*method)(Text))
        : ActionName(name, [method](Component& c, std::string_view text) {
              auto* self = dynamic_cast<C*>(&c);
              if (self) (self->*method)(std::remove_cvref_t<Text>(text));
              return self != nullptr;
          })
    {
    }
    using Call = std::function<bool(Component&, std::string_view text)>;
    ActionName(const char* name, Call call);

    static bool Exists(std::string_view name);
    // Calls the method on the first component that has it, searching the node itself and then the nodes above it. Logs
    // a warning and returns false when there is none.
    static bool Run(Node* node, std::string_view name, std::string_view text = {});
};

// Behind COMPONENT: ACTIONS(UIBase, Hide), with a comma before each further method.
#define ACTIONS(Class, ...) \
    static const engine::ActionName actions##Class[] = {ENGINE_EACH(ENGINE_ACTION, Class, __VA_ARGS__)};
#define ENGINE_ACTION(Class, method) engine::ActionName(#method, &Class::method),

// Applies a macro to each argument: the preprocessor's way to say "for each".
#define ENGINE_PARENS ()
#define ENGINE_EXPAND(...) ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND1(...) ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...) ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
#define ENGINE_EXPAND3(...) __VA_ARGS__
#define ENGINE_EACH(macro, first, ...) __VA_OPT__(ENGINE_EXPAND(ENGINE_EACH_STEP(macro, first, __VA_ARGS__)))
#define ENGINE_EACH_STEP(macro, first, one, ...) \
    macro(first, one) __VA_OPT__(ENGINE_EACH_AGAIN ENGINE_PARENS(macro, first, __VA_ARGS__))
#define ENGINE_EACH_AGAIN() ENGINE_EACH_STEP

}  // namespace engine

#include "engine/scene/FieldTypes.h"
