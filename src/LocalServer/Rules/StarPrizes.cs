using Pembra.Rpc;

namespace Pembra.Server;

public sealed partial class Account
{
    /// <summary>How many of each chapter's prizes have been sent, by its id.</summary>
    public Dictionary<string, int> StarPrizes { get; set; } = [];
}

/// <summary>
/// The prizes for a chapter's stars, by mail. They lie evenly along the way: of four, the first comes for a quarter of the stars.
/// A prize that was added or missed comes with the next stars, or the next start of the game.
/// </summary>
public sealed class StarPrizes(GameTables tables, Towers towers, Mail mail)
{
    public void Send(Account player)
    {
        foreach (var chapter in tables.MainChapterMap.allValue)
        {
            var sections = tables.GetSectionConfigsByChapterId(chapter.DescId).Where(section => section.DescId != StoryStretch.TutorialSectionId);
            var stars = Stars(sections.SelectMany(section => tables.GetEpisodeConfigsBySectionId(section.DescId)),
                episode => StoryProgress.Stars(player, episode));
            Send(player, chapter, stars, player.StarPrizes, ChangeReason.DramaChapterStarReward);
        }
        foreach (var climb in player.Climbs)
            foreach (var chapter in tables.TowerChapterMap.allValue)
            {
                var stars = Stars(tables.GetTowerEpisodeConfigsByChapterId(chapter.DescId), episode => towers.Stars(climb, episode));
                Send(player, chapter, stars, climb.StarPrizes, ChangeReason.TowerDramaChapterStarReward);
            }
    }

    static List<int> Stars(IEnumerable<MainEpisodeConfig> episodes, Func<MainEpisodeConfig, int> starsOf) =>
        [.. episodes.Where(episode => episode.Type == "battle").Select(episode => Math.Max(0, starsOf(episode)))];

    void Send(Account player, MainChapterConfig chapter, List<int> stars, Dictionary<string, int> sent, ChangeReason reason)
    {
        var prizes = chapter.StarPrizes;
        int earned = prizes.Length * stars.Sum() / Math.Max(1, stars.Count * Battles.AllStars);
        for (int next = sent.GetValueOrDefault(chapter.DescId); next < earned; next++)
        {
            mail.Send(player, prizes[next], reason, $"{chapter.DescId};{100 * (next + 1) / prizes.Length}");
            sent[chapter.DescId] = next + 1;
        }
    }
}
