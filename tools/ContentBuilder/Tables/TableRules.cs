/*
 * Checks the rules that must hold between the content tables and collects each breach as a problem
 * with its place, so one run can report many mistakes. Check runs the table rules by subject, and
 * CheckAssets compares cells with a set of asset names. The subject methods are lists of small
 * rules, most of which hand a reader to Each; the reader throws a FormatException to refuse a
 * cell. Rewards and Waves also note the rows they meet in given and fought, which Reach reads, so
 * Reach has to come after them.
 */
using System.Text.RegularExpressions;

namespace Pembra.Content;

/// <summary>
/// What must hold between the tables. A new rule is one line, made of the words further down: they name columns "table.column",
/// and empty cells pass every rule but those that ask for them. A row that nothing leads to is a mistake too, most likely a mistyped id.
/// </summary>
public sealed class TableRules(TableBook book, Problems problems)
{
    /// <summary>
    /// The upper limit for the enemies of one wave, which Waves enforces.
    /// </summary>
    const int SeatsASide = 5;
    /// <summary>The text packages in which every row of a table has a text under its id.</summary>
    public static readonly IReadOnlyDictionary<string, string[]> Packages = new Dictionary<string, string[]>
    {
        ["monster"] = ["MonsterName", "MonsterDesc"],
        ["npc"] = ["MonsterName"],
        ["monsterSkill"] = ["MonsterSkillName", "MonsterSkillLine"],
        ["monsterAbility"] = ["MonsterAbilityName"],
        ["mainChapter"] = ["MainChapter"],
        ["mainSection"] = ["MainSection"],
        ["mainEpisode"] = ["MainEpisode", "MainEpisodeTitle"],
        ["subSection"] = ["sub_section_title"],
        ["subEpisode"] = ["sub_episode_title"],
        ["towerChapter"] = ["TowerChapter"],
        ["towerEpisode"] = ["TowerEpisode"],
        ["routinesTime"] = ["routines", "routines_sub"],
        ["eventHelpers"] = ["event_helper_ability_desc"],
        ["items"] = ["ItemName", "ItemDesc"],
        ["goods"] = ["GoodsName", "GoodsDesc"],
        ["iapItem"] = ["iapitem_name", "iapitem_discription"],
        ["iapPromotion"] = ["iapitem_promotion", "iapitem_promotion_desc"],
        ["achievement"] = ["achievement_name", "achievement_desc"],
        ["homeDrama"] = ["home_drama"],
        ["tips"] = ["tips"],
        ["randomRaceOverBonus"] = ["race_over"],
        ["tutorialIntromovie"] = ["tutorial_intromovie"],
    };

    /// <summary>Where a row's own description stands, unless its dk names a shared one.</summary>
    public static readonly IReadOnlyDictionary<string, string> Descriptions = new Dictionary<string, string>
    {
        ["monsterSkill"] = "MonsterSkillDesc",
        ["monsterAbility"] = "MonsterAbilityDesc",
        ["monsterEntanglement"] = "monster_entanglement",
    };
    /// <summary>Where a row may have dates: they return every year. All else that comes and goes stands in the rota, so nothing runs out.</summary>
    static readonly string[] YearlyTables = ["gachaTrade", "homeBg"];

    /// <summary>
    /// Brackets separate as well, so "[3,5]" and "3;5" both give the ids 3 and 5.
    /// </summary>
    static readonly char[] IdSeparators = [';', ',', '[', ']'];

    // The rows that the rules before met in a reward or a wave.
    readonly HashSet<TableRow> given = [], fought = [];

    /// <summary>
    /// Run this once per instance: given and fought only grow and are not cleared between runs.
    /// </summary>
    public void Check()
    {
        book.Texts.Check();
        // The rules below index tables and columns freely, so they run only on a book that reports
        // itself whole.
        if (!book.IsWhole) return;

        foreach (var (table, packages) in Packages)
            foreach (var package in packages)
                HasText(book[table], package);

        Constants();
        Levels();
        Monsters();
        Story();
        Tutorial();
        Shop();
        Services();
        Summons();
        Events();
        Rota();
        // Stays last: Rewards and Waves fill given and fought during the calls above. If it ran
        // earlier, monsters and abilities that can be had only as rewards would be reported as
        // unreachable.
        Reach();
    }

