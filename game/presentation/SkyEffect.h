#pragma once
#include "engine/Names.h"

// Two layers of clouds that drift over the map. They follow the camera, each layer at its own speed, which gives the
// sky depth.
class SkyEffect : public Component {
public:
    void Created() override;
    void Update() override;

private:
    struct Layer {
        const char* name;
        int32_t count, looks;  // how many clouds, and how many sprites to choose from
        float drift;           // how far clouds move along both axes in each frame
        float follow;          // how much of the camera's movement the clouds follow: 1 is all of it
        Vec2 margin;           // a cloud this far beyond the view comes back on the other side
        Color color;
        std::vector<Node*> clouds = {};
    };

    void LayOut();
    void ChangeLook(const Layer& layer, Node& cloud) const;
    void ComeBack(const Layer& layer, Node& cloud) const;

    Layer layers[2]{{"cloud1", 70, 4, 0.03f, 0.5f, {2, 1}, Color(1, 1, 1, 0.16f)},
                    {"cloud2", 10, 2, 0.01f, 0.8f, {0.605f, 3}, Color(1, 1, 1, 0.12f)}};
};
