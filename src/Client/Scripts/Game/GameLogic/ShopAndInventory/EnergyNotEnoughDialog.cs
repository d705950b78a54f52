namespace Pembra;

/// <summary>Stand-in until energy can be refilled: a notice that is always cancelled.</summary>
public static class EnergyNotEnoughDialog
{
    public static BaseDialog Show(int needed)
    {
        var notice = Notices.Insistent("title_notice", "RPCError_11000", "btn_ok");
        notice.IsCancel = true;
        return notice;
    }
}
