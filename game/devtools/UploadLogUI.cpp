#include "engine/net/Http.h"
#include "game/analytics/UploadLog.h"
#include "game/core/Debug.h"
#include "game/devtools/LogUtil.h"
#include "game/ui/UIBase.h"

// A panel for testers that uploads the log of the run before as soon as it is shown, and closes when the log has
// arrived.
class UploadLogUI : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

private:
    void Upload();
    void ShowProgress(float fraction);
    void Ended(const std::string& error);

    Label* FIELD(progressText);
    Image* FIELD(uploadingProgress);
    Button *FIELD(retryButton), *FIELD(closeButton);

    std::optional<engine::HttpCall> upload;
};
COMPONENT(UploadLogUI)

void UploadLogUI::OnCreate()
{
    uploadingProgress->fill = Image::Fill::Right;
    retryButton->click.Add(this, &UploadLogUI::Upload);
}

void UploadLogUI::OnShow()
{
    UIBase::OnShow();
    Upload();
}

void UploadLogUI::Upload()
{
    if (upload && !upload->Ended()) return;
    ShowProgress(0);
    retryButton->node->SetActive(false);
    closeButton->node->SetActive(false);
    upload = UploadLog::DoUpload(LogUtil::BackupLogFile(), "Log",
                                 Alive(this, [this](const std::string& error) { Ended(error); }));
    if (!upload) Ended("no log");
    // A request that could not be started never calls back.
    if (upload && !upload->Started()) Ended(upload->Answer().error);
}

void UploadLogUI::Update()
{
    if (upload && !upload->Ended()) ShowProgress(upload->Sent());
}

void UploadLogUI::ShowProgress(float fraction)
{
    const std::string percent = Format("{0}%", int32_t(fraction * 100));
    if (progressText->Text() != percent) Debug::Log("Log文件上传进度：" + percent);
    progressText->SetText(percent);
    uploadingProgress->amount = fraction;
}

void UploadLogUI::Ended(const std::string& error)
{
    if (error.empty()) return Hide();
    progressText->SetText(Format("Upload Error:{0}, please retry", error));
    retryButton->node->SetActive(true);
    closeButton->node->SetActive(true);
}
