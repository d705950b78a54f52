namespace Pembra;

/// <summary>One line of a group.</summary>
public class GroupSubItemRender : ItemRender
{
    public virtual void SetData(object? data, int idx)
    {
        setData(data);
        this.idx = idx;
    }
}
