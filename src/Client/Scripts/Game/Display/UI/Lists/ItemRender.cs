namespace Pembra;

/// <summary>Base of every list cell and page. Cells are reused, so <c>setData</c> redraws all of one.</summary>
public class ItemRender : TableViewCell
{
    public float HightlightScaleFactor = 0.97f;
    Vector3 savedLocalScale;
    bool highlighted;

    public virtual void CellHighlight()
    {
        if (highlighted) return;
        highlighted = true;
        savedLocalScale = Node.LocalScale;
        Node.LocalScale *= new Vector3(HightlightScaleFactor, HightlightScaleFactor, 1);
    }

    public virtual void CellDehighlight()
    {
        if (!highlighted) return;
        highlighted = false;
        Node.LocalScale = savedLocalScale;
    }

    public virtual void CellSelected() { }

    public virtual void CellWillRecycle() { }

    public void SetHightlightScaleFactor(float factor) => HightlightScaleFactor = factor;
}
