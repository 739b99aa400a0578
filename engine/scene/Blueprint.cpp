#include "engine/scene/Blueprint.h"

#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/scene/Area.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scene.h"
#include "engine/scene/TemplateText.h"

namespace engine {
namespace {

// The kinds of nodes with which a template line can begin.
struct Kind {
    std::string_view name;
    std::string_view components;  // separated by commas, the main one last
    bool area;                    // always has a rectangle; other kinds have one only below a node with a rectangle
    Vec2 size;                    // the size of a plain widget that is added for a field without a child
};
constexpr Kind kinds[] = {
    {"panel", "", true, {400, 300}},
    {"node", "", false, {100, 100}},
    {"img", "Image", true, {100, 100}},
    {"txt", "Label", true, {220, 30}},
    {"btn", "Button", true, {220, 72}},
    {"input", "InputField", true, {220, 60}},
    {"toggle", "Toggle", true, {72, 72}},
    {"bar", "VeliskSlider", true, {220, 34}},
    {"scroll", "ScrollView", true, {220, 220}},
    {"list", "ScrollView,VeliskWrapContent", true, {220, 220}},
    {"drop", "DropDown", true, {220, 60}},
    {"skel", "Skeleton", false, {100, 100}},
    {"fx", "Particles", false, {100, 100}},
    {"spr", "SpriteView", false, {100, 100}},
    {"box", "HitBox", false, {100, 100}},
};

const Kind* FindKind(std::string_view name)
{
    for (const Kind& kind : kinds) {
        if (kind.name == name) return &kind;
    }
    return nullptr;
}

// Keys that add a component to the node, unless one of its components already has a field of that name.
struct Extra {
    std::string_view key, component;
};
constexpr Extra extras[] = {
    {"alpha", "Group"}, {"mask", "Mask"}, {"order", "Canvas"}, {"states", "Animator"}, {"direction", "Layout"}};

// The field that a key sets: templates have shorter names for some.
std::string_view FieldName(std::string_view key)
{
    return key == "click" ? "action" : key == "dir" ? "direction" : key == "gap" ? "spacing" : key;
}

// The values of the key at=, with their anchors.
struct Place {
    std::string_view name;
    Vec2 min, max;
};
constexpr Place places[] = {
    {"fill", {0, 0}, {1, 1}},        {"centre", {0.5f, 0.5f}, {0.5f, 0.5f}}, {"left", {0, 0.5f}, {0, 0.5f}},
    {"right", {1, 0.5f}, {1, 0.5f}}, {"top", {0.5f, 1}, {0.5f, 1}},          {"bottom", {0.5f, 0}, {0.5f, 0}},
    {"topleft", {0, 1}, {0, 1}},     {"topright", {1, 1}, {1, 1}},           {"bottomleft", {0, 0}, {0, 0}},
    {"bottomright", {1, 0}, {1, 0}},
};

bool EqualsIgnoringCase(std::string_view a, std::string_view b)
{
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); });
}

}  // namespace

struct Blueprint::Problems {
    std::vector<std::string> all;

    template <class... A>
    void Add(const Blueprint& line, std::string_view pattern, const A&... arguments)
    {
        all.push_back(line.source + ": " + Format(pattern, arguments...));
    }
};

const std::string* Blueprint::Find(std::string_view key) const
{
    for (const KeyValue& one : keyValues) {
        if (one.name == key) return &one.value;
    }
    return nullptr;
}

std::unique_ptr<Blueprint> Blueprint::Clone() const
{
    auto copy = std::make_unique<Blueprint>();
    copy->source = source;
    copy->kind = kind;
    copy->name = name;
    copy->numbers = numbers;
    copy->keyValues = keyValues;
    for (const auto& child : children) copy->children.push_back(child->Clone());
    return copy;
}

// ---- preparing a template

