#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

// Describes the type of a field: how the field is pointed at a child node or component, or how its value is read from
// text and written as text. Functions that do not apply to the type are null.
struct FieldType {
    enum class Kind { Component, Node, Components, Nodes, Value, Other };

    Kind kind;
    std::string name;         // the class or type as written, without "engine::"
    bool isOptional = false;  // stays empty unless a key of the template names the node

    // Points the field at the node, or at the component if that has the field's type; adds it to a list field. False
    // when the type does not fit.
    bool (*take)(void* field, Node* node, Component* component) = nullptr;
    bool (*fits)(const Component* component) = nullptr;
    bool (*empty)(const void* field) = nullptr;

    bool (*set)(void* field, std::string_view text) = nullptr;  // false when the text is no such value
    std::string (*get)(const void* field) = nullptr;
    void (*copy)(void* field, const void* from) = nullptr;

    bool IsList() const { return kind == Kind::Components || kind == Kind::Nodes; }
    bool IsReference() const { return kind == Kind::Component || kind == Kind::Node || IsList(); }
};

struct Field {
    std::string_view name;
    void* at;
    const FieldType* type;
};

template <class F>
const FieldType& FieldTypeOf();

// Visits the fields that a class lists with FIELDS, those of its base first.
class Binder {
public:
    virtual ~Binder() = default;
    virtual void Take(const Field& field) = 0;

    template <class... F>
    void operator()(std::string_view names, F&... fields)
    {
        (Take({NextName(names), &fields, &FieldTypeOf<F>()}), ...);
    }

private:
    static std::string_view NextName(std::string_view& names);
};

std::vector<Field> FieldsOf(Component& component);

// Makes a class known to templates under its name. FIELDS does this for each class.
class ClassName {
public:
    using Make = std::unique_ptr<Component> (*)();

    ClassName(const char* name, Make make);
    static Make Find(std::string_view name);  // null when unknown
    static std::vector<std::string> All();
};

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

// In the .cpp file, right behind the class if it is there: FIELDS(MailCtrl, UIBase, closeButton, content). Each field
// takes the child of its name, and the class becomes known to templates.
#define FIELDS(Class, Base, ...)                       \
    void Class::Bind(engine::Binder& binder)           \
    {                                                  \
        Base::Bind(binder);                            \
        __VA_OPT__(binder(#__VA_ARGS__, __VA_ARGS__);) \
    }                                                  \
    static const engine::ClassName className##Class(#Class, engine::MakerOf<Class>());

// Behind FIELDS: ACTIONS(UIBase, Hide), with a comma before each further method.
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

template <class C>
ClassName::Make MakerOf()
{
    if constexpr (std::is_abstract_v<C>) {
        return nullptr;
    } else {
        return &MakeComponent<C>;
    }
}

}  // namespace engine

#include "engine/scene/FieldTypes.h"
