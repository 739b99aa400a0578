#include <map>

#include "engine/assets/Asset.h"
#include "engine/assets/Resources.h"
#include "engine/core/Text.h"
#include "engine/Names.h"
#include "game/core/Debug.h"

// A trial of names as links in a text. The log shows which name was tapped: ./play --panel ClickTest
class ClickTest : public Component {
public:
    void Created() override;

private:
    void LoadText();
    void OnHrefClick(const std::string& hrefName, int32_t id);

    Label* FIELD(_text);
    std::map<int32_t, std::vector<std::string>> dictionary;  // the fields of each line, numbered from 1
};
COMPONENT(ClickTest)

void ClickTest::Created()
{
    LoadText();
    std::string all;
    for (const auto& [id, fields] : dictionary) {
        all += Format("<link={0}><color=#2F8A4A>{1}</color></link>  {2}\n", id, fields[0], fields.back());
    }
    _text->SetText(all);
    _text->linkClicked.Add(this, [this](const std::string& link) {
        int32_t id = engine::text::ToInt(link).value_or(0);
        OnHrefClick(dictionary.at(id)[0], id);
    });
}

void ClickTest::LoadText()
{
    auto asset = engine::Resources::Load<engine::TextAsset>("guide/pinglun");
    for (const std::string& line : engine::text::Split(asset ? asset->text : "", '\n')) {
        std::string_view words = engine::text::Trim(line);
        if (!words.empty()) dictionary[int32_t(dictionary.size()) + 1] = engine::text::Split(words, ',');
    }
}

void ClickTest::OnHrefClick(const std::string& hrefName, int32_t id)
{
    Debug::LogFormat("点击了 {0}  id:{1}", hrefName, id);
}
