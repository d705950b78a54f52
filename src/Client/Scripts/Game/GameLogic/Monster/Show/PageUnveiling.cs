namespace Pembra;

/// <summary>Celebrates a page that has just opened: a star falls on its bullet, and the pager turns to it in a flash.</summary>
public static class PageUnveiling
{
    const float FlashAlpha = 0.75f;

    /// <param name="name">Of the page in front, like <paramref name="description"/>.</param>
    public static Sequence Unveil(this SnapScroll pager, int page, SceneObject star, Image flash, Text name, Text description)
    {
        star.Position = pager.Pagination!.Node.Children[page].Position;
        star.SetActive(true);
        MusicManager.PlayUISound("SE_Battle_UI_Ball_Appear");
        return pager.Sequence()
            .Insert(0, star.TweenScale(0.2f, 1).From(2).Eased(Ease.Linear).OnComplete(() => star.SetActive(false)))
            .Insert(0, star.TweenTurn(180, 1).Relative().Eased(Ease.Linear))
            .Insert(0.5f, flash.TweenAlpha(FlashAlpha, 0.2f))
            .Insert(0.6f, name.TweenAlpha(0, 0.2f))
            .Insert(0.6f, description.TweenAlpha(0, 0.2f).OnComplete(() => pager.PinToScreen(page)))
            .Insert(0.85f, flash.TweenAlpha(0, 0.2f))
            .Insert(0.85f, name.TweenAlpha(1, 0.2f))
            .Insert(0.85f, description.TweenAlpha(1, 0.1f));
    }
}
