namespace Pembra;

/// <summary>Base of the views in which a card fills the screen until it is tapped; the back key does nothing.</summary>
public abstract class MonsterFullCardView : BaseView, ITouchHolder
{
    public MonsterRawImage cardAlphaImage = null!;  // the picture once more, faint, behind the card
    public SceneObject cardContainer = null!;
    public Button cardClickBtn = null!;

    Action? closeCallback;

    public override void Init() => cardClickBtn.Click += CloseView;

    public virtual void CloseView()
    {
        closeCallback?.Invoke();
        Remove();
    }

    protected static T Open<T>(MonsterModel monster, Action? callback) where T : MonsterFullCardView
    {
        var view = SceneObjectHelper.CreateUI<T>($"UI/Monster/Show/{typeof(T).Name}", SceneManager.Instance.tipsLayer)!;
        view.closeCallback = callback;
        view.cardAlphaImage.SetIDData(monster.Config.AssetID);
        float scale = Math.Max(1, (float)Globals.FixedWidth / Globals.Width);
        view.cardContainer.TweenScale(scale, 0.25f).From(scale * 0.8f).Eased(Ease.OutBack);
        return view;
    }
}
