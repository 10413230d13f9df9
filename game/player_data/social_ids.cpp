#include "game/player_data/social_ids.h"

const char* SocialIds::Of(AchievementIds id) {
  using enum AchievementIds;
  switch (id) {
    case NUNU_FOUND: return "vl_finished_ika";
    case OCTOPIA_SAVED: return "vl_finished_tako";
    case POWER_TYPES_USED: return "vl_use_all_power_up";
    case PEARL_FARMER_10000: return "vl_10000_pearls";
    case PEARL_TYCOON_20000: return "vl_20000_pearls";
    case PEARL_GATHRER_5000: return "vl_5000_pearls";
    case OCTASTICT: return "vl_shoot_888_bubbles";
    case LORD_OF_THE_TENTACLES: return "vl_all_xbattle_stage_3_stars";
    case OCEAN_CRUISE_5: return "vl_5_days";
    case LOST_AT_SEA_20: return "vl_20_days";
    case MARINE_EXPEDITION_10: return "vl_10_days";
    case UNINTERRUPTED_SQUIRTING: return "vl_buy_no_ads";
    case SPENDER_1: return "vl_buy_1_item";
    case BIG_SPENDER_10: return "vl_buy_10_items";
    case SCUBA_DIVER_25: return "vl_play_25_games";
    case EXPERT_DIVER_50: return "vl_play_50_games";
    case MASTER_DIVER_100: return "vl_play_100_games";
    case YOU_REALLY_CRACK_ME_UP: return "vl_crack_all_puzzle_1_character";
    case MASTER_CEPHALOPOD: return "vl_all_battle_stage_3_stars";
    case SWIMMING_ON_THE_EDGE: return "vl_win_with_last_bubble";
    case YOU_SERIOUSLY_CRACK_ME_UP: return "vl_crack_all_puzzle_all_characters";
    case PERFECTIONIST: return "vl_retain_all_bubbles";
    case NOW_IT_IS_OVER: return "vl_ink_all_characters";
    case IKA_COLLECTOR: return "vl_collect_all_ika";
    case TAKO_COLLECTOR: return "vl_collect_all_tako";
    case YOU_CRACK_ME_UP: return "vl_crack_1_puzzle";
    case THEY_ARE_FINISHED: return "vl_ink_1_character";
    case SPECIES_OBSERVER: return "vl_view_a_character_profile";
    case TENTACLE_CONFRONTATION: return "vl_play_a_local_pvp_match";
    case TENTACLE_WARFARE: return "vl_play_30_local_pvp_match";
    case TENTACLE_ARMAGEDDON: return "vl_play_80_local_pvp_match";
    case BEACHCOMBER: return "vl_play_a_lan_pvp_match";
    case LARVA_WARRIOR: return "vl_win_10_lan_pvp_match";
    case TENTACLE_WARRIOR: return "vl_win_20_lan_pvp_match";
    case KRAKEN_WARRIOR: return "vl_win_50_lan_pvp_match";
    case SHARK_BAIT: return "vl_lose_a_lan_pvp_match";
    case SEAFOOD_SAMPLER: return "vl_fight_10_different_opponents_in_lan_pvp";
    case SEAFOOD_PLATTER: return "vl_fight_20_different_opponents_in_lan_pvp";
    case SEAFOOD_BUFFET: return "vl_fight_50_different_opponents_in_lan_pvp";
    case ULTIMATE_KRAKEN: return "vl_get_all_achievement";
    default: return "";
  }
}
