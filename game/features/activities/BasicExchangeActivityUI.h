#pragma once
#include "engine/Names.h"
#include "game/features/activities/ActivityKind.h"
#include "game/features/activities/ActivityTaskUIModel.h"

class BasicExchangeActivityItem;

// Shows an activity that offers several exchanges.
class BasicExchangeActivityUI : public Component {
public:
    void Created() override;

    void Init(ActivityTaskUIModel::Activity activity);

private:
    void Buy(const BasicExchangeActivityItem& row);

    ListView* FIELD(veliskWrapContent);

    ActivityTaskUIModel::Activity currentChoiceData;
    std::vector<ActivityOffer> offers;
};
