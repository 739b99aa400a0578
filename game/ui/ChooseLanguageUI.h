#pragma once
#include <functional>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/VeliskWrapContent.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIBase.h"

enum class LanguageChoose { Game, RecommandLeague, CreateLeague, ModifyLeague };

// A row of ChooseLanguageUI: a language with its flag and name.
class LanguageItem : public engine::VeliskWrapContentItem {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;
    void Show(LanguageTypeEnum type, LanguageChoose choose);

    engine::Event<LanguageTypeEnum> Event_ChooseLanguage;

private:
    LanguageTypeEnum language = LanguageTypeEnum::Chinese;
    engine::Image* countryIcon = nullptr;
    engine::Label* countryName = nullptr;
    engine::Button* chooseLanguage = nullptr;
    engine::Node* mask = nullptr;  // marks the language that the player has chosen for the game
};

// The panel in which the player chooses a language: one for the game, among those that have texts, or one for an
// alliance. The panel only passes the choice to the callback.
class ChooseLanguageUI : public UIBase {
public:
    static void Open(LanguageChoose choose, std::function<void(LanguageTypeEnum)> chosen);

    void Bind(engine::Binder& binder) override;
    void OnCreate() override;
    void RefreshUI(LanguageChoose choose, std::function<void(LanguageTypeEnum)> chosen);

private:
    const std::vector<LanguageTypeEnum>& Languages() const;
    void ChooseLanguage(LanguageTypeEnum type);

    engine::ListView* scrollComponent = nullptr;
    engine::Label* title = nullptr;

    LanguageChoose currentChoose = LanguageChoose::Game;
    std::function<void(LanguageTypeEnum)> callback;
};
