#include "engine/Names.h"
#include "game/features/evolution/EvolutionModel.h"

// The tab of the evolution panel. A mark tells that an evolution is ready.
class EvolutionSelectSwichItem : public Component {
public:
    void Created() override;

private:
    Node* FIELD(tip);
};
COMPONENT(EvolutionSelectSwichItem)

void EvolutionSelectSwichItem::Created()
{
    EvolutionModel::Event_EvolutionTipStatus().Add(this, [this] {
        tip->SetActive(std::ranges::any_of(EvolutionModel::CurrentSelectTagList(), EvolutionModel::IsReady));
    });
}
