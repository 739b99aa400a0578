#pragma once
#include <string>
#include <string_view>

#include "engine/core/Date.h"
#include "engine/scene/Component.h"

// Keeps the rules for minors: who has not proved their identity plays for a trial time only, and minors play neither at
// night nor longer than a part of each day. Days and nights are Beijing's, by the server's clock.
class AntiAddictionMgr : public engine::Component {
public:
    enum class Generation { Child, Teens, Juvenile, Adults };  // from 0, 8, 16 and 18 years on

    static constexpr int32_t ExperienceTime = 3600;  // seconds of trial, in all

    void Bind(engine::Binder& binder) override;
    void Created() override;
    void Update() override;
    void Paused(bool paused) override;
    void Quit() override;

    // At every login. The rules are skipped where the store that sold the game applies them.
    static void Initialize(bool certified, bool skipCheck);
    static void StartTiming();  // once the island stands
    static void StopTiming();   // with the player's game
    static void Save();

    static bool Certified();
    static bool SkipCheck();
    static Generation GetGeneration();
    static bool Minor();
    static float MaxOnlineTime();  // hours of today

    // Before each payment, in yuan. Who may not pay is told why, or asked who they are.
    static bool CheckPurchaseAmount(float price);

    static bool VerifyIDCard(std::string_view number);
    static bool VerifyName(std::string_view name);
    static bool VerifyBirthday(std::string_view birthday);  // yyyyMMdd

    static engine::Date GetBeiJingDateTime();
    static std::string GetBeiJingDay();  // as it is stored
};
