#pragma once
#include "engine/Names.h"

// What all ParticleSystem_2D fly with: copies of their pictures, used again by whoever has a picture of that name.
class ParticleSystem_2DMgr {
public:
    static Node* GetOneElement(const Node& particleTemplate);  // hidden
    static void RecycleOneElement(Node* element);
};
