#pragma once
#include <vector>

#include "engine/scene/Component.h"

// How far each corner of a PolygonImage reaches: 1 is the full radius. Panels write their values into Weights().
class PolygonImageEdge : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;

    std::vector<float>& Weights() { return m_Weights; }
    int32_t EdgeCount() const { return int32_t(m_Weights.size()); }

private:
    std::vector<float> m_Weights;
};
