#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/core/Date.h"
#include "engine/scene/Component.h"

// Enforces the rules for minors. A player who has not proved his identity may play for a trial time only. Minors may
// neither log in at night nor play for longer than some hours a day. Days and nights are those of Beijing, by the
// server's clock.
class AntiAddictionMgr : public engine::Component {
public:
    enum class Generation { Child, Teens, Juvenile, Adults };  // from 0, 8, 16 and 18 years on

    static constexpr int32_t ExperienceTime = 3600;  // seconds of the trial, over all starts of the game

    void Created() override;
    void Update() override;
    void Paused(bool paused) override;
    void Quit() override;

    // Call it at every login. skipCheck: the store that sold the game applies the rules itself.
    static void Initialize(bool certified, bool skipCheck);
    static void StartTiming();  // call it when the island has been loaded
    static void StopTiming();   // call it when the player's game ends
    static void Save();

    static bool Certified();
    static bool SkipCheck();
    static Generation GetGeneration();
    static bool Minor();
    static float MaxOnlineTime();  // hours that a minor may play today

    // Call it before each payment, with the price in yuan. False when the player may not pay; he is then told why, or
    // asked to prove his identity.
    static bool CheckPurchaseAmount(float price);

    static constexpr int32_t Max_Verify_Count = 3;  // failures a day; after them the player has to wait until tomorrow

    // Has the server check the player's name and identity number, and tells the player the result. Calls back when the
    // server has accepted or denied them, not when there was no answer or an error.
    static void ProveIdentity(const std::string& name, const std::string& idCard,
                              std::function<void(bool isProved)> decided);
    static bool VerifyIDCard(std::string_view number);
    static bool VerifyName(std::string_view name);
    static bool VerifyBirthday(std::string_view birthday);  // yyyyMMdd

    static engine::Date GetBeiJingDateTime();
    static std::string GetBeiJingDay();  // the day as MinorNotes stores it
};
