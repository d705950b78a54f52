/*
 * Reads the constant table once, while the object is built, and keeps the results as typed
 * properties without setters. Each initializer asks the ConstantReader for a key, often with a
 * fallback as the second argument, and some then scale the number or turn its sign. A changed
 * table therefore needs a new Tunables. Lists numbered from 1 are read through Each, and the drop
 * rates by star lead through CreateRateDic.
 */
namespace Pembra;

/// <summary>The constant table in typed form. What is multiplied by 100 here is a percentage in the game.</summary>
public sealed class Tunables(ConstantReader table)
{
    /// <summary>
    /// Indexed by rarity minus one, so rarity 4 costs 5. This array and the next must stay above
    /// Blank: static initializers run in the order they are written, and building Blank already
    /// indexes both.
    /// </summary>
    static readonly int[] UsualCosts = [1, 2, 3, 5, 8];
    /// <summary>
    /// Nine rates for star leads from -4 to 4, each found at lead + 4: a lead of -4 gives 0.5, an
    /// even match 0.3 and a lead of 4 gives 0.1.
    /// </summary>
    static readonly float[] UsualDropRates = [0.5f, 0.45f, 0.4f, 0.35f, 0.3f, 0.25f, 0.2f, 0.15f, 0.1f];

    /// <summary>What holds before any configuration has loaded: zeros and empty texts.</summary>
    public static Tunables Blank { get; } = new(new ConstantReader(null));

    public double AnalyticsSampleRate { get; } = table.GetDoubleValue("stats_sample_rate");

    // Damage
    public int BattleCost { get; } = table.GetIntValue("battle_cost");
    public int WaveMaxTime { get; } = table.GetIntValue("wave_max_time");
    public float RandomDamage { get; } = table.GetFloatValue("damage_random");
    public float DamageArgA { get; } = table.GetFloatValue("damage_param_a");
    public float DamageArgB { get; } = table.GetFloatValue("damage_param_b");
    public float AddHPArgA { get; } = table.GetFloatValue("damage_param_c");
    /// <summary>
    /// The keys are plain texts that must match the table letter for letter. Correcting a spelling
    /// such as "criticle" here alone would make the lookup miss the table's value.
    /// </summary>
    public float CommonCritArg { get; } = table.GetFloatValue("criticle_1");
    public float SuperCritArg { get; } = table.GetFloatValue("criticle_2");
    public float FtueCritArg { get; } = table.GetFloatValue("criticle_ftue", 1.2f);
    public float CommonCritRate { get; } = table.GetFloatValue("criticle_1_rate") * 100;
    public float BigCritRate { get; } = table.GetFloatValue("criticle_2_rate") * 100;
    public float SuperCritRate { get; } = table.GetFloatValue("criticle_3_rate") * 100;
    public int MaxDamage { get; } = table.GetIntValue("Damage_max", 9999);
    public int BattleTeamNumLimit { get; } = table.GetIntValue("battle_team_num_limit", 5);
    public float AttackRateA { get; } = table.GetFloatValue("attack_ratio_a", 0.7f);
    public float AttackRateB { get; } = table.GetFloatValue("attack_ratio_b", 0.02f);
    public float AttackRateC { get; } = table.GetFloatValue("attack_ratio_c", -150);

    // Battles between players
    public int PVPBattleTime { get; } = table.GetIntValue("rp_times_p1");
    /// <summary>
    /// The fraction becomes a whole percentage and is rounded down, so 0.456 gives 45.
    /// </summary>
    public int PVPBuffTopData { get; } = (int)MathF.Floor(table.GetFloatValue("rp_times_p2") * 100);
    public float PVPHPTimes { get; } = table.GetFloatValue("rp_times_p3");
    public float PVPDefHpRate { get; } = table.GetFloatValue("rp_times_p4");
    public int PVPSkillPointInit { get; } = table.GetIntValue("rp_times_p5");
    public float PVPSkillPointDrop { get; } = table.GetFloatValue("rp_times_p6"); // seconds
    public float PVPKillEnemyPointDropRate { get; } = table.GetFloatValue("rp_times_p7") * 100;
    public float PVPDeadPointDropRate { get; } = table.GetFloatValue("rp_times_p8") * 100;
    public int PVPEnemyEnergyInit { get; } = table.GetIntValue("rp_times_p9");
    public int PVPKillEnergy { get; } = table.GetIntValue("rp_times_p10");
    public int PVPDeadEnergy { get; } = table.GetIntValue("rp_times_p11");

