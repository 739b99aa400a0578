#pragma once
#include "engine/Names.h"

// The pool of pictures for all ParticleSystem_2D. Systems whose picture has the same name share its copies.
class ParticleSystem_2DMgr {
public:
    static Node* GetOneElement(const Node& particleTemplate);  // the returned picture is hidden
    static void RecycleOneElement(Node* element);
};