std::vector<std::string> Blueprint::Prepare()
{
    Problems problems;
    AddParts(problems);
    BindReferences(*this, problems, 0);
    size_t next = 0;
    Number(next);
    return std::move(problems.all);
}

void Blueprint::Number(size_t& next)
{
    index = next++;
    for (auto& child : children) child->Number(next);
    end = next;
}

void Blueprint::AddPart(std::string_view className, bool fromClassKey, Problems& problems)
{
    const ComponentClass* known = ClassName::Find(className);
    if (!known || !known->make) return problems.Add(*this, "there is no class {0}", className);
    parts.push_back({std::string(className), known, known->make(), {}, fromClassKey});
}

void Blueprint::AddParts(Problems& problems)
{
    const Kind* known = FindKind(kind);
    if (!known) {
        problems.Add(*this, "there is no kind of node called \"{0}\"", kind);
        known = FindKind("node");
    }
    hasArea = hasArea || known->area;
    for (const std::string& one : text::Split(known->components, ',')) {
        if (!one.empty()) AddPart(one, false, problems);
    }
    if (const std::string* names = Find("class")) {
        for (const std::string& one : text::Split(*names, ',')) AddPart(one, true, problems);
    }
    ReadKeys(problems);
    for (auto& child : children) {
        child->hasArea = hasArea;
        child->AddParts(problems);
    }
}

void Blueprint::ReadKeys(Problems& problems)
{
    for (const KeyValue& key : keyValues) {
        for (const Extra& extra : extras) {
            if (extra.key == FieldName(key.name) && !HasField(extra.key)) AddPart(extra.component, false, problems);
        }
    }
    for (const KeyValue& key : keyValues) {
        // Read elsewhere: the classes of the node, the list field that takes it, and paths to other nodes.
        if (key.name == "class" || key.name == "into") continue;
        if (key.value.starts_with('/') && HasField(key.name, Takes::Node)) continue;
        if (key.name == "off") {
            hidden = true;
        } else if (key.name == "at") {
            auto place =
                std::find_if(std::begin(places), std::end(places), [&](auto& p) { return p.name == key.value; });
            if (place == std::end(places)) {
                problems.Add(*this, "at= cannot be \"{0}\"", key.value);
                continue;
            }
            anchorMin = place->min;
            anchorMax = place->max;
        } else if (key.name == "click" && !ActionName::Exists(key.value)) {
            problems.Add(*this, "there is no action \"{0}\"", key.value);
        } else if (HasField(FieldName(key.name))) {
            SetField(FieldName(key.name), key.value, problems);
        } else if (key.name == "layer") {
            layer = NodeLayers().Number(key.value);
        } else if (key.name != "mask") {  // the component that "mask" adds has no fields
            problems.Add(*this, "nothing here has a field \"{0}\"", key.name);
        }
    }
    // Nodes outside a canvas have no size. There, width and height set the `size` of a sprite or hit box.
    if (!hasArea && numbers.size() == 4 && HasField("size")) {
        SetField("size", Format("{0},{1}", numbers[2], numbers[3]), problems);
    }
}

bool Blueprint::HasField(std::string_view name, Takes what) const
{
    for (const Part& part : parts) {
        for (const Field& field : FieldsOf(*part.model)) {
            const bool fits =
                what == Takes::Node ? field.type->IsReference() : field.type->kind == FieldType::Kind::Value;
            if (field.name == name && fits) return true;
        }
    }
    return false;
}

void Blueprint::SetField(std::string_view key, std::string_view value, Problems& problems)
{
    for (Part& part : parts) {
        for (const Field& field : FieldsOf(*part.model)) {
            if (field.name != key || field.type->kind != FieldType::Kind::Value) continue;
            if (!field.type->set(field.In(*part.model), value)) {
                return problems.Add(*this, "\"{0}\" is no {1} for {2}", value, field.type->name, key);
            }
            part.settings.push_back(field);
            return;
        }
    }
}

// ---- fields and children

