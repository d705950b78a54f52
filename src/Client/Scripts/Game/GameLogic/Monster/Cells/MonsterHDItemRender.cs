namespace Pembra;

/// <summary>The big card: picture, frame, stars, exceed jewels and numbers.</summary>
public class MonsterHDItemRender : MonsterRender
{
    static readonly string[] MaxIcons =
    [
        "share.v2_icon_max", "share.v2_icon_max_1_exceed", "share.v2_icon_max_2_exceed",
        "share.v2_icon_max_exceed", "share.v2_icon_max_4_exceed",
    ];

    public MonsterRawImage CardImage = null!;
    public BytesImage Border = null!;
    public Image MonsterType = null!, MonsterTypeBG = null!, ExceedTypeBG = null!, ProType = null!;
    public Image[] ExceedParts = [], ExceedGlows = [];
    public SceneObject Face = null!, ExceedGo = null!, RarityHolder = null!;
    public SceneObject BaseInfo = null!;    // the plate with the numbers
    public Text LevelTxt = null!, LevelSlashTxt = null!, LevelLimitTxt = null!, AttackTxt = null!, HpTxt = null!;
    public Image MaxLevelImg = null!;
    public SceneObject CardInfo = null!, NewImg = null!, SlotMask = null!;
    public Text CardInfoTxt = null!;

    /// <summary>The owner writes the numbers itself.</summary>
    public bool DonotControlBaseInfo;

    MonsterRarity Stars => field ??= SceneObjectHelper.CreateScaleToParentUI<MonsterRarity>("UI/Monster/MonsterRarity", RarityHolder)!;

    public static Sprite? GetMaxLevelSprite(int exceed) =>
        SpritesCache.GetSpriteFrame(MaxIcons[Math.Clamp(exceed, 0, MaxIcons.Length - 1)]);

    public override void setData(object? d)
    {
        if (IsShownAlready(d)) return;

        base.setData(d);
        Face.SetActive(Config != null);
        if (Config is not { } kind) return;

        CardImage.SetIDData(kind.AssetID);
        Border.SetBytesFilePath(kind.GetMonsterTypeFrameBigSpriteBytesImagePath());
        Stars.RightAlign = true;
        Stars.rarity = kind.Rarity;
        RarityHolder.SetActive(!kind.IsMaga() || !kind.IsExceedCard());
        MonsterType.Sprite = kind.GetMonsterTypeBigSprite();
        MonsterTypeBG.Sprite = kind.GetMonsterTypeBGBigSprite();
        ProType.Sprite = kind.GetMonsterProBigSprite();
        ProType.Node.SetActive(!kind.IsMaga());
        ExceedTypeBG.Sprite = kind.GetExceedBGBigSprite();
        ExceedTypeBG.Node.SetActive(HasAttribute(kind));

        ExceedGo.SetActive(Model != null);
        if (!DonotControlBaseInfo) BaseInfo.SetActive(Model != null);
        if (Model == null) return;

        MonsterExceeds.Show(ExceedParts, Model.ExceedTime, kind.GetExceedBigSprite());
        if (!DonotControlBaseInfo) ShowNumbers(Model);
    }

    /// <summary>Level, limit, attack and HP, in the digits of that monster's exceed count.</summary>
    public void ShowNumbers(MonsterModel monster)
    {
        int limit = monster.GetCardLevelLimit();
        LevelTxt.text = $"{monster.Level}";
        LevelLimitTxt.text = $"{limit}";
        LevelTxt.Node.SetActive(monster.Level < limit);
        MaxLevelImg.Node.SetActive(monster.Level >= limit);
        MaxLevelImg.Sprite = GetMaxLevelSprite(monster.ExceedTime);
        ShowStats(monster);
        NumberFont.Apply(monster.ExceedTime, LevelTxt, LevelSlashTxt, LevelLimitTxt, AttackTxt, HpTxt);
    }

    /// <summary>What the monster says when it is first obtained, or else when it awakens.</summary>
    public void ShowCardInfo(bool show, bool showNew)
    {
        if (!show) CardInfo.SetActive(false);
        if (!show || Model == null) return;

        CardInfo.SetActive(true);
        NewImg.SetActive(showNew);
        CardInfoTxt.text = showNew ? Model.Config.FirstObtainStr : Model.Config.AwakeStr;
    }

    public void ShowSlotMask(bool show) => SlotMask.SetActive(show);

    public void UpdateCardInfo()
    {
        if (Model != null) ShowStats(Model);
    }

    public void SetHDLoadCallback(Action? callback) => CardImage.SetHDLoadCallback(callback);

    /// <summary>The big card's stars always stand on the right.</summary>
    public void SetMonsterRarityLeftAlign() { }

    void ShowStats(MonsterModel monster)
    {
        AttackTxt.text = Numbers.Amount((int)monster.SimAttack);
        HpTxt.text = Numbers.Amount((int)monster.SimHP);
    }
}
