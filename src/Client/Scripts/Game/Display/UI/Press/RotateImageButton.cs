/*
 * Keeps a three-valued state and draws it with one sprite and its vertical scale. A tap runs
 * clickState, which advances the state, redraws and then calls OnClick, so the listener receives
 * the new state. DeselectState is the way back to unchosen and calls no listener.
 */
namespace Pembra;

public enum RotateImageState { Deselect, Down, Up }

/// <summary>A sort button: unchosen, or chosen with an arrow that each tap turns over.</summary>
public class RotateImageButton : Component
{
    public RotateImageState InitSelectState = RotateImageState.Down;
    public Button SelectBtn = null!;
    public Image SelectImage = null!;
    public Sprite? DeselectImage;
    public Sprite? SelectSprite;
    public Color deselectColor = new(0.75f, 0.75f, 0.75f);

    public Action<RotateImageState>? OnClick { get; set; }
    public RotateImageState currentState { get; set; }

    protected override void Created() => SelectBtn.Click += clickState;

    public void clickState()
    {
        nextState();
        OnClick?.Invoke(currentState);
    }

    public void nextState()
    {
        // With InitSelectState at Down, taps from Deselect give Down, Up, Down and so on; no tap
        // leads back to Deselect.
        currentState = currentState switch
        {
            RotateImageState.Up => RotateImageState.Down,
            RotateImageState.Down => RotateImageState.Up,
            _ => InitSelectState,
        };
        setStateImage();
    }

    public void setStateImage()
    {
        SelectImage.Sprite = SelectSprite;
        // A Y scale of -1 mirrors the arrow for Down, while X and Z keep their values.
        SelectImage.Node.LocalScale = SelectImage.Node.LocalScale with { Y = currentState == RotateImageState.Down ? -1 : 1 };
        SelectBtn.Node.Get<Image>()?.Color = Color.White;
    }

    public void DeselectState()
    {
        currentState = RotateImageState.Deselect;
        SelectImage.Sprite = DeselectImage;
        SelectBtn.Node.Get<Image>()?.Color = deselectColor;
    }
}
