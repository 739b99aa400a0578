#pragma once
#include <algorithm>
#include <cstdint>

// A building site: which row of the building shop is built there, and how much of it stands.
class Foundation {
public:
    void InitialzieFoundationData(int32_t shopId, float progress)
    {
        buildShopId = shopId;
        buildProgress = std::clamp(progress, 0.f, 1.f);
    }

    int32_t BuildShopId() const { return buildShopId; }  // 0 for what is no building site
    float BuildProgress() const { return buildProgress; }

    // Records keep whole numbers.
    static constexpr float savedSteps = 10000;

private:
    int32_t buildShopId = 0;
    float buildProgress = 0;
};
