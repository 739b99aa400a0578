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
// A copy is always made from the lines, never from a live node, so all references point into the copy.
class Templates {
public:
    // Null, with a log line, when there is no such template. `active` false: made hidden, filled later.
    static Node* Make(std::string_view name, Node* parent, bool active = true);
    // A subtree of a template, such as the row of a list: "MailUI/background/content/row".
    static bool Exists(std::string_view name);

    // Asked for the lines of every name without a file.
    using Provider = std::function<std::optional<std::string>(std::string_view name)>;
    static void SetProvider(Provider provider);

    // Templates are read from the packaged folder, or from a folder of sources whose files reload when saved.
    static void ReadFolder(std::string folder);
    static void Add(std::string name, std::string lines);
    static void Reload(std::string_view name);

    // What is wrong with a template: fields without a child, names that two children share, keys that nobody knows.
    static std::vector<std::string> Check(std::string_view name);
};

}  // namespace engine
