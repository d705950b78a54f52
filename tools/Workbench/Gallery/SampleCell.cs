namespace Pembra.Bench;

/// <summary>A cell that shows its row's words beside one of a few icons, and makes no garbage in doing so.</summary>
public class SampleCell : ItemRender
{
    static readonly string[] Icons = ["icon-coin", "icon-gem", "icon-apple", "icon-energy", "icon-ticket", "icon-friendship", "icon-exp"];

    public Image Icon = null!;
    public Text Label = null!;

    public override void setData(object? d)
    {
        base.setData(d);
        Icon.Sprite = Sprite.Find(Icons[idx % Icons.Length]);
        Label.text = d as string ?? "";
    }
}
