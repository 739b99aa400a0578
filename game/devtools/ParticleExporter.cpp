#include "game/devtools/ParticleExporter.h"

#include "engine/assets/Files.h"
#include "engine/desktop/Device.h"
#include "engine/desktop/Screenshot.h"
#include "engine/motion/Particles.h"
#include "game/core/Debug.h"

using engine::Picture, engine::Pixel, engine::Texture;

COMPONENT(ParticleExporter)

namespace {

Picture WithTransparency(const Picture& onBlack, const Picture& onWhite)
{
    Picture effect = onBlack;
    for (int y = 0; y < effect.Height(); y++) {
        for (int x = 0; x < effect.Width(); x++) {
            Pixel pixel = onBlack.At(x, y);
            pixel.a = uint8_t(255 - std::max(0, onWhite.At(x, y).r - pixel.r));
            // Undoes the darkening of partly transparent pixels by the black background.
            for (uint8_t* part : {&pixel.r, &pixel.g, &pixel.b}) {
                if (pixel.a > 0) *part = uint8_t(std::min(255, *part * 255 / pixel.a));
            }
            effect.Set(x, y, pixel);
        }
    }
    return effect;
}

}  // namespace

void ParticleExporter::Started()
{
    Time::CaptureRate(frameRate);
    finalLifeTime = manualSetLifeTime ? lifeTime : LifeTimeOfEffect();
    // Each camera gets half of the screen.
    Vec2 screen = engine::Device::ScreenSize();
    if (int(screen.x) % 2 != 0) Debug::LogErrorFormat("屏幕宽度不是偶数{0}", screen.x);
    for (Camera* camera : {blackCamera, whiteCamera}) {
        camera->target = std::make_shared<Texture>("effect", Picture(int(screen.x) / 2, int(screen.y)));
    }
}

float ParticleExporter::LifeTimeOfEffect() const
{
    float longest = 0;
    for (const auto* part : particle->GetAllWithin<engine::Particles>()) longest = std::max(longest, part->duration);
    return longest;
}

void ParticleExporter::Update()
{
    if (isFinished) return;
    currentTime += Time::Delta();
    if (currentTime <= finalLifeTime + float(Time::nearly)) {
        Run(Capture(Format("{0}/{1:D4}.png", particle->Name(), ++currentIndex)));
    } else {
        isFinished = true;
        Debug::LogFormat("导出{0}成功，共{1}张图片", particle->Name(), currentIndex);
    }
}

Routine ParticleExporter::Capture(std::string fileName)
{
    co_await engine::EndOfFrame();
    engine::Screenshot::Take();  // lets both cameras draw
    Picture effect = WithTransparency(blackCamera->target->Pixels(), whiteCamera->target->Pixels());
    if (!engine::Files::Write(fileName, effect.ToPng())) Debug::LogErrorFormat("cannot write {0}", fileName);
}
