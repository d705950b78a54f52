namespace Pembra;

public enum AttachmentPoint { Attach_Head = 1, Attach_Left_Hand, Attach_Right_Hand, Attach_FOOT, Attach_Center, Attach_Weapon }

/// <summary>A unit's model: its colour and hit flash, the points where effects hang, and those effects.</summary>
public class MonsterModelComponent : Component
{
    const float maxData = 0.25f; // how far the flash turns it red
    const float setpLength = 0.1f; // seconds to fade in, to hold and to fade out
    const float TurnToViewer = 16;

    static readonly (AttachmentPoint Point, string Old, string New)[] bones =
    [
        (AttachmentPoint.Attach_Head, "bone_head", "Bip001 Head"),
        (AttachmentPoint.Attach_Left_Hand, "bone_left_hand", "Bip001 L Hand"),
        (AttachmentPoint.Attach_Right_Hand, "bone_right_hand", "Bip001 R Hand"),
        (AttachmentPoint.Attach_Center, "bone_center", "Bip001 Spine"),
        (AttachmentPoint.Attach_Weapon, "bone_weapon", "bone_weapon"),
    ];

    /// <summary>Which set of bone names it has.</summary>
    public bool isNewModel;
    /// <summary>Shown while an attack is prepared.</summary>
    public SceneObject? attackProj;
    public HairAnimationController? HairAnimation;

    static bool useOutline = true;

    readonly List<SceneObject> vfxList = [];
    Dictionary<AttachmentPoint, SceneObject>? attaches;
    List<Model> monsterRenders = [];
    bool isInDamageMode;
    float currentTime;
    int posedInFrame = -1;

    public bool IsWorldBoss { get; set; }

    public float MonsterHeight => Node.Get<Model>()?.Figure.Height ?? 2.4f;

    /// <summary>While a skill is explained, hits don't flash.</summary>
    public bool IsInSkillTipMode
    {
        get;
        set
        {
            if (value) SetMonsterHitColor();
            field = value;
        }
    }

    // Looked up late: the model makes its sockets after this component is created.
    Dictionary<AttachmentPoint, SceneObject> Attaches => attaches ??= bones
        .Select(bone => (bone.Point, Node: Node.Find(isNewModel ? bone.New : bone.Old)))
        .Where(bone => bone.Node != null).ToDictionary(bone => bone.Point, bone => bone.Node!);

    protected override void Created() => monsterRenders = Node.GetAllInChildren<Model>();

    protected override void Started()
    {
        if (Node.GetInParents<MonsterComponent>() is { Data: not null } monster)
            Node.LocalAngles = new(0, -monster.SidePValue * TurnToViewer, 0);
    }

    protected override void Frame()
    {
        if (!isInDamageMode) return;

        currentTime += BattleManager.Exists ? BattleManager.Instance.DeltaTime : Clock.FrameTime;
        float steps = currentTime / setpLength;
        float flash = Math.Clamp(MathF.Min(steps, 3 - steps), 0, 1);
        float pale = 1 - maxData * flash;
        isInDamageMode = steps < 3;
        SetMonsterColor(1, pale, pale, 1);
    }

    /// <summary>A switch for a settings page to keep; the models draw their outlines either way.</summary>
    public static void SetUseOutline(bool use) => useOutline = use;

    public static bool GetUseOutline() => useOutline;

    public SceneObject? GetAttachTransform(AttachmentPoint point) =>
        Attaches.GetValueOrDefault(point) ?? (IsWorldBoss ? Node.Parent : null);

    /// <summary>No model has a foot bone: that point is the model's own place.</summary>
    public Vector3 GetAttachPosition(AttachmentPoint point)
    {
        if (GetAttachTransform(point) is not { } bone) return Node.Position;

        if (posedInFrame != Clock.FrameCount) monsterRenders.ForEach(static model => model.Pose());
        posedInFrame = Clock.FrameCount;
        return bone.Position;
    }

    public void FindAttachPoint(AttachmentPoint point, string path)
    {
        if (Node.Find(path) is { } bone) Attaches[point] = bone;
    }

    public void ChangeWorldBossCenter()
    {
        Attaches.Remove(AttachmentPoint.Attach_Center);
        if (Node.Get<WorldBossCenterComponent>()?.Center is { } center) Attaches[AttachmentPoint.Attach_Center] = center;
    }

    /// <summary>Its shadow lies in a ring of its side's colour, since the same monster may stand on both sides.</summary>
    public void CreateShadow(bool isEnemy)
    {
        if (IsWorldBoss) return;
        var shadow = Template.Load("Monsters/MonsterShadow").Instantiate(Node.Parent);
        shadow.Child("Team")!.SetActive(!isEnemy);
        shadow.Child("Enemy")!.SetActive(isEnemy);
    }

    /// <summary>True for the centre, where an effect stands beside the model instead of following a bone.</summary>
    public bool AddVFX(AttachmentPoint attach, SceneObject effect, bool autoClear)
    {
        bool beside = attach == AttachmentPoint.Attach_Center;
        var position = effect.Position;
        effect.SetParent(beside ? Node.Parent : GetAttachTransform(attach) ?? Node);
        if (beside) effect.LocalPosition = new(0, 0.4f, 0);
        else effect.Position = position;
        if (beside || autoClear) vfxList.Add(effect);
        return beside;
    }

    public void ClearVFX()
    {
        foreach (var effect in vfxList)
        {
            // One that hangs elsewhere has ended, and may be another unit's by now.
            if (Node.Parent != null && effect.IsWithin(Node.Parent)) EntityPool.Destory(effect);
        }
        vfxList.Clear();
    }

    public void ShowAttackProj() => attackProj?.SetActive(true);

    public void HideAttackProj() => attackProj?.SetActive(false);

    public void SetMonsterColor(float r, float g, float b, float a)
    {
        foreach (var model in monsterRenders) model.Color = new(r, g, b, a);
    }

    public void SetMonsterBrightness(float brightness)
    {
        foreach (var model in monsterRenders) model.Brightness = brightness;
    }

    public void ResetMonsterBrightness() => SetMonsterBrightness(1);

    public void SetMonsterStoneState() => SetGrey(0.4f);

    public void SetMonsterDark() => SetGrey(0.4f);

    public void SetMonsterDarker() => SetGrey(0.6f);

    /// <summary>White, and no more flash.</summary>
    public void SetMonsterHitColor() => SetGrey(1);

    public void ResetMonsterColor() => SetMonsterColor(1, 1, 1, 1);

    public void ResetDamageColor(bool resetColor)
    {
        isInDamageMode = false;
        if (resetColor) ResetMonsterColor();
    }

    public void SetDamageColor()
    {
        if (!IsWorldBoss && !IsInSkillTipMode && !isInDamageMode)
        {
            isInDamageMode = true;
            currentTime = 0;
        }
    }

    public void PlayHairIdel() => HairAnimation?.PlayIdel();

    public void PlayHairAttack() => HairAnimation?.PlayAttack();

    public void PlayHairSkill() => HairAnimation?.PlaySkill();

    void SetGrey(float level)
    {
        isInDamageMode = false;
        SetMonsterColor(level, level, level, 1);
    }
}
