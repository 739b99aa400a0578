#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

// What the engine knows of a field's type: how it takes a child or a value.
struct FieldType {
    enum class Kind { Component, Node, Components, Nodes, Value, Other };

    Kind kind;
    std::string name;  // the class or type as written, without "engine::"

    // Takes the node, or its component when that is of the field's type; a list grows by it. False when it does not
    // fit.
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

// Walks the fields that a class lists with FIELDS, those of its base first.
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

// The classes that templates may name.
class ClassName {
public:
    using Make = std::unique_ptr<Component> (*)();

    ClassName(const char* name, Make make);
    static Make Find(std::string_view name);  // null when unknown
    static std::vector<std::string> All();
};

// Methods that templates, clips and guides call by name: with nothing, or with the text that stands beside the name.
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

    // On the node's own components, then on those of the nodes above it.
    static void Run(Node* node, std::string_view name, std::string_view text = {});
};

// In the class's .cpp file: FIELDS(MailCtrl, UIBase, closeButton, content). Each field takes the child of its name, and
// the class becomes known to templates.
#define FIELDS(Class, Base, ...)                       \
    void Class::Bind(engine::Binder& binder)           \
    {                                                  \
        Base::Bind(binder);                            \
        __VA_OPT__(binder(#__VA_ARGS__, __VA_ARGS__);) \
    }                                                  \
    static const engine::ClassName className##Class(#Class, engine::MakerOf<Class>());

// In the class's .cpp file: ACTIONS(MailCtrl, OnClaimAllClick, OnDeleteClick).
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