    // Waves, skill energy and skill points
    public int DotPerDamage { get; } = table.GetIntValue("dot_per_damage", 999);
    public float WaveRecover { get; } = table.GetFloatValue("wave_recover", 0.2f);
    public float RaidSkillPointDropCD { get; } = table.GetFloatValue("raid_final_wave_pts_cd", 5.5f);
    public int SkillEnergyAttack { get; } = table.GetIntValue("skill_energy_param_a");
    public int SkillEnergyDamage { get; } = table.GetIntValue("skill_energy_param_b");
    public int SkillEnergyDamageConst { get; } = table.GetIntValue("skill_energy_param_c");
    public int SkillEnergyKill { get; } = table.GetIntValue("skill_energy_kill");
    public int SkillEnergyMin { get; } = table.GetIntValue("skill_energy_get_min");
    public int SkillEnergyMax { get; } = table.GetIntValue("skill_energy_get_max");
    public int SkillEnergyWaveFinished { get; } = table.GetIntValue("skill_energy_wave_finished");
    public int MaxSkillPoints { get; } = table.GetIntValue("skill_pts_max", 12);
    /// <summary>
    /// The factor applies to the fallback as well, so a new fallback has to be written as a
    /// fraction: 0.35 ends up as 35.
    /// </summary>
    public float SkillPointMemberRate { get; } = table.GetFloatValue("skill_pts_member_rate", 0.35f) * 100;
    public float SkillPointTimeCD { get; } = table.GetFloatValue("skill_pts_cd", 15);
    public float SkillPointFtueTimeCD { get; } = table.GetFloatValue("skill_pts_ftue_cd", 5);
    public float SkillPointStayTime { get; } = table.GetFloatValue("skill_pts_stay_time", 6);
    public float SkillAiCD { get; } = table.GetFloatValue("skill_AI_cd", 3);
    /// <summary>
    /// Kept as the table gives it, unlike SkillPointMemberRate, so the two must not be compared or
    /// added without bringing them to one unit.
    /// </summary>
    public float SkillPointDropRateDamageOver { get; } = table.GetFloatValue("skill_pts_drop_rate_DMGOver", 0.5f);
    public float SkillPointDropRateDamageOverMax { get; } = table.GetFloatValue("skill_pts_drop_rate_DMGOver_MAX", 0.5f);
    public float SkillPointDropRateSkillKilled { get; } = table.GetFloatValue("skill_pts_drop_rate_skill_killed", 50);
    public float AutoSkillCastCD { get; } = table.GetFloatValue("autoSkill_wave_start", 3);

    // How automatic casting weighs skills
    public float HP_Danger { get; } = table.GetFloatValue("HP_Danger", 0.1f);
    public float HP_Full { get; } = table.GetFloatValue("HP_Full", 0.9f);
    public float SkillEffectSelfDanger { get; } = table.GetFloatValue("skill_effect_self_Danger", 2);
    public float SkillEffectHealAnyDanger { get; } = table.GetFloatValue("skill_effect_heal_any_danger", 2);
    public float SkillEffecthealAllFull { get; } = table.GetFloatValue("skill_effect_heal_all_full", 0.5f);

