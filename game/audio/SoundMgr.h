#pragma once
#include <cstdint>
#include <string_view>

#include "engine/scene/Component.h"

// Plays music and sound effects, with a function for each occasion. The clips are in assets/sounds. Buttons need no
// call: SoundMgr plays their clicks by itself.
class SoundMgr : public engine::Component {
public:
    // The player's settings. Before the login both return true, even while music and sounds can be heard.
    static bool MusicMute();
    static bool SoundMute();
    static void SetMusicMute(bool on);
    static void SetSoundMute(bool on);

    static void StopAllSound();  // but not the music

    // ---- music
    static void PlayLoginAndBaseCampBGM() { Music("sfx_bgm"); }
    static void PlayChapterSelectBGM();
    static void PlayHasEnemyChapterBGM();
    static void PlayPlunderBGM() { Music("sfx_bgm6"); }
    static void PlayLeaguebossBGM() { Music("sfx_bgm_Boss"); }
    static void PlayEventChapterAnimation();
    static void PlayCutscenesAnimation() { Music("sfx_comic_bgm", false); }  // for a story in pictures; plays once

    // ---- work on the island. Call PlayCollect and PlayBuild for each dragon that begins, and Stop for each that ends
    static void PlayCollect();
    static void StopCollect();
    static void PlayBuild();
    static void StopBuild();
    static void PlayDrop() { Work("sfx_collect_and_drop"); }
    static void PlayBuildFinish() { Work("sfx_build_finish"); }
    static void PlayProduceItem() { Work("sfx_produce_item"); }
    static void PlayPurifyingLand() { Work("sfx_purifying_land"); }
    static void PlayCureCompleted() { Work("sfx_cure_completed"); }
    static void HideWork(bool on);  // work that the player cannot see is not heard

    // ---- on the map
    static void PlayAttack(std::string_view name) { Once(name); }  // name: the `sound` of the weapon's BulletInfoData
    static void PlayEnemyAppear() { PlaySound("sfx_monster_appear"); }
    static void PlayMerge() { Once("sfx_merge"); }
    static void PlayMergeTotem() { Once("sfx_merge2"); }
    static void PlayClickItem() { Once("sfx_click_item"); }
    static void PlayClickBubble() { Once("sfx_click_bubble"); }
    static void PlaySellAndKill() { Once("sfx_sell_and_kill"); }
    static void PlayUnlockItem() { Once("sfx_unlock_item"); }
    static void PlayUnsealTree() { Once("sfx_unseal_tree"); }
    static void PlayEvolve() { Once("sfx_evolve"); }

    // ---- panels
    static void PlayUIOpen() { Once("sfx_ui_open"); }
    static void PlayUIClose() { Once("sfx_ui_close"); }
    static void PlayClickButton() { Once("sfx_click_button"); }
    static void PlayStagePage() { PlaySound("sfx_stage_page"); }
    static void PlayError() { Once("sfx_error"); }
    static void PlayWarning() { Once("sfx_warning"); }
    static void PlayCheck() { Once("sfx_check"); }

    // ---- gains
    static void PlayGetScore() { Once("sfx_get_score"); }
    static void PlayGetResource() { Once("sfx_get_coin"); }
    static void PlayGetCrystal() { Once("sfx_get_crystal"); }
    static void PlayGetCrown() { Once("sfx_get_crown"); }
    static void PlayGiftRecieve() { Once("sfx_gift_recieve"); }
    static void PlayAddLife() { Once("sfx_add_life"); }
    static void PlayMoreTime() { Once("sfx_more_time"); }
    static void PlayFinishTask() { Once("sfx_finish_task"); }
    static void PlayStarAppear() { Once("sfx_stars_appear"); }
    static void PlayNormalCollection() { Once("sfx_normal_collection"); }
    static void PlayLegendCollection() { Once("sfx_legend_collection"); }
    static void PlayCombatIncrease() { Once("sfx_ui_extrapower"); }
    static void PlayVipUpgrade() { Once("sfx_vip_upgrade"); }
    static void PlayMonthActivation() { Once("sfx_system_fanli"); }
    static void PlayLottery() { Once("sfx_lottery"); }
    static void PlayNormalLottery() { Once("sfx_normal_lottery"); }

    // ---- chapters, raids and alliances
    static void PlaySuccess() { Once("sfx_success"); }
    static void PlayFailure() { Once("sfx_failure"); }
    static void PlayFailure2() { Once("sfx_failure2"); }
    static void PlayAttackWin() { Once("sfx_attack_win"); }
    static void PlayPlunderShowReward() { Once("sfx_plunder_show_reword"); }
    static void PlayPlunderRankChange(int32_t type);  // 8: up to a new grade, 4: up, 2: down to a new grade, 1: down
    static void PlayJoinAlliance() { Once("sfx_join_alliance"); }
    static void PlaySfxUnionDonate() { Once("sfx_union_donate"); }
    static void PlayTechnologyUpgrade() { Once("sfx_technology_upgrage"); }

    // ---- for a story in six pictures
    static void PlayComic1Monster() { Once("sfx_comic_1_monster"); }
    static void PlayComic2Light() { Once("sfx_comic_2_light"); }
    static void PlayComic3Enter() { Once("sfx_comic_3_enter"); }
    static void PlayComic3Fireball1() { Once("sfx_comic_3_fireball1"); }
    static void PlayComic3Fireball2() { Once("sfx_comic_3_fireball2"); }
    static void PlayComic3Fireball3() { Once("sfx_comic_3_fireball3"); }
    static void PlayComic3Shock() { Once("sfx_comic_3_shock"); }
    static void PlayComic4Hit1() { Once("sfx_comic_4_hit1"); }
    static void PlayComic4Hit2() { Once("sfx_comic_4_hit2"); }
    static void PlayComic4Hit3() { Once("sfx_comic_4_hit3"); }
    static void PlayComic5Gather() { Once("sfx_comic_5_gather"); }
    static void PlayComic6Merga() { Once("sfx_comic_6_merge"); }

    // Plays any effect by the name of its clip. Effects that may come in great numbers are limited.
    static void PlaySound(std::string_view name);

    void Created() override;
    void Update() override;

private:
    static void Once(std::string_view name);
    static void Work(std::string_view name);
    static void Music(std::string_view name, bool fade = true);
};
