#include "game/devtools/ChatTest.h"

#include "engine/scene/Area.h"
#include "game/core/Debug.h"

FIELDS(ChatTest, Component, viewContent, inputText, sendButton)

void ChatTest::Created()
{
    viewContent->area->SetAnchors({0.5f, 1}, {0.5f, 1});
    viewContent->area->SetPivot({0.5f, 1});
    sendButton->click.Add(this, &ChatTest::OnClickSend);
}

void ChatTest::OnClickSend()
{
    constexpr Vec2 margin(28, 20);
    constexpr float gap = 12;
    if (inputText->Text().empty()) return;
    Node* bubble = Templates::Make("ChatTestBubble", viewContent);
    auto* words = bubble->GetWithin<Label>();
    words->SetText(inputText->Text());
    words->linkClicked.Add(this, [](const std::string& link) { Debug::LogFormat("点击了 {0}", link); });

    Vec2 size = words->PreferredSize();
    words->node->area->SetSize(size);
    bubble->area->SetSize(size + margin * 2);
    bubble->area->SetAnchors({0, 1}, {0, 1});
    bubble->area->SetPivot({0, 1});
    bubble->area->SetAnchored({0, -viewHight});
    viewHight += size.y + margin.y * 2 + gap;
    Vec2 room = viewContent->area->Size();
    viewContent->area->SetSize({room.x, std::max(room.y, viewHight)});
    inputText->SetText("");
}
