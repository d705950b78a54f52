namespace Pembra;

/// <summary>A button that changes a further image while it is held.</summary>
public class ButtonWithTransactionImage : Button
{
    public Sprite ButtonOn = null!;
    public Sprite ButtonOff = null!;
    public Image TransactionImage = null!;

    public override void PointerDown(PointerEvent pointer)
    {
        base.PointerDown(pointer);
        TransactionImage.Sprite = ButtonOn;
    }

    public override void PointerUp(PointerEvent pointer)
    {
        base.PointerUp(pointer);
        TransactionImage.Sprite = ButtonOff;
    }
}
