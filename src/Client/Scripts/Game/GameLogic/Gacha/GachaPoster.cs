/*
 * Runs one pass of the poster: it picks a monster, fills the card and figure, slides the parts in
 * and later out, then calls back. ShowNext does not repeat by itself, so the caller starts the
 * next pass from the callback. Open promos take turns through displayedPosterIdx; when none fits,
 * the default ids take turns through a counter of their own.
 */
namespace Pembra;

/// <summary>The featured monsters of the rare summon, which slide in and out one after the other.</summary>
public class GachaPoster : Component
{
    /// <summary>
    /// In seconds. The parts leave at 5.6, take 0.3 to go, and the callback follows after the
    /// pause, at 6.1.
    /// </summary>
    const float Leaves = 5.6f, Pause = 0.2f;

    static readonly string[] DefaultPosters = ["41", "40", "47"];

    public GachaCardItemRender Card = null!;
    public MonsterFigure Figure = null!;

    int displayedPosterIdx, defaultGachaPosterIdx;
    Tween? pass;

    /// <param name="Side">-1 comes from the left, 1 from the right.</param>
    readonly record struct Slide(SceneObject Node, int Side, float Comes, float Seconds)
    {
        /// <summary>
        /// Read once, when the slide is built. Slides must therefore be built before the parts are
        /// first moved, or a shifted place would become the resting place.
        /// </summary>
        public float Rest { get; } = Node.AnchoredX;
        /// <summary>
        /// One fixed width to the side: a part resting at 100 with Side -1 and a width of 640 waits
        /// at -540.
        /// </summary>
        public float Away => Rest + Side * Globals.FixedWidth;
    }

    List<GachaPromoConfig> rareGachaPosters =>
        field ??= GameConfig.GachaPromoMap.Where(promo => promo.GachaId == GameConst.RareGachaDescId);

    Slide[] Slides => field ??=
    [
        new(Figure.Node.Parent!, -1, 0, 0.5f), new(Card.HDCardHolder, -1, 0.2f, 0.3f),
        new(Card.NameBG.Node, 1, 1.2f, 0.2f), new(Card.AtkHpBG.Node, 1, 1.3f, 0.2f), new(Card.SkillBG.Node, 1, 1.4f, 0.2f),
    ];

    /// <summary>It plays on while the screen is covered. A pass without any monster to show takes just as long.</summary>
    public void ShowNext(Action then)
    {
        // Stops a pass still running, so that its callback does not fire as well and two sequences
        // don't move the same parts.
        pass?.Kill();
        var sequence = this.Sequence();
        // Done before the monster is looked up, so a pass without one leaves the parts out of
        // view.
        foreach (var slide in Slides) slide.Node.AnchoredX = slide.Away;
        if (GameConfig.MonsterMap.findById(selectPromo() ?? NextDefault()) is { } kind)
        {
            Card.setData(MonsterModel.CreateMaxLevelMonsterModel(kind.DescId, "rareGacha", fullExceed: false, MonsterOwnerType.Monster));
            Figure.Show(kind);
            foreach (var slide in Slides)
            {
                sequence.Insert(slide.Comes, slide.Node.TweenAnchoredX(slide.Rest, slide.Seconds).Eased(Ease.OutCubic));
                sequence.Insert(Leaves, slide.Node.TweenAnchoredX(slide.Away, 0.3f).Eased(Ease.InQuad));
            }
        }
        pass = sequence.InsertCall(Leaves + 0.3f + Pause, then);
    }

    string? selectPromo()
    {
        var now = GameTimeZoneInfo.Current.now();
        for (int i = 0; i < rareGachaPosters.Count; i++)
        {
            // Starts at the stored position and wraps around: with 3 promos and a stored 2 the
            // order is 2, 0, 1. The stored value may equal the count, which the remainder turns
            // into 0.
            int position = (i + displayedPosterIdx) % rareGachaPosters.Count;
            var promo = rareGachaPosters[position];
            if (!promo.IsOpen(now) || !GameConfig.MonsterMap.HasID(promo.MonsterId)) continue;
            // Points past the promo just chosen, so the next pass begins with its successor.
            displayedPosterIdx = position + 1;
            return promo.MonsterId;
        }
        return null;
    }

    string NextDefault() => DefaultPosters[defaultGachaPosterIdx++ % DefaultPosters.Length];
}
