using Pembra.Rpc;
using static Pembra.Rpc.Methods.User;

namespace Pembra;

public partial class Player
{
    readonly PatientQuestion serverTime, zone;

    public Player()
    {
        serverTime = new(AskForServerTime);
        zone = new(TellZone);
    }

    // The device sleeps, has its clock set or goes over to summer time while the game stands open.
    void FollowClocks()
    {
        serverTime.AskWhile(timeZoneInfo.IsInDoubt);
        zone.AskWhile(UtcOffset != DateTimeUtils.getLocalAndUtcOffsetInMinutes());
    }

    void AskForServerTime(Action ended)
    {
        long askedAt = DateTimeUtils.CurrentTimeMilliseconds();
        JRPC.Request<UserRefresh>(Refresh_MethodName, null, refresh =>
        {
            ended();
            timeZoneInfo.SetByServer(refresh.ServerTime, askedAt);
        }, failed: ended, isQuiet: true);
    }

    // Both ends turn the player's day at the same moment.
    void TellZone(Action ended)
    {
        int offset = DateTimeUtils.getLocalAndUtcOffsetInMinutes();
        JRPC.Request<RawResponse>(UpdateUtcOffset_MethodName, new() { [UpdateUtcOffset_Param_utcOffset] = offset }, _ =>
        {
            ended();
            UtcOffset = offset;
            timeZoneInfo.ZoneOffset = TimeSpan.FromMinutes(offset);
        }, failed: ended, isQuiet: true);
    }
}
