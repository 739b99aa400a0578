#pragma once
#include "engine/Names.h"

// Two layers of clouds that drift over the map and follow the camera at their own pace, so that the sky looks high.
class SkyEffect : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

private:
    struct Layer {
        const char* name;
        int32_t count, looks;
        float drift;   // along both axes, each frame
        float follow;  // part of the camera's way that it goes along
        Vec2 margin;   // beyond which a cloud comes back on the other side
        Color color;
        std::vector<Node*> clouds = {};
    };

    void LayOut();
    void ChangeLook(const Layer& layer, Node& cloud) const;
    void ComeBack(const Layer& layer, Node& cloud) const;

    Layer layers[2]{{"cloud1", 70, 4, 0.03f, 0.5f, {2, 1}, Color(1, 1, 1, 0.16f)},
                    {"cloud2", 10, 2, 0.01f, 0.8f, {0.605f, 3}, Color(1, 1, 1, 0.12f)}};
};
