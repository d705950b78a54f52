namespace Pembra;

/// <summary>Lets a single cell stand outside any list: fits it into its own rectangle and takes its taps.</summary>
public class ClickCell : CanPressComponent
{
    public SceneObject? ItemGo;
    public Template? ItemTemplate;
    bool itemCreated;

    public new event Action<ClickCell>? onPress;
    public new event Action<ClickCell>? onLongPress;

    protected override void Created() => CreateItemRender();

    public void CreateItemRender()
    {
        if (itemCreated || ItemGo == null || ItemTemplate == null) return;
        itemCreated = true;
        itemRender = SceneObjectHelper.CreateScaleToParentUI<ItemRender>(ItemTemplate, ItemGo, false);
    }

    protected override void onConponentPressed() => onPress?.Invoke(this);

    protected override void onConponentLongPressed() => onLongPress?.Invoke(this);
}
