#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

// Panels, rows, map objects and scenes as text, one node a line, two spaces deeper than its parent:
//     panel MailUI class=MailCtrl
//       img background 0 0 1100 640 sprite=panel_bg
//         btn closeButton 510 290 70 70 sprite=btn_close click=Hide
// docs/templates.md lists the kinds and keys. A copy is always made from the lines, never from a live node, so all its
// references point into the copy.
class Templates {
public:
    // Null, with a log line, when there is no such template.
    enum class Shown { AsWritten, No };
    static Node* Make(std::string_view name, Node* parent, Shown shown = Shown::AsWritten);
    // Another one of the lines that a node came from, such as a list's next row from its first.
    static Node* Copy(const Node* from, Node* parent, Shown shown = Shown::AsWritten);
    static bool Exists(std::string_view name);

    // Every line that is not indented begins a template; a text may hold several. `source` is named in messages.
    static void Read(std::string_view text, std::string source);
    static void ReadPackaged();  // all that came with the program; once is enough
    // All .ui files of a folder. Calling it again reads only what was saved since, for the nodes made from then on, and
    // tells whether there was any.
    static bool ReadFolder(const std::string& folder);

    // Is asked for the lines of names that were never read.
    using Provider = std::function<std::optional<std::string>(std::string_view name)>;
    static void SetProvider(Provider provider);

    static std::vector<std::string> Names();
    // What is wrong with a template: fields without a child, names that two children share, keys that nobody knows.
    static std::vector<std::string> Check(std::string_view name);
};

}  // namespace engine