    /// <summary>
    /// Needs no earlier call to Check, for it touches neither given nor fought. The set must hold
    /// names in the form built here, such as Textures/LoadingTips/5 for the tip with the id 5,
    /// without a file ending.
    /// </summary>
    public void CheckAssets(HashSet<string> assets)
    {
        if (!book.IsWhole) return;

        // Gives the same column in the table of every drama family, so a new family in
        // DramaFamily.All is covered without a change here.
        string[] Dramas(string column) => [.. DramaFamily.All.Select(family => $"{family.Table}.{column}")];

        Names("Textures/HomeBG/*", "homeBg.descId");
        Names("Textures/Item/item_*", "items.descId");
        Names("Textures/Drama/pve_bg_*_s", "mainChapter.bg", "mainSection.bg", "subBattles.bi");
        Names("Textures/Drama/pve_bg_*_m", "mainSection.bg", "subBattles.bi");
        Names("Textures/Drama/pve_bg_*_L", Dramas("bgi"));
        Names("Textures/Battle/S*_far",
            "mainBattles.bi", "subBattles.bi", "towerBattles.bi", "raidBattles.bi", "routineBattle.bgImg", "pvpBattleBgImg.image");
        Names("Sounds/Music/*", ["mainBattles.bm", "subBattles.bm", .. Dramas("bgm")]);
        Names("Sounds/VO/*", Dramas("voice"));
        Names("Sounds/SFX/*", "soundEffect.ca", "soundEffect.ch", "soundEffect.sa", "soundEffect.sh");
        // Only tips with an empty mid are looked at; where mid is filled, Monsters checks that it
        // names a monster.
        foreach (var tip in book["tips"].Where(row => row["mid"] == "" && !assets.Contains($"Textures/LoadingTips/{row.Id}")))
            Refuse(tip, "mid", "a tip without a monster needs its picture in Textures/LoadingTips");

        // Puts the whole cell in place of the star: 5 in items.descId asks for
        // Textures/Item/item_5. The word for silence passes without an asset. Empty cells do not
        // get this far, since Each skips them.
        void Names(string pattern, params string[] columns) => Each(columns, name =>
        {
            var asset = pattern.Replace("*", name);
            return name == DramaScript.Silence || assets.Contains(asset)
                ? asset
                : throw new FormatException($"no \"{asset}\"{Problems.Nearest(asset, assets)}");
        });
    }

    void Levels()
    {
        // Each pair names a level table and the column that holds what the next level costs.
        foreach (var (table, column) in new[] { ("userExpLevel", "xp"), ("cardExpLevel", "etn"), ("guildExpLevel", "e") })
        {
            Gapless(table);
            var top = book[table].LastOrDefault();
            // A cell must start with a minus exactly when its row is the last one. So 10, 20, -1
            // passes, while 10, -1, 20 is refused twice: in the middle for having the minus, at
            // the end for lacking it. An empty table has no rows to refuse.
            foreach (var row in book[table].Where(row => row[column].StartsWith('-') != (row == top)))
                Refuse(row, column, "the top level, and no other, needs -1 here");
        }
        Gapless("cardbag");
        Rewards("loginBonus.r", "loginBonusSpecial.r");
    }

    void Monsters()
    {
        Refer("monster", "person.family");
        Refer("monsterSkill", "monster.sid");
        Refer("monsterAbility", "monster.aids");
        Refer("monsterEntanglement", "monster.entanglementIds");
        Refer("artist", "monster.art");
        Refer("monster", "soundEffect.descId", "monsterEntanglement.ts", "monsterReplacement.replacedBy", "tips.mid", "tradeMonster.descId");
        foreach (var (table, package) in Descriptions) Described(table, package);

        Effects<ImmediateEffectType>(text => ImmeidateEffectData.parse(text), "monsterSkill.ie", "monsterSkill.iesub", "wbSkill.ie");
        Effects<DelayEffectType>(text => DelayEffectData.parse(text, "", false),
            "monsterSkill.de", "monsterSkill.desub", "monsterAbility.de", "monsterAbility.desub", "monsterEntanglement.de", "wbSkill.de");
        Effects<TargetStragetyType>(text => TargetStragetyData.parse(text),
            "monsterSkill.ts", "monsterSkill.tssub", "monsterAbility.ts", "monsterAbility.tssub", "wbSkill.ts", "eventHelpers.as");
        Each(["monsterAbility.er"], word => TableRow.Member(word, typeof(AbilityType)));
        // A skill with a second target list must rate that half in both columns. Each column that
        // is empty or "0" is refused by itself, so one skill can give two problems.
        foreach (var skill in book["monsterSkill"].Where(row => row["tssub"] != ""))
            foreach (string rating in new[] { "slv1sub", "tnsub" }.Where(column => skill[column] is "" or "0"))
                Refuse(skill, rating, "a team's strength counts the second half by it");
    }

