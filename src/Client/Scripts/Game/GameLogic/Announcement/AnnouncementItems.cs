namespace Pembra;

/// <summary>A paragraph of an announcement.</summary>
public class AnnouncementTextItem : Component
{
    public Text Label = null!;

    /// <summary>Goes <paramref name="space"/> below the top of the body, and gives its height.</summary>
    public virtual float SetData(AnnouncementText item, float space)
    {
        Label.FontSize = item.Size;
        Label.Align = item.Align switch { 0 => Align.Left, 1 => Align.Center, _ => Align.Right };
        Label.text = LocText.WithLineBreaks(LocManager.ReplaceTimeFormat(item.Word));
        Node.AnchoredPosition = new(0, -space);
        return Node.Height = Label.PreferredHeight;
    }
}

/// <summary>Underlined words that open a web page.</summary>
public class AnnouncementLinkTextItem : AnnouncementTextItem
{
    public Button LinkBtn = null!;

    public override float SetData(AnnouncementText item, float space)
    {
        float height = base.SetData(item with { Align = 0 }, space);
        LinkBtn.Node.Width = Math.Min(Label.PreferredWidth, Node.Width);
        LinkBtn.Click += () => PluginFunctions.OpenWebPage(item.LinkTxt);
        return height;
    }
}

/// <summary>A picture from the content server. Its place stays empty when it doesn't arrive.</summary>
public class AnnouncementImageItem : Component
{
    public Image Picture = null!;

    /// <inheritdoc cref="AnnouncementTextItem.SetData"/>
    public float SetData(AnnouncementImage item, float space)
    {
        Node.Width = item.Width;
        Node.Height = item.Height;
        Node.AnchoredPosition = new(0, -space);
        var spinner = CircleLoadingUI.Create(Node);
        AnnouncementManager.Instance.LoadPicture(item.URL, texture =>
        {
            if (!this.IsAlive()) return;
            spinner.Node.Destroy();
            if (texture is null) return;
            Picture.Sprite = new Sprite(texture);
            Picture.Node.SetActive(true);
        });
        return item.Height;
    }
}
