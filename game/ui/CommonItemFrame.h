#pragma once
#include "engine/Names.h"

// How CommonItemFrame draws a frame.
struct FrameOptions {
    bool monsterAvatar = false;  // the rounder frame for a dragon's portrait
    bool playAnimation = false;  // lets the frame glitter
};

// The frame around the icon of an item or dragon, in the colours of its rarity. Frames of the two highest rarities may
// glitter. The panel that uses the frame sets the icon and the count itself:
//     use CommonItemFrame 0 0 90 90 as=frame
class CommonItemFrame : public Component {
public:
    void Created() override;

    // Show the frame for the rarity of the map object or currency with this id.
    void RefreshUI(int32_t id, FrameOptions options = {});
    void RefreshHandBookItemUI(int32_t id, FrameOptions options = {});
    void SetAnimationStatus(bool show);

    Image* FIELD(background);
    Image* FIELD(frame);
    Node* FIELD(frameDeration_1);  // one decoration for each of the rarities 4 to 7
    Node* FIELD(frameDeration_2);
    Node* FIELD(frameDeration_3);
    Node* FIELD(frameDeration_4);
    Image* FIELD(groundDeration);
    Image* FIELD(innerGlow);
    Image* FIELD(streamerImage);  // a streak of light, switched on and off by its parent node
    Image* FIELD(illuminateImage);

    float FIELD(streamerTime) = 0.25f;
    float FIELD(streamerLenght) = 145;
    float FIELD(illuminateTime) = 1;
    int32_t id = 0;

private:
    struct Style;
    // Sets what both kinds of frames have in common. Returns the decoration; null for an id without a rarity from 1
    // to 7.
    const Style* ShowFrame(int32_t id, bool monsterAvatar, const Style (&styles)[7]);
    void ApplyStyle(const Style& style);
    void Glitter(const Color& color);

    std::array<Tween, 3> loops;
};