    void Story()
    {
        Gapless("mainChapter");
        Gapless("mainSection", "cid");
        Gapless("mainEpisode", "secDescId");
        Gapless("subEpisode", "secDescId");
        // The links are checked in both directions: these three lines refuse sections and episodes
        // whose parent is missing, and the next three refuse chapters, sections and side stories
        // that have no child.
        Refer("mainChapter", "mainSection.cid");
        Refer("mainSection", "mainEpisode.secDescId");
        Refer("subSection", "subEpisode.secDescId");
        Refer("mainSection.cid", "mainChapter.descId");
        Refer("mainEpisode.secDescId", "mainSection.descId");
        Refer("subEpisode.secDescId", "subSection.descId");
        Refer("monster", "subSection.mid");
        Refer("npc", "homeDrama.sid");
        Rewards("subSection.cr", "mainChapter.cb", "towerChapter.cb");

        Episodes("mainEpisode", "mainBattles", "pveDrama");
        Episodes("subEpisode", "subBattles", "subDrama");
        // The two stories differ in what is downloaded: a main episode belongs to the file of its
        // chapter, found through its section, and a side episode to the file of its side story. An
        // unknown section gives null here, which leaves the episode out of this rule; the Refer
        // above has reported it.
        DramasComeAlong("mainEpisode", "mainBattles", "pveDrama", episode => book.Find("mainSection", episode["secDescId"])?["cid"]);
        DramasComeAlong("subEpisode", "subBattles", "subDrama", episode => episode["secDescId"]);
    }

    void Tutorial()
    {
        Refer("mainBattles.bid", "tutorial2.battleId");
        Refer("tutorialGuide2.gid", "tutorial2.gid");
        Refer("pveDrama.dramaId", "tutorial2.did");
        Refer("monster", "tutorial2.ap", "tutorialMonsterOverride.descId");
        Refer("npc", "tutorialGuide2.sid");
        // The step -1 names no row and passes; every other step must be the id of a row in the
        // same table. Each ignores the result, so null is as good as a row.
        Each(["tutorial2.ns"], step => step == "-1" ? null : Row("tutorial2", step));
        // Guides of the type Guide are left out, so they need no text in this package.
        HasText(book["tutorialGuide2"].Where(row => row.Loaded is TutorialGuideConfig { GuideType: not GuideType.Guide }), "tutorial_guide2");
    }

    void Shop()
    {
        Rewards("goods.ct", "iapItem.reward", "iapPromotion.reward");
        Refer("iapItem", "iapPromotion.item");
    }

    void Services()
    {
        Rewards("achievement.r", "announcement.r", "giftCode.reward");
        // A code must already equal its own plain form; one that PlainCode would change is
        // refused.
        Each(["giftCode.descId"], code => code == AccountRules.PlainCode(code) ? null : throw new FormatException("expected capitals and digits"));
        Refer("achievement", "platformAchievement.achievementDescId");
        Refer("eventSettings.assetsId", "announcement.event");
        Each(["announcement.descId"], id => book.Texts.Find("talk", $"news_{id}_title") ?? throw new FormatException("no title in talk"));
        foreach (var row in book["achievement"])
        {
            // A row that did not load as an achievement is passed over, since the checks below
            // need its parsed values.
            if (row.Loaded is not AchievementConfig { Targets: var targets } achievement) continue;
            // The comparison with > binds before ==, so this refuses a row where both sides hold
            // or neither does: exactly one of a positive TriggerType and a Deed name in c is
            // allowed.
            if (achievement.TriggerType > 0 == Enum.IsDefined(typeof(Deed), row["c"])) Refuse(row, "c", "expected a Deed, or else tt");
            // There must be at least one target, the first above zero and each greater than the
            // one before. Distinct makes the rise strict: 10, 20, 20 becomes 10, 20 and no longer
            // matches.
            if (targets is not [> 0, ..] || !targets.SequenceEqual(targets.Distinct().Order())) Refuse(row, "targets", "expected rising numbers");
            if (achievement.Rewards.Count != targets.Count) Refuse(row, "r", "expected one reward for each target");
        }
    }

