#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

namespace engine {

// One line of a template with the lines below it. Before the first copy is made it works out which classes the line
// needs, what each key sets and which child each field takes, so that copies cost little more than their objects.
class Blueprint {
public:
    struct Key {
        std::string name, value;
    };

    std::string source;  // file and line number, for messages
    std::string kind, name;
    std::vector<float> numbers;  // x y w h, as far as they are given
    std::vector<Key> keys;
    std::vector<std::unique_ptr<Blueprint>> children;

    const std::string* Find(std::string_view key) const;
    std::unique_ptr<Blueprint> Clone() const;

    // Once, on a template's first line. Returns what is wrong with it, a message each.
    std::vector<std::string> Prepare();

    Node* Make(Node* parent, bool shown) const;
    static const Blueprint* Of(const Node& node) { return node.madeFrom; }

private:
    // A value that the model has and each copy takes over.
    struct Setting {
        ptrdiff_t offset;
        const FieldType* type;
    };
    struct Part {
        std::string className;
        ClassName::Make make;
        std::unique_ptr<Component> model;
        std::vector<Setting> settings;
        bool ours = false;  // named by class=, so all of its fields should have a child
    };
    struct Target {
        const Blueprint* line;
        size_t part;  // none for a field that takes the node
    };
    struct Binding {
        size_t part;
        Setting field;
        std::vector<Target> targets;
    };
    struct Problems;

    void AddPart(std::string_view className, bool ours, Problems& problems);
    void AddParts(Problems& problems);
    void ReadKeys(Problems& problems);
    bool HasField(std::string_view name) const;
    void SetField(std::string_view key, std::string_view value, Problems& problems);
    void BindFields(Blueprint& root, Problems& problems, int depth);
    void BindField(size_t part, const Field& field, Blueprint& root, Problems& problems, int depth);
    void Gather(std::string_view list, const Field& field, std::vector<Target>& targets) const;
    Blueprint* AddDefault(const Field& field, const std::string& childName, Problems& problems);
    void Number(size_t& next);

    std::optional<Target> Fits(const Field& field) const;
    std::optional<Target> Search(std::string_view name, const Field& field, bool ownPartOnly, bool first = true) const;
    int Count(std::string_view name, const Field& field, bool first = true) const;
    const Blueprint* AtPath(std::string_view path) const;
    bool HasOurs() const;

    void Fill(Node& node, std::vector<Node*>& made) const;
    void Connect(size_t first, const std::vector<Node*>& made) const;

    std::vector<Part> parts;
    std::vector<Binding> bindings;
    size_t defaults = 0;        // how many children were added for fields without one
    size_t index = 0, end = 0;  // among all lines of the template, depth first
    bool hasArea = false, hidden = false;
    int layer = -1;
    Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};
};

}  // namespace engine