bool Blueprint::HasClassKey() const
{
    return std::any_of(parts.begin(), parts.end(), [](const Part& part) { return part.fromClassKey; });
}

std::optional<Blueprint::Target> Blueprint::Fits(const Field& field) const
{
    if (field.type->kind == FieldType::Kind::Node || field.type->kind == FieldType::Kind::Nodes) {
        return Target{this, SIZE_MAX};
    }
    for (size_t i = 0; i < parts.size(); i++) {
        if (field.type->fits(parts[i].model.get())) return Target{this, i};
    }
    return {};
}

std::optional<Blueprint::Target> Blueprint::Search(std::string_view wanted, const Field& field, bool ownPartOnly,
                                                   bool isStart) const
{
    if (EqualsIgnoringCase(name, wanted)) {
        if (auto target = Fits(field)) return target;
    }
    if (ownPartOnly && !isStart && HasClassKey()) return {};
    for (const auto& child : children) {
        if (auto target = child->Search(wanted, field, ownPartOnly, false)) return target;
    }
    return {};
}

int Blueprint::Count(std::string_view wanted, const Field& field, bool isStart) const
{
    int count = EqualsIgnoringCase(name, wanted) && Fits(field) ? 1 : 0;
    if (!isStart && HasClassKey()) return count;
    for (const auto& child : children) count += child->Count(wanted, field, false);
    return count;
}

const Blueprint* Blueprint::AtPath(std::string_view path) const
{
    size_t slash = path.find('/');
    std::string_view first = path.substr(0, slash);
    for (const auto& child : children) {
        if (child->name != first) continue;
        return slash == path.npos ? child.get() : child->AtPath(path.substr(slash + 1));
    }
    return nullptr;
}

void Blueprint::BindReferences(Blueprint& root, Problems& problems, int plainDepth)
{
    const size_t written = children.size();
    for (size_t i = 0; i < parts.size(); i++) {
        for (const Field& field : FieldsOf(*parts[i].model)) {
            if (field.type->IsReference()) BindReference(i, field, root, problems, plainDepth);
        }
    }
    // BindReference may have added plain widgets behind the written children; their fields are bound too.
    for (size_t i = 0; i < children.size(); i++) {
        children[i]->BindReferences(root, problems, i < written ? plainDepth : plainDepth + 1);
    }
}

void Blueprint::BindReference(size_t part, const Field& field, Blueprint& root, Problems& problems, int plainDepth)
{
    Binding binding{part, field, {}};
    std::string name(field.name);
    auto find = [&](const std::string& wanted) {
        auto target = Search(wanted, field, true);
        return target ? target : Search(wanted, field, false);
    };

    if (const std::string* path = Find(name); path && path->starts_with('/')) {
        const Blueprint* line = root.AtPath(path->substr(1));
        auto target = line ? line->Fits(field) : std::nullopt;
        if (!target) return problems.Add(*this, "{0}: there is no {1} at {2}", name, field.type->name, *path);
        binding.targets.push_back(*target);
    } else if (field.type->isOptional) {
        return;
    } else if (field.type->IsList()) {
        FindByIntoKey(name, field, binding.targets);
        if (binding.targets.empty()) {
            for (int i = 0; auto target = find(Format("{0}_{1}", name, i)); i++) binding.targets.push_back(*target);
        }
    } else if (auto target = find(name)) {
        binding.targets.push_back(*target);
        if (parts[part].fromClassKey && Count(name, field) > 1) {
            problems.Add(*this, "more than one child could be {0}::{1}", parts[part].className, name);
        }
    }

    // Without the limit, classes that refer to each other would get plain widgets without end.
    if (binding.targets.empty() && parts[part].fromClassKey && plainDepth < 5) {
        problems.Add(*this, "{0}::{1} has no child, and gets a plain widget", parts[part].className, name);
        Blueprint* added = AddPlainWidget(field, field.type->IsList() ? name + "_0" : name, problems);
        if (auto target = added ? added->Fits(field) : std::nullopt) binding.targets.push_back(*target);
    }
    if (!binding.targets.empty()) bindings.push_back(std::move(binding));
}