    void Summons()
    {
        Refer("gacha", "gachaProbability.gid", "gachaPromo.gachaId", "gachaGuarentee.gachaId");
        Refer("gachaContents.sgp", "gachaProbability.sid");
        Refer("monster", "gachaContents.mid", "gachaPromo.mid", "gachaGuarentee.monsterIds", "gachaTrade.monsterId");
        Refer("gachaIntroDrama.dramaId", "gachaIntro.descId");
        Rewards("gachaTradeItemV2.monsterId");
    }

    void Events()
    {
        Gapless("raidBoss");
        Gapless("guildRaidBoss");
        Gapless("endlessBattle");
        Gapless("towerEpisode", "cdi");
        // Episodes covers the waves, bosses and rewards of the tower, so the Waves calls below
        // name only the raid, routine and endless battles.
        Episodes("towerEpisode", "towerBattles", "eventDrama");
        Refer("towerChapter", "towerEpisode.cdi", "towerTrade.finishChapter");
        Refer("eventSettings", "eventRankings.eid", "eventHelpers.eid");
        Refer("monster", "eventSettings.bid", "eventHelpers.mid", "towerTrade.monsterId");
        Refer("eventDrama.dramaId", "eventSettings.dramaId", "eventSettings.dramaEndId", "raidBoss.bdi", "raidBoss.adi", "raidBoss.fwd");
        Refer("raidBattles.bid", "raidBoss.bid");
        Refer("routineBattle.battleId", "routinesTime.battleId");
        Refer("endlessWave", "endlessBattle.refId");
        Refer("wbSettings", "wbRanking.eid");
        Refer("wbLv.bossId", "wbSettings.bid", "wbSkill.bid");
        Refer("wbDrama.dramaId", "wbSettings.dramaId");
        Waves("raidBattles", "msts", "boss");
        Waves("routineBattle", "monsters", "bossIndex");
        Waves("endlessWave", "monsters", "boss");
        Bosses("routinesTime.bossId");
        Rewards("routineBattle.rewards", "wbLv.rl");
        Rewards("eventRankings.r", "raidBoss.rl", "guildRaidBoss.lr", "routinesTime.rf", "wbRanking.r2");
    }

    void Rota()
    {
        // Each pair joins a settings table to the rota column that schedules it. The ids must
        // match both ways: the rota names only rows that exist, and every row is named by some
        // turn.
        foreach (var (table, column) in new[]
            { ("eventSettings", "event"), ("wbSettings", "worldBoss"), ("gachaPromo", "promos"), ("gachaGuarentee", "guarantee"), ("gachaIntro", "intro") })
        {
            Refer(table, $"rota.{column}");
            Reached($"{table}.descId", $"rota.{column}");
            // The reader always throws, and Each skips empty cells, so this refuses every start or
            // end that is filled in.
            Each([$"{table}.start", $"{table}.end"], _ => throw new FormatException("expected no date: rota.csv says when"));
        }
        Refer("banner", "rota.banners");
        Refer("tradeMonster", "rota.trades");
        var guests = Ids("rota.trades");
        // Refuses both mismatches: a monster marked true that the rota does not trade, and a
        // traded one that is not marked.
        foreach (var terms in book["tradeMonster"].Where(row => (row["tl"] == "true") != guests.Contains(row.Id)))
            Refuse(terms, "tl", "expected true for the monsters that rota.csv names as trades, and for no other");
        // A hyphen in an end cell is taken as the sign of a date. Such a row passes only in one of
        // the YearlyTables, and there only with a start as well.
        foreach (var row in book.Main.Where(row => row.Cells.Any(cell => cell.Key == "end" && cell.Value.Contains('-'))))
            if (!YearlyTables.Contains(row.Table.Name) || row["start"] == "") Refuse(row, "end", "this row would run out for good");
        Each(["eventSettings.assetsId"], id => book.Texts.Find("event_name", id) ?? throw new FormatException("no text in event_name"));
        // The rest must not be negative and must be shorter than the turn: 48 hours with 12 of
        // rest pass, 24 with 24 do not.
        foreach (var turn in book["rota"].Where(row => row.Loaded is RotaConfig rota && (rota.RestHours < 0 || rota.Hours <= rota.RestHours)))
            Refuse(turn, "hours", "expected more of them than it rests");
        foreach (string column in new[] { "event", "worldBoss" })
        {
            // The first turn that fills the column decides which track it belongs to. If that is
            // track "a", then a turn of "a" with an empty cell is refused, and so is a turn of any
            // other track with a filled one.
            string? track = book["rota"].FirstOrDefault(turn => turn[column] != "")?["track"];
            foreach (var turn in book["rota"].Where(turn => (turn["track"] == track) != (turn[column] != "")))
                Refuse(turn, column, $"expected one in every turn of the track \"{track}\", and in no other");
        }
    }

