#include "game/ui/dialogs/DescribeUI.h"

#include "game/tables/L10NMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(DescribeUI)

void DescribeUI::Open(int32_t title, int32_t content)
{
    auto* help = UIMgr::ShowUI<DescribeUI>(UIDef::DescribeUI);
    if (help) help->RefreshUI(L10NMgr::GetText(title), L10NMgr::GetText(content));
}

void DescribeUI::RefreshUI(std::string title, std::string content)
{
    titleText->SetText(std::move(title));
    contentText->SetText(std::move(content));
}
