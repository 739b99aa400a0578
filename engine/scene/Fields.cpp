#include "engine/scene/Fields.h"

#include <charconv>
#include <typeindex>

#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"

namespace engine {
namespace {

std::unordered_map<std::string, ComponentClass>& Classes()
{
    static std::unordered_map<std::string, ComponentClass> classes;
    return classes;
}

std::unordered_multimap<std::string, ActionName::Call>& Actions()
{
    static std::unordered_multimap<std::string, ActionName::Call> actions;
    return actions;
}

// A field of the object that LearnFields makes, or of another object that its constructor makes.
struct Learned {
    std::string_view name;
    char* at;
    const FieldType* type;
};
std::vector<Learned> learned;

std::vector<Field> LearnFields(const std::type_info& type)
{
    auto known = std::ranges::find_if(Classes(), [&](const auto& one) { return one.second.type == type; });
    if (known == Classes().end()) return {};
    learned.clear();
    learnsFields = true;
    std::unique_ptr<Component> model = known->second.make();
    learnsFields = false;

    std::vector<Field> fields;
    auto* component = reinterpret_cast<char*>(model.get());
    // The object begins before its Component if that is not its first base.
    auto* object = static_cast<char*>(dynamic_cast<void*>(model.get()));
    for (const Learned& field : learned) {
        const bool isOwn = field.at >= object && field.at < object + known->second.size;
        if (isOwn) fields.push_back({field.name, field.at - component, field.type});
    }
    return fields;
}

// Reads numbers separated by commas. False unless there are exactly as many as `values`.
bool ReadNumbers(std::string_view text, std::initializer_list<float*> values)
{
    std::vector<std::string> parts = text::Split(text, ',');
    if (parts.size() != values.size()) return false;
    size_t i = 0;
    for (float* value : values) {
        if (!ReadField(parts[i++], *value)) return false;
    }
    return true;
}

}  // namespace

ClassName::ClassName(const char* name, const ComponentClass& known) { Classes().emplace(name, known); }

const ComponentClass* ClassName::Find(std::string_view name)
{
    auto at = Classes().find(std::string(name));
    return at == Classes().end() ? nullptr : &at->second;
}

std::vector<std::string> ClassName::All()
{
    std::vector<std::string> names;
    for (const auto& [name, known] : Classes()) names.push_back(name);
    std::sort(names.begin(), names.end());
    return names;
}

ActionName::ActionName(const char* name, Call call) { Actions().emplace(name, std::move(call)); }

bool ActionName::Exists(std::string_view name) { return Actions().contains(std::string(name)); }

bool ActionName::Run(Node* node, std::string_view name, std::string_view text)
{
    auto [from, to] = Actions().equal_range(std::string(name));
    for (Node* above = node; above; above = above->Parent()) {
        for (const auto& component : above->Components()) {
            for (auto at = from; at != to; ++at) {
                if (at->second(*component, text)) return true;
            }
        }
    }
    Log::Warning(Format("nothing at {0} has the action {1}", node->Name(), name));
    return false;
}

void LearnField(std::string_view name, void* at, const FieldType& type)
{
    learned.push_back({name, static_cast<char*>(at), &type});
}

const std::vector<Field>& FieldsOf(Component& component)
{
    static std::unordered_map<std::type_index, std::vector<Field>> known;
    auto [at, isNew] = known.try_emplace(typeid(component));
    if (isNew) at->second = LearnFields(typeid(component));
    return at->second;
}

bool ReadField(std::string_view text, bool& value)
{
    value = text == "true" || text == "1" || text == "yes" || text.empty();
    return value || text == "false" || text == "0" || text == "no";
}

bool ReadField(std::string_view text, int32_t& value)
{
    auto number = text::ToInt(text);
    if (number) value = *number;
    return number.has_value();
}

bool ReadField(std::string_view text, int64_t& value)
{
    auto number = text::ToInt64(text);
    if (number) value = *number;
    return number.has_value();
}

bool ReadField(std::string_view text, double& value)
{
    auto number = text::ToDouble(text);
    if (number) value = *number;
    return number.has_value();
}

bool ReadField(std::string_view text, float& value)
{
    double wide = 0;
    if (!ReadField(text, wide)) return false;
    value = float(wide);
    return true;
}

bool ReadField(std::string_view text, std::string& value)
{
    value = text;
    return true;
}

bool ReadField(std::string_view text, Vec2& value) { return ReadNumbers(text, {&value.x, &value.y}); }

bool ReadField(std::string_view text, Vec3& value) { return ReadNumbers(text, {&value.x, &value.y, &value.z}); }

bool ReadField(std::string_view text, Color& value)
{
    if (text.starts_with('#')) text.remove_prefix(1);
    if (text.size() != 6 && text.size() != 8) return false;
    uint32_t bits = 0;
    const char* end = text.data() + text.size();
    if (std::from_chars(text.data(), end, bits, 16).ptr != end) return false;
    value = text.size() == 8 ? Color::Hex(bits >> 8, float(bits & 255) / 255) : Color::Hex(bits);
    return true;
}

bool ReadField(std::string_view text, std::vector<float>& value)
{
    value.clear();
    for (const std::string& one : text::Split(text, ',')) {
        if (!ReadField(one, value.emplace_back())) return false;
    }
    return true;
}

std::string WriteField(bool value) { return value ? "true" : "false"; }
std::string WriteField(int32_t value) { return ToText(value); }
std::string WriteField(int64_t value) { return ToText(value); }
std::string WriteField(float value) { return ToText(value); }
std::string WriteField(double value) { return ToText(value); }
std::string WriteField(const std::string& value) { return value; }
std::string WriteField(Vec2 value) { return Format("{0},{1}", value.x, value.y); }
std::string WriteField(Vec3 value) { return Format("{0},{1},{2}", value.x, value.y, value.z); }

std::string WriteField(const Color& value)
{
    std::string text = "#";
    for (float part : {value.r, value.g, value.b, value.a}) text += ToText(int(part * 255 + 0.5f), "X2");
    return text;
}

std::string WriteField(const std::vector<float>& value)
{
    std::string text;
    for (float one : value) text += (text.empty() ? "" : ",") + ToText(one);
    return text;
}

}  // namespace engine