    void Constants()
    {
        var reader = new ConstantReader(book.Tables.ConstantMap);
        try
        {
            // Built only for its reads: the constructor asks the reader for the constants, and the
            // reader keeps the keys in Asked. The object itself is thrown away.
            _ = new Tunables(reader);
        }
        catch (FormatException error)
        {
            // The constructor stops at the first bad value, so the last key asked for is the one
            // that failed. If the table has no row for it, the problem points at the file instead.
            var key = reader.Asked[^1];
            problems.Add(book.Find("constant", key)?.Place ?? new("content/tables/constant.csv"), $"{key}: {error.Message}");
            // After a failure Asked is incomplete, and the check below would report constants that
            // were merely not reached yet.
            return;
        }
        foreach (var row in book["constant"].Where(row => !reader.Asked.Contains(row.Id)))
            problems.Add(row.Place, $"the game reads no constant \"{row.Id}\"{Problems.Nearest(row.Id, reader.Asked)}");
    }

    /// <summary>
    /// The rules shared by main, side and tower episodes: their waves, dramas, bosses and rewards
    /// exist, and each row has what its type needs. Through Rewards and Waves it also feeds given
    /// and fought.
    /// </summary>
    void Episodes(string table, string battles, string dramas)
    {
        Refer($"{battles}.bid", $"{table}.bid");
        Refer($"{dramas}.dramaId", $"{table}.did", $"{table}.wdid", $"{table}.ldi", $"{battles}.sdid");
        Bosses($"{table}.boss");
        Rewards($"{table}.rf", $"{battles}.r");
        Waves(battles, "msts", "boss");
        foreach (var row in book[table])
        {
            // A battle needs a bid and a drama needs a did. Any other type, an empty one included,
            // gives null and is refused for the type alone.
            var needed = row["type"] switch { "battle" => "bid", "drama" => "did", _ => null };
            if (needed is null) Refuse(row, "type", $"expected battle or drama, found \"{row["type"]}\"");
            else if (row[needed] == "") Refuse(row, needed, $"a {row["type"]} needs it");
        }
        // Each would skip the empty cells that this rule is after, so the rows are read directly.
        foreach (var wave in book[battles].Where(wave => wave["tl"] is "" or "0")) Refuse(wave, "tl", "a wave needs time");
    }

    // The game downloads only the file of the episode's own chapter or side story; a drama in another one would play no line.
    void DramasComeAlong(string episodes, string battles, string dramas, Func<TableRow, string?> downloadOf)
    {
        // Maps each drama id to the download of every script row that carries it. A lookup gives
        // an empty sequence for an unknown key, so empty cells and missing dramas raise nothing
        // below; Episodes reports the missing ones.
        var downloads = book.Dramas.Where(script => script.Family.Table == dramas)
            .SelectMany(script => script.Rows, (script, row) => (Drama: row["dramaId"], script.Download))
            .ToLookup(line => line.Drama, line => line.Download);
        foreach (var episode in book[episodes])
        {
            // The dramas of an episode also hang on its waves, which are joined by bid. Each one
            // keeps its own row and column, so that a refusal points at the cell that names the
            // drama.
            var inWaves = book[battles].Where(wave => wave["bid"] == episode["bid"]).Select(wave => (Row: wave, Column: "sdid"));
            // One row of the drama in a foreign file is enough to refuse it, even if others stand
            // in the right one. Only the first foreign file is named.
            foreach (var (row, column) in inWaves.Concat([(episode, "did"), (episode, "wdid"), (episode, "ldi")]))
                if (downloadOf(episode) is { } own && downloads[row[column]].FirstOrDefault(download => download != own) is { } other)
                    Refuse(row, column, $"drama {row[column]} stands in {other}.txt, but the game downloads {own}.txt for this episode");
        }
    }

