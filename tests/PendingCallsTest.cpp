#include <filesystem>
#include <fstream>
#include <sstream>

// A call of something that is not built yet is left out, and its place marked with a comment: "pending: " and the
// operation, Class::Name(). Who builds the operation connects these places; the test finds the forgotten ones.
namespace {
namespace fs = std::filesystem;

constexpr std::string_view Mark = "pending: ";

struct PendingCall {
    std::string place;  // file:line
    std::string type;
    std::string operation;  // empty where the mark names none
};

std::string_view NameAt(std::string_view text, size_t at)
{
    size_t end = at;
    while (end < text.size() && (std::isalnum(static_cast<unsigned char>(text[end])) || text[end] == '_')) end++;
    return text.substr(at, end - at);
}

PendingCall ReadMark(std::string place, std::string_view text)
{
    std::string_view type = NameAt(text, 0);
    text.remove_prefix(type.size());
    std::string_view operation = text.starts_with("::") ? NameAt(text, 2) : "";
    bool complete = !operation.empty() && text.substr(2 + operation.size()).starts_with("()");
    return {std::move(place), std::string(type), complete ? std::string(operation) : ""};
}

// What stands between the braces of the class whose name begins there; nothing for a mere mention.
std::string_view Body(std::string_view text, size_t name)
{
    size_t begin = text.find_first_of("{;()", name);
    if (begin == text.npos || text[begin] != '{') return {};
    size_t end = begin;
    for (int depth = 0; end < text.size(); end++) {
        depth += text[end] == '{' ? 1 : text[end] == '}' ? -1 : 0;
        if (depth == 0) break;
    }
    return text.substr(begin, end - begin);
}

bool Declares(std::string_view body, std::string_view operation)
{
    for (size_t at = body.find(operation); at != body.npos; at = body.find(operation, at + 1)) {
        bool whole = NameAt(body, at) == operation && NameAt(body, at - 1).size() == 0;
        if (whole && body.substr(at + operation.size()).starts_with("(")) return true;
    }
    // A macro makes a family of them: GetSingle##Row(id)
    for (size_t at = body.find("##"); at != body.npos; at = body.find("##", at + 2)) {
        size_t begin = at;
        while (begin > 0 && !NameAt(body, begin - 1).empty()) begin--;
        if (begin < at && operation.starts_with(body.substr(begin, at - begin))) return true;
    }
    return false;
}

class Sources {
public:
    void Add(const std::string& file, const std::string& text)
    {
        std::istringstream lines(text);
        std::string line, code;
        for (int number = 1; std::getline(lines, line); number++) {
            size_t comment = line.find("//"), mark = comment == line.npos ? comment : line.find(Mark, comment);
            if (mark != line.npos)
                calls.push_back(ReadMark(file + ":" + std::to_string(number), line.substr(mark + Mark.size())));
            code += line.substr(0, line.find("//")) + "\n";
        }
        if (file.ends_with(".h")) AddClasses(code);
    }

    // One line for every mark that has had its time, or that names no operation.
    std::string Faults() const
    {
        std::string faults;
        for (const PendingCall& call : calls) {
            if (call.operation.empty())
                faults += call.place + ": a pending call is marked as Class::Operation()\n";
            else if (Has(call.type, call.operation))
                faults += call.place + ": " + call.type + "::" + call.operation + "() exists by now: call it\n";
        }
        return faults;
    }

private:
    // Declared by the class or by one that it is derived from.
    bool Has(const std::string& type, std::string_view operation) const
    {
        auto found = classes.find(type);
        if (found == classes.end()) return false;
        if (Declares(found->second.body, operation)) return true;
        return std::ranges::any_of(found->second.bases, [&](const auto& base) { return Has(base, operation); });
    }

    void AddClasses(std::string_view code)
    {
        for (std::string_view word : {"class ", "struct "}) {
            for (size_t at = code.find(word); at != code.npos; at = code.find(word, at + 1)) {
                size_t name = at + word.size();
                Class& known = classes[std::string(NameAt(code, name))];
                std::string_view body = Body(code, name);
                known.body += body;
                if (body.empty()) continue;
                std::string_view head = code.substr(name, size_t(body.data() - code.data()) - name);
                for (size_t base = head.find("public "); base != head.npos; base = head.find("public ", base + 1)) {
                    known.bases.emplace_back(NameAt(head, base + 7));
                }
            }
        }
    }

    std::vector<PendingCall> calls;
    struct Class {
        std::string body;  // what stands between its braces
        std::vector<std::string> bases;
    };
    std::unordered_map<std::string, Class> classes;
};
}  // namespace

TEST(pending_calls, AreMadeOnceTheirOperationExists)
{
    Sources sources;
    const fs::path root = SOURCE_FOLDER;
    for (const char* folder : {"engine", "game", "server"}) {
        if (!fs::exists(root / folder)) continue;
        for (const auto& entry : fs::recursive_directory_iterator(root / folder)) {
            const fs::path& file = entry.path();
            if (file.extension() != ".h" && file.extension() != ".cpp") continue;
            std::ifstream in(file);
            sources.Add(fs::relative(file, root).string(), {std::istreambuf_iterator<char>(in), {}});
        }
    }
    EXPECT_EQ(sources.Faults(), "");
}

TEST(pending_calls, AreToldByTheClassThatDeclaresTheOperation)
{
    Sources sources;
    sources.Add("game/Mail.h",
                "class Shop;\n"
                "class Mail : public Base<int> {\n"
                "    void Send() { if (ready) { Go(); } }\n"
                "    void Read();  // Count() is for later\n"
                "};\n"
                "struct Letter { void Open(); };\n"
                "class Tables {\n"
                "#define TABLE(Row) void Get##Row();\n"
                "};\n");
    sources.Add("game/Shop.cpp",
                "    // pending: Mail::Read()\n"
                "    // pending: Mail::Open()\n"
                "    int count = 0;  // pending: Mail::Count()\n"
                "    // pending: Shop::Read()\n"
                "    // pending: the rest\n"
                "    // pending: Tables::GetPrices()\n"
                "    // pending: Tables::Reload()\n"
                "    // The postman comes: pending: Mail::Send()\n");
    EXPECT_EQ(sources.Faults(),
              "game/Shop.cpp:1: Mail::Read() exists by now: call it\n"
              "game/Shop.cpp:5: a pending call is marked as Class::Operation()\n"
              "game/Shop.cpp:6: Tables::GetPrices() exists by now: call it\n"
              "game/Shop.cpp:8: Mail::Send() exists by now: call it\n");
}
