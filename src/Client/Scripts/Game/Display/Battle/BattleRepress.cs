/*
 * Shows two bonus icons, each after a half-second card flash, and a message that explains
 * whichever icon is tapped. ShowFixBonus must come before ShowRandomBonus, because it stores the
 * battle data both reveals read and activates the node. The reveals also fill the texts that the
 * taps show. The message fades in, stays for two seconds and fades out, or goes early when the
 * battle locks; both fades share one sequence and one pending hide call.
 */
using System.Globalization;

namespace Pembra;

/// <summary>Announces what the leader's attribute wins or loses against the boss's. A tap on an icon explains it.</summary>
public class BattleRepress : Component
{
    const float FlashTime = 0.5f, MessageTime = 2, BackingAlpha = 0.5f;

    public SceneObject RepressMessage = null!;
    public Text RepressTitle = null!, RepressDesc = null!, FixBonusTxt = null!, RandomBonusTxt = null!;
    public Button Bonus1_btn = null!, Bonus2_btn = null!;
    public SceneObject Bonus1_hl = null!, Bonus2_hl = null!;

    Image repressImage = null!;
    BattleData currentBattleData = null!;
    SceneObject? cardFlash1, cardFlash2;
    string fixBonusTitle = "", fixBonusDesc = "", randomBonusTitle = "", randomBonusDesc = "";
    Sequence? seq;

    protected override void Created()
    {
        repressImage = RepressMessage.Get<Image>()!;
        Bonus1_btn.Click += onFixBonusClicked;
        Bonus2_btn.Click += onRandomBonusClicked;
        NotificationCenter.BattleLocked += battleLocked;
        // The icons stay hidden until Reveal, so they can't be tapped before their title and
        // description are filled in.
        foreach (var hidden in (SceneObject[])[RepressMessage, Bonus1_btn.Node, Bonus2_btn.Node, Node]) hidden.SetActive(false);
    }

    /// <summary>
    /// The notification outlives this component, so the handler must be taken off it here.
    /// </summary>
    protected override void Destroyed() => NotificationCenter.BattleLocked -= battleLocked;

    public void ShowFixBonus(BattleData data)
    {
        currentBattleData = data;
        Node.SetActive(true);
        Flash(ref cardFlash1, Bonus1_hl, data.TeamRepress(), showFixBonusSprite);
    }

    public void ShowRandomBonus() => Flash(ref cardFlash2, Bonus2_hl, isGood: true, showRandBonusSprite);

    static string VSText(MonsterAttribute attribute) => attribute switch
    {
        MonsterAttribute.Divina => VLoc.T("dialog", "divina_label"),
        MonsterAttribute.Phantom => VLoc.T("dialog", "phantom_label"),
        MonsterAttribute.Anima => VLoc.T("dialog", "anima_label"),
        _ => "",
    };

    /// <summary>
    /// Swaps the card flash for the finished icon.
    /// </summary>
    static void Reveal(Button icon, SceneObject? flash, string sprite)
    {
        flash?.Destroy();
        icon.Node.Child("Icon")!.Get<Image>()!.Sprite = SpritesCache.GetSpriteFrame(sprite);
        icon.Node.SetActive(true);
    }

    void Flash(ref SceneObject? flash, SceneObject place, bool isGood, Action reveal)
    {
        flash?.Destroy();
        flash = SceneObjectHelper.CreateUI("UI/Battle/CardFlash", place);
        MusicManager.PlayBattleSFX(isGood ? "SFX_Buff_Hit" : "SFX_Debuff_Hit", Node);
        // The delayed reveal is keyed by the place's name. A repeated call therefore replaces the
        // reveal still pending there, and the new flash gets its full half second.
        CancelCalls(place.Name);
        CallAfter(FlashTime, reveal, place.Name);
    }

    void showFixBonusSprite()
    {
        var data = currentBattleData;
        Reveal(Bonus1_btn, cardFlash1, data.TeamRepress() ? "Battle3_icon_repress" : "Battle3_icon_unrepress");
        fixBonusTitle = $"{VLoc.T("dialog", "team_repress_title")}{VSText(data.LeaderType)} VS {VSText(data.BossType)}";
        // The percent sign stands outside the braces, so the number isn't multiplied by 100: 15
        // gives +15% and -15 gives -15%.
        string percent = string.Format(CultureInfo.InvariantCulture, "{0:+#;-#}%", data.TeamDamageBonus);
        fixBonusDesc = VLoc.T("dialog", "team_repress_desc") + percent;
        FixBonusTxt.text = VLoc.T2("dialog", "battle_damage_bonus_label", "percent", percent);
    }

    void showRandBonusSprite()
    {
        // BonusData has to be present by the time this runs, half a second after ShowRandomBonus.
        var bonus = currentBattleData.BonusData!.config;
        Reveal(Bonus2_btn, cardFlash2, $"Battle3_bonus_{(int)bonus.Type}");
        randomBonusTitle = VLoc.T("dialog", "team_repress_random_bonus");
        randomBonusDesc = LocManager.RaceOver(bonus.DescId);
        RandomBonusTxt.text = randomBonusDesc;
    }

    void onFixBonusClicked() => showBonusMessage(fixBonusTitle, fixBonusDesc);

    void onRandomBonusClicked() => showBonusMessage(randomBonusTitle, randomBonusDesc);

    void showBonusMessage(string title, string description)
    {
        RepressTitle.text = title;
        RepressDesc.text = description;
        // Fade cancels the pending hide, so it has to come before the new one is scheduled below.
        // A second tap thus starts the two seconds anew.
        Fade(from: 0, to: 1, 0.2f);
        RepressMessage.SetActive(true);
        CallAfter(MessageTime, hideBonusMessage, nameof(hideBonusMessage));
    }

    void hideBonusMessage() => Fade(from: 1, to: 0, 0.3f).OnComplete(() => RepressMessage.SetActive(false));

    void battleLocked(bool isLocked)
    {
        // The check keeps a lock from fading a message that isn't open.
        if (isLocked && RepressMessage.ActiveSelf) hideBonusMessage();
    }

    Sequence Fade(float from, float to, float seconds)
    {
        CancelCalls(nameof(hideBonusMessage));
        // An earlier fade is brought to its end before the new one sets its opacity. Otherwise the
        // SetActive(false) that closes a fade-out could fall on a message that has just been
        // opened again.
        seq?.Complete();
        SetOpacity(from);
        return seq = this.Sequence().Append(Tween.Between(this, from, to, seconds, SetOpacity));
    }

    /// <summary>
    /// Takes a share from 0 to 1. The texts follow it fully and the backing only to half, so a
    /// share of 0.5 gives the backing 0.25.
    /// </summary>
    void SetOpacity(float share)
    {
        repressImage.Alpha = share * BackingAlpha;
        RepressTitle.Alpha = share;
        RepressDesc.Alpha = share;
    }
}