    void Reach()
    {
        // The columns that can start a drama in a story: three in the episode and one in its
        // waves.
        string[] Played(string episodes, string battles) => [$"{episodes}.did", $"{episodes}.wdid", $"{episodes}.ldi", $"{battles}.sdid"];

        Reached("pveDrama.dramaId", [.. Played("mainEpisode", "mainBattles"), "tutorial2.did"]);
        Reached("subDrama.dramaId", Played("subEpisode", "subBattles"));
        Reached("mainBattles.bid", "mainEpisode.bid", "tutorial2.battleId");
        Reached("subBattles.bid", "subEpisode.bid");
        Reached("monsterSkill.descId", "monster.sid");
        Reached("monsterAbility.descId", "monster.aids");
        Reached("monsterEntanglement.descId", "monster.entanglementIds");

        // The monsters a player can get, by id: from these columns, and below from every reward
        // that Rewards has met.
        var owned = Ids("tutorial2.ap", "gachaContents.mid", "gachaTrade.monsterId", "towerTrade.monsterId", "tradeMonster.descId");
        owned.UnionWith(given.Where(row => row.Table.Name == "monster").Select(row => row.Id));
        // Monsters that appear in a drama or as the boss of an event. They count as used, but not
        // as owned.
        var seen = Ids([.. DramaFamily.All.Select(family => $"{family.Table}.sid"), "eventSettings.bid"]);
        // One of the three is enough here: owned, seen or fought. The album and side story rules
        // below are stricter and accept only owned monsters.
        foreach (var monster in book["monster"].Where(row => !owned.Contains(row.Id) && !seen.Contains(row.Id) && !fought.Contains(row)))
            problems.Add(monster.Place, $"{monster.Id}: no reward, summon, trade, wave or drama leads to this monster");

        // Meeting a monster in a wave or a drama does not fill its place in the album, so it must
        // be in owned.
        foreach (var monster in book["monster"].Where(row => row["album"] == "true" && !owned.Contains(row.Id)))
            Refuse(monster, "album", "nobody can complete the album, for no reward, summon or trade gives this monster");

        // A side story asks for its own monster and for each one named in its condition: with uc
        // "monster_12" and mid 7, both 12 and 7 must be owned. An empty mid is not skipped here.
        foreach (var story in book["subSection"])
            foreach (var id in Regex.Matches(story["uc"], @"monster_(\d+)").Select(match => match.Groups[1].Value).Append(story["mid"]))
                if (!owned.Contains(id)) problems.Add(story.Place, $"{story.Id}: never opens, for nobody can get the monster {id}");

        foreach (var ability in book["monsterAbility"])
        {
            // The match is on the whole cell: ability 40 is taught by the story whose cr is
            // exactly "ability_40[1]", not by one that gives something else beside it.
            var teacher = book["subSection"].FirstOrDefault(story => story["cr"] == $"ability_{ability.Id}[1]");
            var rule = AbilityOpenData.Create(ability["uc"]);
            // Three things must agree: the ability opens by a side story, that story is the one
            // whose reward teaches it, and the monster of the story has the ability among its
            // aids.
            bool isTaught = rule.openType == AbilityOpenType.SubStory && rule.openData == teacher?.Id
                && Row("monster", teacher["mid"])["aids"].Split(';').Contains(ability.Id);
            // Abilities that neither open by a side story nor occur as a reward are left alone.
            // The others must meet all three conditions.
            if (!isTaught && (rule.openType == AbilityOpenType.SubStory || given.Contains(ability)))
                Refuse(ability, "uc", $"expected ss_N for a side story of its monster, whose cr is ability_{ability.Id}[1]");
        }
    }

