/*
 * Draws one tab from what the screen hands it, keeping no selection beyond what its cards show.
 * Call ShowTarget before ShowMaterials, because the latter reads the target back from its card to
 * decide whether empty places invite a tap. ShowFurniture(false) fades the rest away for the
 * ceremony and stops the pulses; calling the two Show methods again puts the target and the cells
 * back.
 */
namespace Pembra;

/// <summary>One tab of the merge screen: a target under the stars, the places of its materials, a price and a button.</summary>
public class MergeTabView : Component
{
    const float PulseAlpha = 0.7f, PulseSeconds = 0.8f, ClearSeconds = 0.25f;

    public ClickCell TargetCell = null!;
    public MonsterMergeMaterialItemRender[] Materials = [];
    public CanvasGroup Furniture = null!;       // all that makes way for the ceremony
    public SceneObject InfoPart = null!, LevelUpArea = null!, CostArea = null!, TargetPlus = null!;
    public Text NameTxt = null!, CostTxt = null!, ButtonTxt = null!;
    public Button Button = null!;
    public Image[] Arrows = [];
    public OnUpdateComponent? ArrowTimer;

    /// <summary>The target's size in the magic circle.</summary>
    public float CeremonyScale = 1.1f;

    /// <summary>
    /// Where the target rests, taken at creation because the ceremony moves the cell and ShowTarget
    /// has to bring it back.
    /// </summary>
    Vector2 targetPlace;
    Tween? targetPulse, slotPulse, clearing;

    public IEnumerable<MonsterMergeMaterialItemRender> FilledCells => Materials.Where(cell => cell.Model != null);

    /// <summary>
    /// The cell holds either a wrapper with the card inside or the card itself; another type of
    /// renderer fails the cast.
    /// </summary>
    MonsterSDItemRender3 TargetCard =>
        (TargetCell.itemRender as MonsterUnmergeItemRender)?.ItemRender ?? (MonsterSDItemRender3)TargetCell.itemRender!;

    protected override void Created()
    {
        targetPlace = TargetCell.Node.AnchoredPosition;
        ArrowTimer?.OnUpdateAction = AdvanceArrows;
    }

    public void ShowTarget(MonsterModel? target, string promptKey)
    {
        TargetCell.Node.AnchoredPosition = targetPlace;
        TargetCell.Node.Scale = 1;
        // Compares with the model still on the card, so this must precede setData. A refresh with
        // the same target doesn't pop again.
        if (target != null && target != TargetCard.Model) TargetCell.ItemGo!.TweenScale(1, 0.3f).From(0.7f).Eased(Ease.OutBack);
        TargetCell.setData(target);
        TargetPlus.SetActive(target == null);
        NameTxt.text = target?.Config.NameStr ?? LocManager.DialogString(promptKey);
        InfoPart.SetActive(target != null);
        LevelUpArea.SetActive(false);

        targetPulse?.Kill();
        if (target == null) targetPulse = Pulse([TargetCard]);
    }

    /// <summary>Answers a tap that found nothing, where the target's name stands.</summary>
    public void Prompt(string key)
    {
        NameTxt.text = LocManager.DialogString(key);
        NameTxt.Node.TweenScale(1, 0.3f).From(1.15f).Eased(Ease.OutBack);
    }

    public void ShowMaterials(IReadOnlyCollection<MonsterModel> materials)
    {
        bool hasTarget = TargetCard.Model != null;
        foreach (var (index, cell) in Materials.Index())
        {
            cell.idx = index;
            // Places beyond the last material get null and so become empty.
            cell.setData(materials.ElementAtOrDefault(index));
            cell.Plus.SetActive(hasTarget && cell.Model == null);
        }

        slotPulse?.Kill();
        slotPulse = Pulse([.. Materials.Where(cell => cell.Model == null).Select(cell => cell.MaterialItem)]);
        if (!hasTarget) slotPulse.Kill();
    }

    /// <summary>Cleared away, only the cards remain.</summary>
    public void ShowFurniture(bool show)
    {
        // A fade still running would go on lowering the alpha after it was set back to 1.
        clearing?.Kill();
        Furniture.Interactable = show;
        if (show)
        {
            Furniture.Alpha = 1;
            return;
        }

        clearing = Furniture.TweenAlpha(0, ClearSeconds);
        targetPulse?.Kill();
        slotPulse?.Kill();
        foreach (var cell in Materials) cell.Body.SetActive(cell.Model != null);
    }

    Tween Pulse(MonsterSDItemRender3[] emptyCards)
    {
        var pulse = this.Sequence();
        foreach (var card in emptyCards) pulse.Join(card.NoDataImage.TweenAlpha(PulseAlpha, PulseSeconds).From(1).Eased(Ease.Linear));
        // Yoyo turns every second run around: 1 to 0.7 in 0.8 seconds, then back.
        return pulse.Looped(kind: LoopKind.Yoyo);
    }

    /// <summary>
    /// Shifts the sprites one place towards the start, so A B C becomes B C A. Needs at least one
    /// arrow.
    /// </summary>
    void AdvanceArrows()
    {
        var first = Arrows[0].Sprite;
        for (int i = 0; i < Arrows.Length - 1; i++) Arrows[i].Sprite = Arrows[i + 1].Sprite;
        Arrows[^1].Sprite = first;
    }
}
