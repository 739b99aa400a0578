#include "engine/scene/BindableComponent.h"

#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/Fields.h"

namespace engine {
namespace {

// Whether a field holds a value, so that no child is looked up for it. Fields of type bool and int64_t are looked up
// all the same, and logged as fields without a component.
bool IsPlainValue(const FieldType& type)
{
    return type.kind == FieldType::Kind::Value && &type != &FieldTypeOf<bool>() && &type != &FieldTypeOf<int64_t>();
}

}  // namespace

ChildObjectCache::ChildObjectCache(const Component& target, bool includeInactive)
{
    target.node->Walk(Node::Hidden::Too, [&](const Node& node) {
        if (includeInactive || node.IsActiveInTree()) allChilds.push_back(const_cast<Node*>(&node));
        return false;
    });
}

Node* ChildObjectCache::GetObj(std::string_view name) const
{
    std::string wanted = text::Upper(name);
    for (Node* child : allChilds) {
        if (text::Upper(child->Name()) == wanted) return child;
    }
    return nullptr;
}

void BindableComponent::Bind(Component& target, bool includeInactive)
{
    ChildObjectCache cache(target, includeInactive);
    std::vector<std::string> filled;
    for (const Field& field : FieldsOf(target)) {
        if (IsPlainValue(*field.type)) continue;
        void* at = field.In(target);
        Node* child = cache.GetObj(field.name);
        if (!child) {
            Log::Info(Format("<color=red>请注意，这个变量没有赋值(不存在此名字的Object)！！这个变量:[{0}]</color>",
                             field.name));
            continue;
        }
        bool wasEmpty = field.type->empty && field.type->empty(at);
        bool taken = false;
        if (field.type->kind == FieldType::Kind::Node) {
            taken = field.type->take(at, child, nullptr);
        } else if (field.type->kind == FieldType::Kind::Component) {
            for (const auto& component : child->Components()) {
                taken = taken || field.type->take(at, child, component.get());
            }
        }
        if (!taken) {
            Log::Info(
                Format("<color=red>请注意，这个变量没有赋值！！这个变量:[{0}]，有此名字的Object，但没有组件{1}</color>",
                       field.name, field.type->name));
            continue;
        }
        if (!wasEmpty) continue;
        bool isNode = field.type->kind == FieldType::Kind::Node;
        filled.push_back(
            Format(isNode ? "Type:{0} Name:<color=blue>{1}</color>" : "Type:{0}  Name:<color=green>{1}</color>",
                   field.type->name, field.name));
    }
    Log::Info(Format("赋值列表数：{0}\n", filled.size()));
    for (const std::string& line : filled) Log::Info(line + "\n");
}

}  // namespace engine
