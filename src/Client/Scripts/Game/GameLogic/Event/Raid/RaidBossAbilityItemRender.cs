/*
 * Pairs the shown helper rows of an event with their posters, and fills a page from each pair.
 * LoadAll starts the picture loads together and answers once the last has ended; setData then
 * builds the monster at its highest level to read the numbers and texts from it.
 */
namespace Pembra;

/// <summary>A monster that an event favours, with its poster.</summary>
public record RaidBossAbilityItemRenderModel(EventHelpersConfig Config, Sprite Picture)
{
    /// <summary>Calls back once, with those in table order whose poster could be had.</summary>
    public static void LoadAll(string eventId, Action<List<RaidBossAbilityItemRenderModel>> callback)
    {
        var rows = GameConfig.EventHelpersMap.Where(row => row.EventId == eventId && row.Shown);
        // One slot for each row keeps the table's order, whatever order the pictures arrive in. A
        // failed load leaves its slot null: if the second of three fails, the callback gets the
        // first and third.
        var loaded = new RaidBossAbilityItemRenderModel?[rows.Count];
        int missing = rows.Count;
        // With no rows no load would ever count down to zero, so the answer is given here and the
        // loop has nothing to do.
        if (missing == 0) callback([]);
        foreach (var (index, row) in rows.Index())
            CdnPictures.Load(EventManager.PictureKind, $"RaidHelper.v{row.PicVersion}_{row.MonsterId}.png", picture =>
            {
                loaded[index] = new(row, picture);
                CountOne();
            }, CountOne);

        void CountOne()
        {
            // Success and failure both count, so each load must end in exactly one of its two
            // callbacks.
            if (--missing == 0) callback([.. loaded.OfType<RaidBossAbilityItemRenderModel>()]);
        }
    }
}

/// <summary>A page about a favoured monster: what the event gives it, and what it can do at its best.</summary>
public class RaidBossAbilityItemRender : ItemRender
{
    public Image BannerImg = null!;
    public Text NameTxt = null!, AtkTxt = null!, HpTxt = null!, SkillName = null!, SkillDesc = null!, AbilityDesc = null!;

    public override void setData(object? d)
    {
        base.setData(d);
        var (row, picture) = (RaidBossAbilityItemRenderModel)d!;
        AbilityDesc.text = LocManager.EventHelperAbilityDesc(row.AbilityDescription != "" ? row.AbilityDescription : row.DescId, row.EventId);
        BannerImg.Sprite = picture;
        // Emptied first, because the method may return early and a monster may have neither skill
        // nor ability to show.
        NameTxt.text = AtkTxt.text = HpTxt.text = SkillName.text = SkillDesc.text = "";
        var monster = MonsterModel.CreateMaxLevelMonsterModel(row.MonsterId, $"ability{idx}", fullExceed: false, MonsterOwnerType.Monster);
        if (!monster.IsMonsterExsit) return;

        NameTxt.text = monster.Config.NameStr;
        AtkTxt.text = Numbers.Amount(monster.SimAttack);
        HpTxt.text = Numbers.Amount(monster.SimHP);
        // A saver type, or a monster without a skill, shows its first ability instead.
        if (!monster.IsSaverType && monster.Skill is { } skill)
        {
            SkillName.text = $"※{skill.Config.NameStr} (MAX)";
            SkillDesc.text = skill.GetSkillDesc(null, null, isPVPFlag: false);
        }
        else if (monster.GetAbilities(false) is [var ability, ..])
        {
            SkillName.text = $"※{ability.Config.NameStr}";
            SkillDesc.text = ability.GetAbilityDesc();
        }
    }
}
