#pragma once
#include "engine/net/Http.h"
#include "game/ui/UIBase.h"

// A panel for testers that uploads the log of the run before as soon as it is shown, and closes when the log has
// arrived.
class UploadLogUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

private:
    void Upload();
    void ShowProgress(float fraction);
    void Ended(const std::string& error);

    Label* progressText = nullptr;
    Image* uploadingProgress = nullptr;
    Button *retryButton = nullptr, *closeButton = nullptr;

    std::optional<engine::HttpCall> upload;
};
