#include "engine/Names.h"

// Shows the five patterns from which the row class of a new table is put together. No tool uses them yet, so they are
// copied by hand. ./play --panel ScriptStringModule
class ScriptStringModule : public Component {
public:
    void Created() override;

    static constexpr std::string_view fieldFormat = "    {1} {2};  // {0}\n",
                                      classModule = "struct #ScriptName# {\n#Content#};\n",
                                      eventFormat = "    ISLAND(#Content#) \\\n",
                                      eventMoudleStatus = "GlobalVariable::GameState() == GameState::EventTemplate",
                                      eventTablePrefixName = "EventTemplate";

private:
    Label* FIELD(texts);
};
COMPONENT(ScriptStringModule)

void ScriptStringModule::Created()
{
    std::string all;
    for (std::string_view text : {fieldFormat, classModule, eventFormat, eventMoudleStatus, eventTablePrefixName}) {
        all += std::string(text) + "\n\n";
    }
    texts->SetText(all);
}
