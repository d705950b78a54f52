using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Bench;

/// <summary>
/// A new account's way through the story, by the server's own rules: every drama is read, every battle won once with one or two stars,
/// and all winnings are spent as the <see cref="Coach"/> says. Side stories are met as they open, but their rewards are left aside.
/// </summary>
/// <param name="summons">Whether the player claims achievements, and spends all gems and tickets on rare summons.</param>
public sealed class Career(Play play, bool summons)
{
    const int Ten = 10;

    Account Player => play.Account;

    public List<Attempt> Walk()
    {
        play.Console.NewPlayer();
        List<Attempt> attempts = [];
        var closed = GameConfig.SubEpisodeMap.allValue.Where(episode => episode.Type == "battle").ToList();
        int start = Player.LastEpisode;
        foreach (var episode in GameConfig.MainEpisodeMap.allValue.Where(episode => ConfigNumber.Parse(episode.DescId) > start))
        {
            play.Console.Energy(episode.Energy);
            if (episode.Type == "drama")
            {
                Call("story.endEpisode", new() { ["eId"] = episode.DescId, ["star"] = StoryDramaLogic.DramaReadAllStars });
                continue;
            }
            if (summons) Summon();
            Merge();
            var opened = closed.FindAll(IsOpen);
            closed.RemoveAll(opened.Contains);
            attempts.AddRange([.. opened.Select(side => Prepare(side, isSideStory: true)), Prepare(episode, isSideStory: false)]);
            Win(episode);
        }
        return attempts;
    }

    bool IsOpen(MainEpisodeConfig side)
    {
        var (section, album) = (GameConfig.SubSectionMap.findById(side.SecDescId)!, Player.Album);
        return album.GetValueOrDefault(section.MonsterDescId) is { } best
            && section.Conditions.Eval(section.MonsterDescId, album.ContainsKey, best.Level);
    }

    void Summon()
    {
        var achievements = Call(Methods.Achieve.LoadAchievement_MethodName, []).DataAsObject<Dictionary<string, AchievementState>>();
        foreach (var (id, _) in achievements.Where(achievement => achievement.Value.ClaimableCount > 0))
            Call(Methods.Achieve.Claim_MethodName, new() { ["id"] = id, ["claimAll"] = true });

        var ticket = GameConfig.Tables.ItemsMap.allValue.First(item => item.Type == ItemType.GachaTicket);
        while (Player.Items.GetValueOrDefault(ticket.DescId) > 0) Call(Methods.Gacha.CouponGachaV3_MethodName, new() { ["multi"] = 1 });

        var rare = GameConfig.Tables.GachaMap.findById(GameConfig.Tables.Const.RareGachaDescId)!;
        while (Player.Wallet.GetValueOrDefault(Currency.Gold) >= rare.PriceMultiCurrency!.Count)
            Call(Methods.Gacha.GachaV2_MethodName, new() { ["gachaId"] = rare.DescId, ["multi"] = Ten, ["free"] = false });
    }

    void Merge()
    {
        foreach (var meal in new Coach(Player).Meals())
        {
            var magas = meal.Magas.CountBy(kind => kind).ToDictionary();
            Call("card.merge", new() { ["id"] = meal.Target, ["monsters"] = meal.Cards, ["magas"] = magas });
        }
    }

    Attempt Prepare(MainEpisodeConfig episode, bool isSideStory)
    {
        var team = new Coach(Player).Team(episode);
        play.Console.Edit(player => player.Parties[0] = team);
        var helper = Call("friend.getBattleHelperList", []).DataAsObject<Dictionary<string, FriendInList>>().Values
            .Select(offer => offer.Avatar!).MaxBy(avatar => Coach.Might(avatar.BasicData!.DescId!, avatar.BasicData.Level))!;
        return new(episode, isSideStory, Player, team, helper);
    }

    void Win(MainEpisodeConfig episode)
    {
        Call("story.startEpisode", new() { ["eId"] = episode.DescId, ["teamIndex"] = 0 });
        play.SkipTime(TimeSpan.FromMinutes(1));
        Call("story.loadEpisode", new() { ["p1"] = episode.DescId, ["p6"] = Dice.Range(1, 3), ["p2"] = new { }, ["p3"] = "", ["p7"] = 0 });
    }

    RawResponse Call(string method, Dictionary<string, object?> parameters)
    {
        var answer = play.Console.Call(method, parameters);
        return answer.errCode == 0 ? answer : throw new InvalidOperationException($"{method} was refused with {answer.errCode}");
    }
}