    /// <summary>Every value of the target column is named in one of the others. Rows that share a value are refused once.</summary>
    void Reached(string target, params string[] columns)
    {
        // Ids drops empty pieces, so a row whose own value is empty counts as not named and is
        // reported.
        var named = Ids(columns);
        var path = target.Split('.');
        // A row given as a reward needs no mention in the columns; that matters for abilities,
        // which Rewards adds to given.
        var lost = book[path[0]].Where(row => !named.Contains(row[path[1]]) && !given.Contains(row));
        // Waves of one battle share their bid, so an unused battle of three waves gives one
        // problem, at its first row.
        foreach (var row in lost.DistinctBy(row => row[path[1]]))
            problems.Add(row.Place, $"{row[path[1]]}: nothing leads here; expected it in {string.Join(" or ", columns)}");
    }

    /// <summary>
    /// Collects the ids that stand in the columns, each once, without asking whether they exist;
    /// that is the work of Refer.
    /// </summary>
    HashSet<string> Ids(params string[] columns)
    {
        HashSet<string> ids = [];
        EachPiece(columns, IdSeparators, id => ids.Add(id));
        return ids;
    }

    void Refuse(TableRow row, string column, string message) => problems.Add(row.Place, $"{row.Id}.{column}: {message}");

    /// <summary>Runs a reader over every cell of the columns, and reports what it throws as a format error.</summary>
    void Each(string[] columns, Func<string, object?> read)
    {
        // The split needs both halves of "table.column"; a bare table name would fail at path[1].
        foreach (var path in columns.Select(column => column.Split('.')))
            foreach (var row in book[path[0]].Where(row => row[path[1]] != ""))
            {
                try
                {
                    read(row[path[1]]);
                }
                catch (FormatException error)
                {
                    // Only format errors become problems; any other exception ends the whole
                    // check. A reader stops at its first throw, so a cell gives at most one
                    // problem for each rule.
                    Refuse(row, path[1], error.Message);
                }
            }
    }

    /// <summary>
    /// ToList is what makes the readers run, for Select alone is lazy and its result is not used.
    /// The first bad piece hides the later ones of its cell. Pieces are not trimmed, so a space
    /// stays part of an id.
    /// </summary>
    void EachPiece(string[] columns, char[] separators, Func<string, object?> read) =>
        Each(columns, cell => cell.Split(separators, StringSplitOptions.RemoveEmptyEntries).Select(read).ToList());

    /// <summary>
    /// Throws a FormatException so that, inside a reader, an unknown id becomes a problem at the
    /// cell that names it.
    /// </summary>
    TableRow Row(string table, string id) => book.Find(table, id) ?? throw new FormatException($"no {table} \"{id}\"");

    /// <summary>Every id in the columns is the id of a row of the target table or, for "table.column", stands in that column.</summary>
    void Refer(string target, params string[] columns)
    {
        var path = target.Split('.');
        // Built once before the cells are read. In the form "table.column" several rows may share
        // a value, as waves share a bid, and the set keeps it once.
        var known = book[path[0]].Select(row => path.Length == 1 ? row.Id : row[path[1]]).ToHashSet();
        var missing = path.Length == 1 ? $"no {target}" : $"no {path[0]} with {path[1]}";
        EachPiece(columns, IdSeparators, id => known.Contains(id) ? id : throw new FormatException($"{missing} \"{id}\""));
    }

    void HasText(IEnumerable<TableRow> rows, string package)
    {
        // A text that is present but empty counts as missing.
        foreach (var row in rows.Where(row => string.IsNullOrEmpty(book.Texts.Find(package, row.Id))))
            problems.Add(row.Place, $"{row.Id}: no text in texts/{TextBook.English}/{package}.txt");
    }

    /// <summary>A row has a description of its own or names a shared one.</summary>
    void Described(string table, string package)
    {
        // An empty dk means the row describes itself, so the text is looked up under its own id; a
        // filled one is a key in the shared package, checked next.
        HasText(book[table].Where(row => row["dk"] == ""), package);
        Each([$"{table}.dk"], key => book.Texts.Find("MonsterDescRef", key)
            ?? throw new FormatException($"no text \"{key}\" in MonsterDescRef{Problems.Nearest(key, book.Texts.KeysOf("MonsterDescRef"))}"));
    }