    // Limits and bonuses in battle
    public float DamageExceedRate { get; } = table.GetFloatValue("dmg_limitBreak_up", 0.05f) * 100;
    public float RaidBossScale { get; } = table.GetFloatValue("raid_boss_scale", 1.4f);
    public int RaidSearchGainXP { get; } = table.GetIntValue("raid_search_gain_xp", 3);
    /// <summary>
    /// The number is a whole percentage in the table already, so it takes no factor of 100 as its
    /// neighbours do.
    /// </summary>
    public int BattleTotalHPStar { get; } = table.GetIntValue("hp_percent_3_star", 80);
    public float BattleGlobalShield { get; } = table.GetFloatValue("shield_param", 0.01f) * 100;
    public float BattleMaxChit { get; } = table.GetFloatValue("chit_max", 0.75f) * 100;
    /// <summary>
    /// The negative factor turns the sign as well as the scale. With the fallbacks Shield_Max is
    /// -75 and Shield_Min is 75, so a clamp on the stored values needs Shield_Max as its lower end.
    /// </summary>
    public float Shield_Max { get; } = table.GetFloatValue("shield_max", 0.75f) * -100;
    public float Shield_Min { get; } = table.GetFloatValue("shield_min", -0.75f) * -100;
    public int Max_Normal_Attack { get; } = table.GetIntValue("max_player_normal_atk", 99999);
    public int Max_Skill_Attack { get; } = table.GetIntValue("max_player_skill_atk", 999999);
    /// <summary>
    /// MathF.Round sends halves to the nearest even number: 5.4 gives 5, 5.5 gives 6, but 4.5 gives
    /// 4.
    /// </summary>
    public int SpeedX2Level { get; } = (int)MathF.Round(table.GetFloatValue("battle_speed_open_level", 5));
    public float SkillMinusCostCD { get; } = table.GetFloatValue("skill_minus_cost_cd", 20);
    /// <summary>
    /// Has exactly the keys -4 to 4, so indexing it with a larger lead throws. The constant names
    /// are formatted with the invariant culture, which keeps the minus sign a plain hyphen on any
    /// device, as in "skill_pts_drop_rate_-4".
    /// </summary>
    public Dictionary<int, float> rarityRateDic { get; } = CreateRateDic(table);
    /// <summary>
    /// Stays a fraction, while the three race bonuses below become percentages: their fallbacks end
    /// up as 10, 2 and 1.
    /// </summary>
    public float LeaderBonus { get; } = table.GetFloatValue("leader_bonus", 0.5f);
    public float RaceAboveLeader { get; } = table.GetFloatValue("race_above_leader", 0.1f) * 100;
    public float RaceAboveMember { get; } = table.GetFloatValue("race_above_per_member", 0.02f) * 100;
    public float RaceAboveAssitant { get; } = table.GetFloatValue("race_above_per_assit", 0.01f) * 100;

    // Entanglement slots
    public float MonsterSlotSameTypeRate { get; } = table.GetFloatValue("Entanglement_AllSameUp", 0.5f);
    public float MonsterSlotSaverTypeRate { get; } = table.GetFloatValue("Entanglement_Helper_SameUp", 1);
    public string MonsterSlotLVConfig { get; } = table.GetValue("entanglement_slot_config"); // rarity_slots;…
    /// <summary>
    /// The key that ends in "min_lv" feeds this property, while MonsterSlotMinLV reads
    /// "entanglement_slot_lvconfig". Go by the key, not by the property's name, when changing the
    /// table.
    /// </summary>
    public int MonsterMainSlotLV { get; } = table.GetIntValue("entanglement_slot_min_lv", 70);
    public int MonsterSlotMinLV { get; } = table.GetIntValue("entanglement_slot_lvconfig", 50);

    // Challenges
    public float PVPDebuffMiss { get; } = table.GetFloatValue("pvp_DebuffMiss") * 100;
    public float PVPDisCutRate { get; } = table.GetFloatValue("pvp_dmg_discount");
    public int PvpMaxEnergy { get; } = table.GetIntValue("pvp_max_energy", 10);
    public int PvpEnergyRecoverTime { get; } = table.GetIntValue("pvp_energy_recovertime", 5); // minutes
    public int PvpEnergyCost { get; } = table.GetIntValue("pvp1_energy_cost", 10);
    public int PvpRateBottom { get; } = table.GetIntValue("pvp_win_rate_bottom_line", 60);
    public int PvpOnOffCooldownMin { get; } = table.GetIntValue("pvp_on_off_cooldown_min", 1);
    public int PvpMinCardLevelInTeam { get; } = table.GetIntValue("pvp_min_cardlevel_in_team", 60);
    public int ExceedCardPvpPointCost { get; } = table.GetIntValue("exceedcard_pvp_point_cost", 10000);

