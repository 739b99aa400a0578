#include "bench/Compare.h"
#include "engine/core/Format.h"
#include "engine/GameLoop.h"
#include "engine/scene/Area.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/VeliskWrapContent.h"

using namespace engine;

namespace {

constexpr float rowHeight = 50;

void Fill(Node* row, int index) { row->Get<Label>()->SetText(Format("Letter {0}", index)); }

void Measure()
{
    GameLoop loop;
    Templates::Read(
        "panel Bench\n"
        "  list rows 0 0 200 500 dir=down\n"
        "    txt row 0 0 200 50 class=VeliskWrapContentItem\n",
        "bench");
    auto* list = Templates::Make("Bench", Scene::Root())->GetWithin<ListView>();
    list->Event_OnRefreshWrapContentItem.Add([](Node* row, int32_t index) { Fill(row, index); });
    list->RefreshWrapContent(10000, true);
    loop.Frame(0);

    std::vector<Node*> byHand;
    for (size_t i = 0; i < list->ItemList().size(); i++) {
        byHand.push_back(Templates::Copy(list->GetItem(0)->node, list->Content()));
    }
    int step = 0;
    bench::Compare(
        "list of 10,000 rows, one step", 2.0, [&] { list->MoveToTargetPosition(++step % 9000); },
        [&] {
            step++;
            for (size_t i = 0; i < byHand.size(); i++) {
                int index = step + int(i);
                byHand[i]->area->SetAnchored({0, -rowHeight * float(index)});
                Fill(byHand[i], index);
            }
        });
}

const bench::Rows rows(Measure);

}  // namespace
