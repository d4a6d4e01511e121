/*
 * Gives the game's code checked names for its text keys, while the texts themselves stay in
 * LanguageMgr. GetText and ApplyLanguage there turn a member into its name with ToString() and
 * look that string up among the texts loaded from the language data. A member's name is therefore
 * the key itself, and renaming one without the data cuts it off from its text.
 */
namespace LanternTiles;

public static class Language
{
    /// <summary>
    /// The keys of the texts that the game itself shows. Each has a text in every language; scripts, templates and
    /// configuration have keys of their own.
    /// </summary>
    public enum LanguageID
    {
        /// <summary>
        /// No member has a set number, so common_go is 0, common_ok 1 and so on; an insertion
        /// shifts those behind it. LanguageMgr looks up by name and is not affected.
        /// </summary>
        common_go, common_ok, common_cancel, common_continue, common_next, common_done, common_free, common_info,
        common_yes, time_day, time_days, time_hour, time_hours, time_date, start_play, start_loading, start_quit, terms_title, terms_content, terms_service,
        terms_privacy, terms_partners, terms_accept, terms_start, settings_title, settings_music, settings_sounds,
        settings_language, settings_rules, settings_help, settings_privacy, help_subject, help_mail, camera_copied,
        level_title_normal, level_title_adventure, level_title_stage, level_title_trail, level_title_tower,
        level_difficult_normal, level_difficult_hard, level_difficult_superhard, map_play_level, map_last_level,
        item_name_hammer, item_name_shuffle, item_name_tip, item_name_torch, item_name_timer, item_desc_hammer,
        item_desc_shuffle, item_desc_tip, item_desc_torch, item_desc_timer, pregame_play, pregame_streak, game_paused,
        game_resume, game_map, game_leave_title, game_leave_lose, game_keep_playing, game_leave,
        game_try_again, game_give_up, goal_tiles, goal_runes, goal_elves,
        /// <summary>
        /// The lookup is case-sensitive: goal_tiles and goalDone_tiles are separate keys, and
        /// goaldone_tiles would find neither.
        /// </summary>
        goal_goblins, goal_collections, goal_embers, goal_embers_jar, goal_boss, goal_all, goalDone_tiles, goalDone_runes, goalDone_elves, goalDone_goblins,
        goalDone_collections, goalDone_embers, goalDone_all, game_multiLevel_title, game_multiLevel_time, game_multiLevel_content,
        game_findJewel_content1, game_findJewel_content2, game_findJewel_content3, game_findJewel_content4, win_title,
        win_best_score, win_choose_gift, win_open_gift, fail_title, fail_title_left, fail_goblins, fail_lost, revive_title_noMatch, revive_title_timeUp,
        revive_tips_reason1, revive_tips_reason2, revive_tips_reason3,
        player_noName, player_heart_full, heartView_title, heartView_countdown, heartView_endless, heartView_refill, unsaved_title, unsaved_full, unsaved_unread,
        unsaved_toast, shop_title, shop_waits,
        shop_bundles, shop_coins, shop_best, shop_info_rmADs, sign_title, sign_day, sign_today, sign_collect,
        /// <summary>
        /// The spelling here must equal the key in the data letter for letter, "chanllenge"
        /// included.
        /// </summary>
        adventure_chanllenge_tips, adventure_chanllenge_tipsNoVideo, toast_noMoney, toast_noMatch, toast_timeUp, toast_torchOn,
        toast_noClock, toast_noHammer, toast_noShuffle,
        toast_noProduct, toast_noNetwork, toast_adventureTile, toast_comingSoon, toast_unlockAdventureTile,
        toast_comeBackTomorrow, toast_unlockVipTile, toast_heartFull, toast_noAD, toast_completeLevel,
        pet_tips_noSuitSkill, pet_tips_needlessSkill, role_name_cat, role_name_elf, role_name_goblin, role_name_father,
        /// <summary>
        /// A member without a loaded text compiles all the same: GetText then gives an empty
        /// string, and ApplyLanguage leaves the element's wording as it was.
        /// </summary>
        role_name_witch, version_tips_upgrade,
    }
}
