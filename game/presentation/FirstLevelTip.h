#pragma once
#include <functional>
#include <string>

#include "engine/Names.h"

// A few words or a number that float up from where something happened, and fade. Tips come from the pool in
// CommonObjectMgr, because there can be many at once.
class FirstLevelTip : public Component {
public:
    static constexpr int32_t Default_MapTip_Size = 50, Default_UITip_Size = 24;
    static constexpr Color Default_MapTip_Color = Color::Hex(0xFFCA28);
    static constexpr Color MajorfestivalScore_MapTip_Color = Color::Hex(0x7EE4FE);
    static constexpr Color Diamond_MapTip_Color = Color::Hex(0xE548A8);
    static constexpr Color OreStone_MapTip_Color = Color::Hex(0xDA90FF);
    static constexpr Color Score_MapTip_Color = Color::Hex(0xAAE768);
    static constexpr Color Default_UITip_Color = Color::Hex(0xED4671);

    struct Look {
        int32_t size;
        Color color;
        bool outline = true;
    };
    // The callback is called when the tip has returned to its pool.
    void ShowMapTip(const std::string& content, Vec3 position, const Look& look, std::function<void()> callback);
    void ShowUITip(const std::string& content, Vec3 position, const Look& look, std::function<void()> callback);
    void ClearAnimation();  // back into the pool at once, without the callback

    Label* FIELD(des);

private:
    enum class From { Map, UI };
    void Show(From from, const std::string& content, Vec3 position, const Look& look, std::function<void()> callback);
    void CallBack_AnimationOver();

    std::function<void()> whenOver;
    Tween tweenAnimation;
};
