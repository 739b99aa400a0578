#pragma once
#include "engine/Names.h"

// Lets a label's text name moments: "[time#1700000000]" shows as the date and time where the player is.
class AddDataTimeCS : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void LateUpdate() override;

    static std::string JudgingAttributesString(std::string_view putText);
    static std::string ChangeDatimeToLocalTime(double seconds);  // since 1970

    const std::string& OldText() const { return oldText; }
    void SetOldText(std::string_view text);

private:
    Label* label = nullptr;
    std::string oldText;  // as it is shown
};
