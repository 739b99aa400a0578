#include "game/screen/selection/FoldingPlaque.h"

namespace {
constexpr float turnTime = 0.12f, foldTime = 0.24f;
}

bool FoldingPlaque::Turn(Group* plaque, Node* arrow)
{
    Node* body = plaque->node;
    if (Tweens::IsTweening(body) || Tweens::IsTweening(arrow)) return false;
    bool folds = body->IsActive();
    Tweens::To(arrow, Rotation, folds ? 0 : -180, turnTime).OnComplete(body, [=] {
        body->SetActive(true);
        Tweens::To(plaque, Alpha, folds ? 0 : 1, foldTime).From(folds ? 1 : 0);
        Tweens::To(body, Scale, Vec3(folds ? 0 : 1, 1, 1), foldTime)
            .From(Vec3(folds ? 1 : 0, 1, 1))
            .Ease(folds ? Ease::InBack : Ease::OutBack)
            .OnComplete(body, [=] { body->SetActive(!folds); });
    });
    return true;
}
