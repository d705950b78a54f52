namespace Pembra;

/// <summary>Lays other effects on its unit while a condition holds, and takes them off when it no longer does.</summary>
public class CheckerApplyBuffAction : BuffAction
{
    readonly List<BuffAction> applyList = [];
    bool hasApplyFlag;

    public List<EffectTypeItemData>? ApplyData { get; set; }

    public void ApplyBuff()
    {
        if (ApplyData == null || hasApplyFlag) return;

        hasApplyFlag = true;
        foreach (var item in ApplyData)
        {
            if (ActionBuffHelper.ApplyBuff(Owner, item, Owner) is { } buff) applyList.Add(buff);
        }
    }

    public void RemoveBuff()
    {
        hasApplyFlag = false;
        applyList.ForEach(static buff => buff.Remove());
        applyList.Clear();
    }
}