    /// <summary>The ids count up by one, and the rows of a group stand together: the game finds both by counting.</summary>
    void Gapless(string table, string? group = null)
    {
        var groups = new HashSet<string>();
        TableRow? previous = null;
        foreach (var row in book[table])
        {
            // The first row may start at any number, for there is no previous id to compare. With
            // 1, 2, 4, 5 only the 4 is refused, since 5 is measured against 4. After an id that is
            // no number, the next row is not compared.
            if (!int.TryParse(row.Id, out var id)) problems.Add(row.Place, $"expected a number as the id, found \"{row.Id}\"");
            else if (int.TryParse(previous?.Id, out var before) && id != before + 1)
                problems.Add(row.Place, $"expected the id {before + 1}, found {id}: {table} allows no gaps");

            // Add returns false for a group met before, which is fine only if the previous row is
            // of the same group: in A, A, B, A the last A is refused. A repeated group implies an
            // earlier row, so previous is not null here.
            if (group != null && !groups.Add(row[group]) && row[group] != previous![group])
                Refuse(row, group, $"the other rows of {row[group]} stand further up");
            previous = row;
        }
    }

    /// <summary>Reward texts such as item_1[2]; a wave's may add a range and a chance, as in coin[20,40]{50}.</summary>
    void Rewards(params string[] columns) => EachPiece(columns, [';'], text =>
    {
        // With a range or a chance only the part before the bracket is parsed: "coin[20,40]{50}"
        // is read as "coin", while "item_1[2]" is read whole. Monsters and abilities go into given
        // for Reach; items need only exist. Row throws before Add, so an unknown id is never
        // noted.
        var head = text.Split('[', '{')[0];
        return BattleReward.Parse(text.Contains(',') || text.Contains('{') ? head : text) switch
        {
            null or { Type: RewardType.None } => throw new FormatException($"\"{text}\" is no reward"),
            { Type: RewardType.Monster } reward => given.Add(Row("monster", reward.RewardItem)),
            { Type: RewardType.Item } reward => Row("items", reward.RewardItem),
            { Type: RewardType.Ability } reward => given.Add(Row("monsterAbility", reward.RewardItem)),
            _ => null,
        };
    });

    void Bosses(string column) => Each([column], text =>
    {
        // The shape is checked before the monster is looked up, so a malformed cell is not
        // reported as an unknown monster.
        MainEpisodeConfig.ParseMonsterBoss(text, out var id, out var level);
        return id == "" || level < 1 ? throw new FormatException($"expected [monster,level], found \"{text}\"") : Row("monster", id);
    });

    void Waves(string table, string enemies, string boss)
    {
        // Entries split at semicolons only, because commas part their three fields: "[101,5,1]" is
        // monster 101, level 5, skill level 1. The tuple is built from left to right, so the
        // monster counts as fought even if a level then fails to parse.
        EachPiece([$"{table}.{enemies}"], [';'], entry => entry.Trim('[', ']').Split(',') is [var id, var level, var skillLevel]
            ? (fought.Add(Row("monster", id)), ConfigNumber.Parse(level), ConfigNumber.Parse(skillLevel))
            : throw new FormatException($"expected [monster,level,skill level], found \"{entry}\""));
        EachPiece([$"{table}.{boss}"], [','], number => ConfigNumber.Parse<float>(number));

        foreach (var wave in book[table])
        {
            // Read again outside Each, which skips empty cells: a wave without enemies must be
            // refused.
            var count = wave[enemies].Split(';', StringSplitOptions.RemoveEmptyEntries).Length;
            if (count is 0 or > SeatsASide) Refuse(wave, enemies, $"expected 1 to {SeatsASide} enemies, found {count}");
            // The boss is a position counted from 1 and a scale. With three enemies "2,1.5" gives
            // seat 2 and passes, and "4,1.5" is refused. A cell without a comma or with no whole
            // number in front gives 0, which is refused too; an empty cell means no boss.
            var seat = wave[boss].Split(',') is [var first, _, ..] && int.TryParse(first, out var number) ? number : 0;
            if (wave[boss] != "" && (seat < 1 || seat > count))
                Refuse(wave, boss, $"expected a position from 1 to {count} and a scale, found \"{wave[boss]}\"");
        }
    }

    /// <summary>Effect lists parse, and hold no word that the game would silently drop.</summary>
    void Effects<T>(Func<string, object?> parse, params string[] columns) where T : struct, Enum
    {
        Each(columns, parse);
        // Takes the word before "<" in each item and looks it up among the names of T, since the
        // parser can accept a list while leaving an unknown word out.
        EachPiece(columns, [';'], item => TableRow.Member(item.Split('<')[0], typeof(T)));
    }
}