    // Merging; lists go by rarity
    public int ExceedCardMergeExp { get; } = table.GetIntValue("merge_exp_lbc", 191);
    /// <summary>
    /// The fallback is written as the table would write it, one text with commas. It holds five
    /// numbers, one for each rarity, and the last equals the single fallback of ExceedCardMergeExp.
    /// </summary>
    public int[] ExceedCardMergeExps { get; } = table.Numbers<int>("merge_exp_lbc2", "2,7,21,64,191");
    /// <summary>
    /// MergeParam1 and MergeParam2 share one constant and are told apart only by position, so
    /// swapping the numbers in the table swaps the two parameters.
    /// </summary>
    public double MergeParam1 { get; } = table.NumberAt("merge_params", 0);
    public double MergeParam2 { get; } = table.NumberAt("merge_params", 1);
    /// <summary>
    /// These four multiplier lists name no fallback, unlike ExceedCardMergeExps, so their length is
    /// not assured here. Check it before indexing by rarity.
    /// </summary>
    public int[] MergeMultiCardMultiplier { get; } = table.Numbers<int>("merge_multi_card");
    public int[] MergeMultiMagaMultiplier { get; } = table.Numbers<int>("merge_multi_maga");
    public int[] MergeMultiCardMultiplier2 { get; } = table.Numbers<int>("merge_multi_card2");
    public int[] MergeMultiMagaMultiplier2 { get; } = table.Numbers<int>("merge_multi_maga2");
    public double MergeUpSameCardMultiplier { get; } = table.GetDoubleValue("merge_up_same_card");
    public double MergeUpSameAttrMultiplier { get; } = table.GetDoubleValue("merge_up_same_attr");
    public double MergeCoinsPerExp { get; } = table.GetDoubleValue("merge_coins_param");
    public int[] MergeMultiCoinMegaExp { get; } = table.OptionalNumbers("merge_multi_coinmaga");
    public int[] MergeMultiCoinMegaExp2 { get; } = table.OptionalNumbers("merge_multi_coinmaga2");

    // Bag, summons, guilds and revives
    public int FirstLevelCardbagCapacity { get; } = table.GetIntValue("cardbag_first_level_capacity", 120);
    public int MaxCardbagCapacityLimit { get; } = table.GetIntValue("cardbag_max_capacity_limit", 500);
    /// <summary>
    /// Ids stay texts even where they look like numbers, because the configuration rows hold their
    /// DescId as a string.
    /// </summary>
    public string FreeGachaDescId { get; } = table.GetValue("free_gacha_desc_id", "2");
    public string RareGachaDescId { get; } = table.GetValue("rare_gacha_desc_id", "3");
    public string[] GuildNoticeMessageIds { get; } = table.Texts("guild_notice_messages", "guild_message1,guild_message2");
    public string GuildPoster { get; } = table.GetValue("guild_poster", "GuildPost1");
    public int GuildCreateCostCoin { get; } = table.GetIntValue("guild_create_coin", 50000);
    /// <summary>
    /// Eleven entries: "revive_1" to "revive_10" at indexes 0 to 9, then "revive_10_plus" at index
    /// 10. The nth revive is found at n - 1, and whoever reads the list has to hold the index at 10
    /// for later ones, since nothing lies beyond it.
    /// </summary>
    public List<int> reviveTimes { get; } = [.. Each(10, n => table.GetIntValue($"revive_{n}")), table.GetIntValue("revive_10_plus")];

    // Drops in the tower
    public float TowerDropBaseDistance { get; } = table.GetFloatValue("tower_drop_base_distance", 30);
    public float TowerDropXposRand { get; } = table.GetFloatValue("tower_drop_xpos_rand", 5);
    public float TowerDropYposRand { get; } = table.GetFloatValue("tower_drop_ypos_rand", 30);
    public float TowerDropTimeRange { get; } = table.GetFloatValue("tower_drop_time_range", 0.3f);
    public float TowerDropStartDelay { get; } = table.GetFloatValue("tower_drop_start_delay", 0.05f);
    public int EventPointIconVersion { get; } = table.GetIntValue("event_point_icon_version", 1);

