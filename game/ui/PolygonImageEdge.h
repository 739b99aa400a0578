#pragma once
#include <vector>

#include "engine/scene/Component.h"

// How far each corner of a PolygonImage reaches: 1 is the full radius. Panels write their values into Weights().
class PolygonImageEdge : public engine::Component {
public:
    std::vector<float>& Weights() { return m_Weights; }
    int32_t EdgeCount() const { return int32_t(m_Weights.size()); }

private:
    std::vector<float> FIELD(m_Weights);
};
