#include "engine/Names.h"
#include "engine/scene/Area.h"
#include "game/core/Debug.h"

// A trial of chat bubbles that fit the size of their text, which may hold colours, pictures and links. Beside them a
// list shows rows with the text that stood in the input field when they were made. ./play --panel ChatTest
class ChatTest : public Component {
public:
    void Created() override;

private:
    void OnClickSend();

    ListView* FIELD(wrapContent);
    Node* FIELD(viewContent);  // holds the bubbles
    InputField* FIELD(inputText);
    Button* FIELD(sendButton);
    // The usual size of a bubble, which is narrower for short texts and higher for long ones.
    Vec2 chatTextSize{330, 26};
    float viewHight = 0;  // total height of all bubbles so far
};
COMPONENT(ChatTest)

void ChatTest::Created()
{
    viewContent->area->SetAnchors({0.5f, 1}, {0.5f, 1});
    viewContent->area->SetPivot({0.5f, 1});
    sendButton->click.Add(this, &ChatTest::OnClickSend);
    wrapContent->Event_OnCreateWrapContentItem.Add(
        this, [this](Node* row) { row->GetWithin<Label>()->SetText(inputText->Text()); });
    wrapContent->RefreshWrapContent(20, false);
}

void ChatTest::OnClickSend()
{
    constexpr float gap = 20;
    if (inputText->Text().empty()) return;
    Node* bubble = Templates::Make("ChatTestBubble", viewContent);
    auto* words = bubble->GetWithin<Label>();
    words->SetText(inputText->Text());
    words->linkClicked.Add(this, [](const std::string& link) { Debug::LogFormat("点击了 {0}", link); });

    Vec2 size = chatTextSize, wanted = words->PreferredSize();
    if (wanted.x < size.x) size.x = wanted.x + 0.3f;
    if (wanted.y > size.y) size.y = wanted.y + 0.8f;
    bubble->area->SetSize(size);
    bubble->area->SetAnchors({0, 1}, {0, 1});
    bubble->area->SetPivot({0, 1});
    bubble->area->SetAnchored({0, -viewHight});
    viewHight += size.y + gap;
    viewContent->area->SetSize({viewContent->area->Size().x, viewHight});
}