    // Camera shake
    public float CamShakePerDMG { get; } = table.GetFloatValue("camShake_rPerDMG", 0.0002f);
    public float CamShameMin { get; } = table.GetFloatValue("camShame_rMin", 0.05f);
    /// <summary>
    /// Turns the shake per damage around to get the damage at which the shake reaches its minimum:
    /// with the fallbacks, 0.05 / 0.0002 is about 250. It is worked out at each read. As this is a
    /// float division, a CamShakePerDMG of zero gives infinity, or NaN if the minimum is zero too,
    /// and no exception.
    /// </summary>
    public float CamShakeSkillDamageMin => CamShameMin / CamShakePerDMG;
    public float CamShakeCRITMin { get; } = table.GetFloatValue("camShake_CRIT", 1500);
    public float CamShameMax { get; } = table.GetFloatValue("camShame_rMax", 1.67f);
    /// <summary>
    /// The table counts in thousandths of the stored unit, so the fallback 80 becomes 0.08.
    /// </summary>
    public float CamShakeTimePerShake { get; } = table.GetFloatValue("camShake_timePerShake", 80) * 0.001f;
    public float CamShakeDecreasePerShake { get; } = table.GetFloatValue("camShake_rDecreasePerShake", 0.5f);

    // Donations
    public int GuildDonateCoinBase { get; } = table.GetIntValue("guild_donate_coin_base", 30);
    public double GuildDonateCoinIncrease { get; } = table.GetDoubleValue("guild_donate_coin_increase", 1.2);
    public int GuildDonateCoinFloorFactor { get; } = table.GetIntValue("guild_donate_coin_increase_floor_factor", 5);
    public string GuildDonateRewardString { get; } = table.GetValue("guild_donate_reward");

    // Selling
    public string[] SellMonsterRarityReward { get; } = Each(5, rarity => table.GetValue($"sell_card_r_{rarity}"));
    public string[] SellMagaRarityReward { get; } = Each(5, rarity => table.GetValue($"sell_maga_r_{rarity}"));
    public int SellCardCoinsPerLevel { get; } = table.GetIntValue("coins_per_level");
    public string[] SellCoinMagaReward { get; } = Each(5, rarity => table.GetValue($"sell_coinmaga_r_{rarity}"));

    // Time
    public int EnergyRecoveryTime { get; } = table.GetIntValue("energy_recovery_time", 300);
    public float GameHoldTime { get; } = table.GetFloatValue("game_hold_time", 30); // minutes

    // The player levels that open the menus
    public int NavHomeLockedLevel { get; } = table.GetIntValue("nav_home");
    public int NavPVELockedLevel { get; } = table.GetIntValue("nav_pve");
    public int NavMergeLockedLevel { get; } = table.GetIntValue("nav_strengthen");
    public int NavGachaLockedLevel { get; } = table.GetIntValue("nav_summon");
    public int NavEventLockedLevel { get; } = table.GetIntValue("nav_events");
    public int NavMoreLockedLevel { get; } = table.GetIntValue("nav_more");
    public int MoreTeamLockedLevel { get; } = table.GetIntValue("more_team");
    public int MoreCollectLockedLevel { get; } = table.GetIntValue("more_galary");
    public int MoreSellLockedLevel { get; } = table.GetIntValue("more_sell");
    public int MoreMonstersLockedLevel { get; } = table.GetIntValue("more_monsters");
    public int MoreAchievementLockedLevel { get; } = table.GetIntValue("more_acheivement");
    public int MoreItemsLockedLevel { get; } = table.GetIntValue("more_items");
    public int MoreGoldLockedLevel { get; } = table.GetIntValue("more_jewels");
    public int MoreFriendsLockedLevel { get; } = table.GetIntValue("more_friends");
    public int MoreMailboxLockedLevel { get; } = table.GetIntValue("more_inbox");
    public int MoreSettingLockedLevel { get; } = table.GetIntValue("more_setting");
    public int MoreGuildLockedLevel { get; } = table.GetIntValue("more_guild");

