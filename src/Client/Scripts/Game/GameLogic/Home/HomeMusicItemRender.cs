/*
 * Fills one row of the track list: setData writes the name first, then measures it to choose the
 * alignment and the icon's place, and last marks the row if its track is selected.
 */
namespace Pembra;

/// <summary>One track of the home music; the chosen one is green.</summary>
public class HomeMusicItemRender : ItemRender
{
    const float WidestCentred = 300;

    static readonly Color Chosen = Color.Bytes(121, 197, 157);

    public Text titleField = null!;
    public Image musicIcon = null!;
    public SceneObject Playing = null!;

    public override void setData(object? data)
    {
        base.setData(data);
        var music = (MusicViewData)data!;
        titleField.text = music.name;
        float width = titleField.PreferredWidth;
        titleField.Align = width > WidestCentred ? Align.Left : Align.Center;
        // The shift stops growing at the cap: a width of 200 puts the icon at -105, and 300 or 480
        // both at -155.
        musicIcon.Node.LocalX = -Math.Min(width, WidestCentred) / 2 - 5;
        titleField.Color = musicIcon.Color = music.isSelected ? Chosen : Color.White;
        Playing.SetActive(music.isSelected);
    }
}
