namespace Pembra;

/// <summary>One story scene to play: its lines, the episode it belongs to and what happens afterwards.</summary>
public class DramaModel : BaseData
{
    /// <summary>Gets true when the player skipped the scene.</summary>
    public Action<bool>? FinishAction;

    public DramaType Type { get; set; }
    public DramaKind Kind => DramaKind.Of(Type);
    public string? EpisodeId { get; set; }
    public bool NewDrama { get; set; }
    public List<DramaConfig> DramaLines { get; set; } = [];
    public bool BlackFadeOut { get; set; }
    public bool DelayDestroy { get; set; }
    /// <summary>The episode's stars; -1 while it isn't finished.</summary>
    public int CompleteStar { get; set; }

    public static DramaModel Create(
        DramaType type, string dramaId, string? epId, bool newEpisode, List<DramaConfig>? dramaLines,
        Action<bool>? finish, bool black, bool delay)
    {
        string id = IdOf(dramaId);
        return new()
        {
            Id = id,
            Type = type,
            EpisodeId = epId,
            NewDrama = newEpisode,
            DramaLines = dramaLines ?? GameConfig.GetDramaConfigsByDramaId(type, id),
            FinishAction = finish,
            BlackFadeOut = black,
            DelayDestroy = delay,
            CompleteStar = string.IsNullOrEmpty(epId) ? 0 : DramaKind.Of(type).StarsOf(epId),
        };
    }

    /// <summary>Tables may write drama 103 as "5_103".</summary>
    public static string IdOf(string dramaId) => dramaId.Split('_') is [_, var second, ..] ? second : dramaId;
}