    // Dramas
    public float DramaLineSpeakerSpeedParameter { get; } = Pace(table.GetFloatValue("drama_line_speed_param", 0.7f));
    public int NewDramaCanSkipLineCount { get; } = table.GetIntValue("drama_skip_line");

    // Teams, events and shop
    public int GuildDonateXpParam { get; } = table.GetIntValue("guild_donate_xp", 1);
    /// <summary>
    /// The fallback goes by rarity too: without "cost_r3" the cost is UsualCosts[2], which is 3.
    /// The array is indexed even when the table has the key, so raising the count above 5 without
    /// lengthening UsualCosts would throw while the object is built.
    /// </summary>
    public int[] CardEnergyCosts { get; } = Each(5, rarity => table.GetIntValue($"cost_r{rarity}", UsualCosts[rarity - 1]));
    public int EventGachaCost { get; } = table.GetIntValue("event_gacha_cost", 10);
    /// <summary>
    /// The fallback text holds five numbers, the same count that the call passes; keep the two in
    /// step.
    /// </summary>
    public double[] TeamStrTargetMultiplier { get; } =
        table.LooseNumbers("team_str_target_multiplier", 5, "1.9161,3.244275659,4.021196057,4.572429851,5");
    public int EventTeamMinEnergy { get; } = table.GetIntValue("raid_team_cost_min", 4);
    public int EventTeamMaxEnergy { get; } = table.GetIntValue("raid_team_cost_max", 18);
    public int EventOpenMultiAttackLevel { get; } = table.GetIntValue("raid_3X_minBossLevel", 100);
    public int EventRaidBossDamage { get; } = table.GetIntValue("raid_3X_damage", 200);
    public int InputInviteCodeMaxLevel { get; } = table.GetIntValue("input_invite_code_max_level", 5);
    public string DailyGoldItemDescId { get; } = table.GetValue("daily_gold_descid", "2");
    public string HalfPriceDailyItem { get; } = table.GetValue("half_price_item_descid", "2");
    public string InitLoadingCard { get; } = table.GetValue("game_init_loading_card");
    public int[] MagaMergeCoin { get; } = table.Numbers<int>("maga_up_coin", "100,300,1000,3000");
    public int MonsterUnmergeCost { get; } = table.GetIntValue("monster_unmerge_cost", 5);

    // World boss
    public int WorldBossWaitTime { get; } = table.GetIntValue("wb_wait_time", 30); // minutes
    public int WorldBossBattleCDTime { get; } = table.GetIntValue("wb_attack_cd", 1440); // minutes
    public int WorldBossDefaultBalanceTime { get; } = table.GetIntValue("wb_balance_default_time", 30); // minutes
    public int WorldBossCDLNTime { get; } = table.GetIntValue("wb_pn_time", 5); // minutes
    public int WorldBossCostEnergy { get; } = table.GetIntValue("wb_cost", 30);
    /// <summary>
    /// The table gives minutes and the property holds seconds, so 5 becomes 300. The world boss
    /// times above stay in minutes and must be converted before they are compared with this one.
    /// </summary>
    public int WorldBossBattleTime { get; } = table.GetIntValue("wb_battle_time", 5) * 60;
    public int WorldBossInitSkillPoint { get; } = table.GetIntValue("wb_start_skill_pts");
    public float WorldBossPointDropRate { get; } = table.GetFloatValue("wb_skill_pts_drop", 5.5f); // seconds
    /// <summary>
    /// Passes through the integer reader before it widens to float, so it never has a fractional
    /// part. WorldBossSummonCD is read as a float and may have one.
    /// </summary>
    public float WorldBossKillSkillCD { get; } = table.GetIntValue("wb_kill_countdown", 10);
    /// <summary>
    /// Kept as raw text. Nothing checks its form here, so a malformed entry shows up only where the
    /// text is taken apart.
    /// </summary>
    public string WorldBossKillSkillHP { get; } = table.GetValue("wb_kill_interrupt_hp", "HP<60000,1000>");
    public int WorldBossKillSkillDamage { get; } = table.GetIntValue("wb_kill_interrupt", 15000);
    /// <summary>
    /// Also minutes turned into seconds, so the fallback gives 240.
    /// </summary>
    public int WorldBossKillSkillTime { get; } = table.GetIntValue("wb_kill_skill_time", 4) * 60;
    /// <summary>
    /// Read as a float before the conversion, so that half minutes survive: 4.5 gives 270 seconds.
    /// </summary>
    public float WorldBossKillSkillStart { get; } = table.GetFloatValue("wb_kill_skill_start", 4.5f) * 60;
    public float WorldBossKillSkillAttack { get; } = table.GetFloatValue("wb_kill_skill_atk", 50);
    /// <summary>
    /// Only 1 switches this on; 0, 2 or a negative number all mean off. The fallback is 1, so the
    /// table has to name another number to switch it off.
    /// </summary>
    public bool WorldBossSummonEnabled { get; } = table.GetIntValue("wb_summon_enable", 1) == 1;
    public float WorldBossSummonCD { get; } = table.GetFloatValue("wb_summon_cd", 30);
    public int WorldBossSummonLV { get; } = table.GetIntValue("wb_summon_level", 50);
    public int WorldBossSummonMAX { get; } = table.GetIntValue("wb_summon_max", 5);
    public int WorldBossUserMinLevel { get; } = table.GetIntValue("wb_user_min_level", 10);

