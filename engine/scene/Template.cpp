#include "engine/scene/Template.h"

#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/scene/Blueprint.h"
#include "engine/scene/TemplateText.h"

namespace engine {
namespace {

struct Entry {
    std::unique_ptr<Blueprint> lines;     // the template as written
    std::unique_ptr<Blueprint> prepared;  // the template with its "use" lines replaced; nodes are made from this
    std::vector<std::string> problems;
    bool ready = false;
};

// Templates are read once and shared by all games of the process. Entries that a newer text has replaced are kept,
// because nodes still point to their lines.
std::map<std::string, std::unique_ptr<Entry>, std::less<>> entries;
std::vector<std::unique_ptr<Entry>> replaced;
std::map<std::string, std::filesystem::file_time_type> readFiles;
Templates::Provider provider;

Entry* Find(std::string_view name)
{
    auto at = entries.find(name);
    if (at != entries.end()) return at->second.get();
    if (!provider) return nullptr;
    auto lines = provider(name);
    if (!lines) return nullptr;
    Templates::Read(*lines, std::string(name));
    at = entries.find(name);
    return at == entries.end() ? nullptr : at->second.get();
}

// Replaces each "use" line by the lines of the template that it names. The numbers of the use line override those of
// the template; its keys and children are added behind the template's own.
void Insert(std::unique_ptr<Blueprint>& line, std::vector<std::string>& problems, int depth)
{
    if (line->kind == "use") {
        Entry* used = depth < 16 ? Find(line->name) : nullptr;  // a template may use itself by mistake
        if (!used) {
            problems.push_back(line->source + ": there is no template \"" + line->name + "\" to use");
            line->kind = "node";
            return;
        }
        auto copy = used->lines->Clone();
        if (const std::string* name = line->Find("as")) copy->name = *name;
        std::erase_if(line->keyValues, [](auto& key) { return key.name == "as"; });
        // A use line that gives only x and y keeps the template's size.
        copy->numbers.resize(std::max(copy->numbers.size(), line->numbers.size()));
        std::copy(line->numbers.begin(), line->numbers.end(), copy->numbers.begin());
        copy->keyValues.insert(copy->keyValues.end(), line->keyValues.begin(), line->keyValues.end());
        for (auto& child : line->children) copy->children.push_back(std::move(child));
        line = std::move(copy);
        return Insert(line, problems, depth + 1);
    }
    for (auto& child : line->children) Insert(child, problems, depth);
}

// The template, ready for making nodes; null when there is no such template. Its mistakes are logged at the first use.
Entry* Ready(std::string_view name)
{
    Entry* entry = Find(name);
    if (!entry || entry->ready) return entry;
    entry->ready = true;
    auto lines = entry->lines->Clone();  // a copy, because other templates may "use" the lines as written
    Insert(lines, entry->problems, 0);
    for (std::string& problem : lines->Prepare()) entry->problems.push_back(std::move(problem));
    for (const std::string& problem : entry->problems) Log::Warning(problem);
    entry->prepared = std::move(lines);
    return entry;
}

}  // namespace

Node* Templates::Make(std::string_view name, Node* parent, Shown shown)
{
    Entry* entry = Ready(name);
    if (entry) return entry->prepared->Make(parent, shown == Shown::AsWritten);
    Log::Error("There is no template \"" + std::string(name) + "\"");
    return nullptr;
}

Node* Templates::Copy(const Node* from, Node* parent, Shown shown)
{
    const Blueprint* lines = Blueprint::Of(*from);
    if (lines) return lines->Make(parent, shown == Shown::AsWritten);
    Log::Error("\"" + from->Name() + "\" was not made from a template");
    return nullptr;
}

bool Templates::Exists(std::string_view name) { return Find(name) != nullptr; }

void Templates::Read(std::string_view text, std::string source)
{
    for (auto& lines : ReadTemplates(text, source)) {
        auto& entry = entries[lines->name];
        if (entry) replaced.push_back(std::move(entry));
        entry = std::make_unique<Entry>();
        entry->lines = std::move(lines);
    }
}

void Templates::ReadPackaged()
{
    static const bool read = [] {
        const size_t before = replaced.size();
        for (const auto& file : Resources::LoadFolder<TextAsset>("ui")) Read(file->text, file->name);
        for (size_t i = before; i < replaced.size(); i++) {
            const Blueprint& lines = *replaced[i]->lines;
            Log::Error(lines.source + ": " + lines.name + " stands again in " + Find(lines.name)->lines->source);
        }
        return true;
    }();
    (void)read;
}

bool Templates::ReadFolder(const std::string& folder)
{
    bool found = false;
    std::vector<std::filesystem::path> files;
    std::error_code error;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder, error)) {
        if (file.path().extension() == ".ui") files.push_back(file.path());
    }
    if (error) Log::Error("The templates in " + folder + " cannot be read: " + error.message());
    std::sort(files.begin(), files.end());
    for (const auto& path : files) {
        auto saved = std::filesystem::last_write_time(path, error);
        auto& known = readFiles[path.string()];
        if (known == saved) continue;
        known = saved;
        std::stringstream text;
        text << std::ifstream(path).rdbuf();
        Read(text.str(), std::filesystem::relative(path, folder).string());
        found = true;
    }
    return found;
}

void Templates::SetProvider(Provider asked) { provider = std::move(asked); }

std::vector<std::string> Templates::Names()
{
    std::vector<std::string> names;
    for (const auto& [name, entry] : entries) names.push_back(name);
    return names;
}

std::vector<std::string> Templates::Check(std::string_view name)
{
    Entry* entry = Ready(name);
    return entry ? entry->problems : std::vector<std::string>{"there is no template \"" + std::string(name) + "\""};
}

}  // namespace engine
