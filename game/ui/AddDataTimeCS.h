#pragma once
#include "engine/Names.h"

// Shows times in the text of its node's label: "[time#1700000000]" becomes the date and time in the player's time zone.
class AddDataTimeCS : public Component {
public:
    void Created() override;
    void LateUpdate() override;

    static std::string JudgingAttributesString(std::string_view putText);
    static std::string ChangeDatimeToLocalTime(double seconds);  // since 1970

    const std::string& OldText() const { return oldText; }
    void SetOldText(std::string_view text);

private:
    Label* label = nullptr;
    std::string oldText;  // the text as it is shown
};