    // Endless run
    public int EndlessCastEnergy { get; } = table.GetIntValue("endless_cast_energy", 1);
    public int EndlessSkillCD { get; } = table.GetIntValue("endless_skill_cd", 3);
    public int EndlessWavePoint { get; } = table.GetIntValue("endless_skill_pts_wave", 1);
    public int EndlessOpenLevel { get; } = table.GetIntValue("endless_level_unlock", 10);
    public int EndlessGainMaxEnergy { get; } = table.GetIntValue("endless_daily_max_gain", 100);

    // Auction, mail, items and helpers
    public int AuctionEffectiveTimeMin { get; } = table.GetIntValue("auction_effective_time_min", 60);
    public int AuctionUnderTimeMin { get; } = table.GetIntValue("auction_under_time_min", 720);
    public double AuctionTax { get; } = table.GetDoubleValue("auction_tax", 0.1);
    public int AuctionLevelLimit { get; } = table.GetIntValue("auction_level_limit", 20);
    public int MailBoxForceRefreshMinutes { get; } = table.GetIntValue("mailbox_force_refresh_minutes", 3);
    /// <summary>
    /// Follows the same rule as WorldBossSummonEnabled: the fallback makes it true, and any number
    /// but 1 makes it false.
    /// </summary>
    public bool DisableForceRevoke { get; } = table.GetIntValue("disable_force_revoke", 1) == 1;
    /// <summary>
    /// Going into a set drops repeated ids and their order. Strings are compared exactly here,
    /// including upper and lower case.
    /// </summary>
    public HashSet<string> BatchUseRecoveryItemIds { get; } = [.. table.Texts("batch_use_recovery_item_ids")];
    public int GachaFreePointSummonMultiLimit { get; } = table.GetIntValue("gacha_free_point_summon_multi_limit", 10);
    public int FriendAssistantsRefreshInterval { get; } = table.GetIntValue("friend_assistants_refresh_interval", 3);

    /// <summary>The chance that a kill drops a skill point, by how many stars the killer has more than its victim.</summary>
    static Dictionary<int, float> CreateRateDic(ConstantReader table) => Enumerable.Range(-4, 9).ToDictionary(
        lead => lead,
        lead => table.GetFloatValue(FormattableString.Invariant($"skill_pts_drop_rate_{lead}"), UsualDropRates[lead + 4]));

    // A pace of zero or less means none in particular.
    static float Pace(float set) => set > 0 ? set : 1;

    /// <summary>
    /// Passes 1 to count to the reader in rising order and at once, so the value for n lies at
    /// index n - 1 and nothing is read later. A count of zero gives an empty array, and a negative
    /// one throws.
    /// </summary>
    static T[] Each<T>(int count, Func<int, T> read) => [.. Enumerable.Range(1, count).Select(read)];
}
