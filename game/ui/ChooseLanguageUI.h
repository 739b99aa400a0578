#pragma once
#include <functional>

#include "game/tables/L10NMgr.h"
#include "game/ui/UIBase.h"

enum class LanguageChoose { Game, RecommandLeague, CreateLeague, ModifyLeague };

// The panel in which the player chooses a language: one for the game, among those that have texts, or one for an
// alliance. The panel only passes the choice to the callback.
class ChooseLanguageUI : public UIBase {
public:
    static void Open(LanguageChoose choose, std::function<void(LanguageTypeEnum)> chosen);

    void OnCreate() override;
    void RefreshUI(LanguageChoose choose, std::function<void(LanguageTypeEnum)> chosen);

private:
    const std::vector<LanguageTypeEnum>& Languages() const;
    void ChooseLanguage(LanguageTypeEnum type);

    ListView* FIELD(scrollComponent);
    Label* FIELD(title);

    LanguageChoose currentChoose = LanguageChoose::Game;
    std::function<void(LanguageTypeEnum)> callback;
};
