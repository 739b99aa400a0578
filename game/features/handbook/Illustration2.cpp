#include "engine/Names.h"

// Rays that turn behind a legendary card for a while and fade away.
class Illustration2 : public Component {
public:
    void Enabled() override;
    void Update() override;

    Image* FIELD(target);
    float FIELD(angularVelocity) = 90;  // degrees a second
    float FIELD(lifeTime) = 3;

private:
    float timer = 0, initAlpha = -1;
    bool isPlaying = false;
};
COMPONENT(Illustration2)

void Illustration2::Enabled()
{
    Tweens::Kill(target);
    if (initAlpha < 0) initAlpha = target->GetColor().a;
    target->SetColor(target->GetColor().WithAlpha(initAlpha));
    timer = 0;
    isPlaying = true;
}

void Illustration2::Update()
{
    if (!isPlaying) return;
    timer += Time::Delta();
    node->SetAngles(node->Angles() + Vec3(0, 0, angularVelocity * Time::Delta()));
    if (timer < lifeTime) return;
    isPlaying = false;
    Tweens::To(target, Alpha, 0, 0.2f).OnComplete(this, [this] { node->SetActive(false); });
}
