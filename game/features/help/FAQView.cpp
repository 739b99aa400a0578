#include "game/features/help/FAQView.h"

#include "engine/ui/TextFit.h"

COMPONENT(FAQView)

void FAQView::Created()
{
    titles->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<FAQItem>()->Event_Selected.Add(this, [this](int32_t index) { Select(index); });
    });
    titles->Rows<FAQItem>([this](FAQItem& row, int32_t index) { row.Show(texts[size_t(index)], index == selected); });
}

void FAQView::Show(std::vector<FAQData> shown)
{
    texts = std::move(shown);
    Select(0);
    titles->MoveToTargetPosition(0);
    // In the window of news, a dragon fills the room that a short list leaves.
    if (Node* reader = node->Find("reader")) reader->SetActive(texts.size() < 4);
}

void FAQView::Select(int32_t index)
{
    selected = index;
    titles->RefreshWrapContent(int32_t(texts.size()), false);
    contentText->SetText(texts.empty() ? "" : texts[size_t(index)].Content());
    contentText->node->Get<engine::TextFit>()->ResetScrollPosition();  // also if the player chooses the same text again
}