// Finds the lines below that name this list field with into=, such as "node slot*5 into=slots".
void Blueprint::FindByIntoKey(std::string_view list, const Field& field, std::vector<Target>& targets) const
{
    for (const auto& child : children) {
        const std::string* into = child->Find("into");
        if (into && *into == list) {
            if (auto target = child->Fits(field)) targets.push_back(*target);
        } else {
            child->FindByIntoKey(list, field, targets);
        }
    }
}

// Adds a plain widget for a field that has no child. Null when templates do not know the field's class.
Blueprint* Blueprint::AddPlainWidget(const Field& field, const std::string& childName, Problems& problems)
{
    auto line = std::make_unique<Blueprint>();
    line->source = source;
    line->name = childName;
    line->kind = "node";
    auto known = std::find_if(std::begin(kinds), std::end(kinds),
                              [&](const Kind& kind) { return kind.components.ends_with(field.type->name); });
    if (known != std::end(kinds)) {
        line->kind = known->name;
        if (line->kind == "txt" || line->kind == "btn") line->keyValues.push_back({"text", childName});
    } else if (field.type->name != "Node") {
        if (!ClassName::Find(field.type->name)) return nullptr;
        line->keyValues.push_back({"class", field.type->name});
    }
    // Such widgets stand in five columns from the upper left, so that none covers another.
    size_t place = plainWidgets++;
    Vec2 size = FindKind(line->kind)->size;
    line->numbers = {-480 + 240 * float(place % 5), 240 - 90 * float(place / 5), size.x, size.y};
    line->hasArea = hasArea;
    AddInnerNodes(*line);
    line->AddParts(problems);
    children.push_back(std::move(line));
    return children.back().get();
}

// ---- making copies

Node* Blueprint::Make(Node* parent, bool shown) const
{
    Building building(name, parent);
    std::vector<Node*> made;
    made.reserve(end - index);
    Fill(*building.Root(), made);
    Connect(index, made);
    if (!shown) building.Root()->SetActive(false);
    return building.Finish();
}

void Blueprint::Fill(Node& node, std::vector<Node*>& made) const
{
    made.push_back(&node);
    node.madeFrom = this;
    if (layer >= 0) node.layer = layer;
    node.active = !hidden;

    Vec2 place = numbers.size() >= 2 ? Vec2{numbers[0], numbers[1]} : Vec2();
    if (hasArea) {
        Area& area = node.MakeArea();
        area.SetAnchors(anchorMin, anchorMax);
        area.SetAnchored(place);
        area.SetSizeDelta(numbers.size() == 4 ? Vec2{numbers[2], numbers[3]} : Vec2());
    } else {
        node.position = place;
    }
    node.components.reserve(parts.size());
    for (const Part& part : parts) {
        Component* component = node.Attach(part.known->make());
        for (const Field& one : part.settings) one.type->copy(one.In(*component), one.In(*part.model));
    }
    node.children.reserve(children.size());
    for (const auto& child : children) child->Fill(*node.AddChild(child->name), made);
}

void Blueprint::Connect(size_t first, const std::vector<Node*>& made) const
{
    Node* self = made[index - first];
    for (const Binding& binding : bindings) {
        void* field = binding.field.In(*self->components[binding.part]);
        for (const Target& target : binding.targets) {
            // When only a part of the template is copied, fields that point outside that part stay empty.
            if (target.line->index < first || target.line->index - first >= made.size()) continue;
            Node* node = made[target.line->index - first];
            binding.field.type->take(
                field, node, target.part < node->components.size() ? node->components[target.part].get() : nullptr);
        }
    }
    for (const auto& child : children) child->Connect(first, made);
}

}  // namespace engine
