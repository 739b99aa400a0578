#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

namespace engine {

// One line of a template with the lines indented below it. Prepare works out once which classes the line needs, what
// each key sets and which child node each field takes, so that Make costs little more than creating the objects.
class Blueprint {
public:
    struct KeyValue {
        std::string name, value;
    };

    std::string source;  // file and line number, for messages
    std::string kind, name;
    std::vector<float> numbers;  // x y w h, as far as they are given
    std::vector<KeyValue> keyValues;
    std::vector<std::unique_ptr<Blueprint>> children;

    const std::string* Find(std::string_view key) const;
    std::unique_ptr<Blueprint> Clone() const;

    // Has to be called once, on the template's first line, before Make. Returns a message for each mistake in the
    // template.
    std::vector<std::string> Prepare();

    Node* Make(Node* parent, bool shown) const;
    // The line that a node was made from; null for nodes made by code.
    static const Blueprint* Of(const Node& node) { return node.madeFrom; }

private:
    // One component of the nodes that this line makes.
    struct Part {
        std::string className;
        const ComponentClass* known;
        std::unique_ptr<Component> model;  // belongs to no node, and holds the values from the template
        std::vector<Field> settings;       // the fields that the template sets; new components copy them from the model
        bool fromClassKey = false;  // named by class=: a field without a child is reported and gets a plain widget
    };
    struct Target {
        const Blueprint* line;
        size_t part;  // index of the component; SIZE_MAX for a field that takes the node itself
    };
    // A field of one component, and what it points to: several targets for a list.
    struct Binding {
        size_t part;
        Field field;
        std::vector<Target> targets;
    };
    struct Problems;

    void AddPart(std::string_view className, bool fromClassKey, Problems& problems);
    void AddParts(Problems& problems);
    void ReadKeys(Problems& problems);
    enum class Takes { Value, Node };
    bool HasField(std::string_view name, Takes what = Takes::Value) const;
    void SetField(std::string_view key, std::string_view value, Problems& problems);
    // `plainDepth` is 0 for the lines of the text, 1 for plain widgets added below them, 2 for those below these.
    void BindReferences(Blueprint& root, Problems& problems, int plainDepth);
    void BindReference(size_t part, const Field& field, Blueprint& root, Problems& problems, int plainDepth);
    void FindByIntoKey(std::string_view list, const Field& field, std::vector<Target>& targets) const;
    Blueprint* AddPlainWidget(const Field& field, const std::string& childName, Problems& problems);
    void Number(size_t& next);

    std::optional<Target> Fits(const Field& field) const;
    // The first line of that name, here or below, that fits the field. `ownPartOnly` does not look below lines with a
    // class= of their own, whose children are for the fields of that class.
    std::optional<Target> Search(std::string_view name, const Field& field, bool ownPartOnly,
                                 bool isStart = true) const;
    int Count(std::string_view name, const Field& field, bool isStart = true) const;
    const Blueprint* AtPath(std::string_view path) const;
    bool HasClassKey() const;

    void Fill(Node& node, std::vector<Node*>& made) const;
    void Connect(size_t first, const std::vector<Node*>& made) const;

    std::vector<Part> parts;
    std::vector<Binding> bindings;
    size_t plainWidgets = 0;  // number of plain widgets that were added for fields without a child
    // The number of this line among all lines of the template, depth first, and that of the first line after its
    // descendants.
    size_t index = 0, end = 0;
    bool hasArea = false, hidden = false;
    int layer = -1;
    Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};
};

}  // namespace engine
