/*
 * Collects the numbered sprites once on creation, then lets an OnUpdateComponent call spriteUpdate
 * at the given rate. Started shows the first sprite without waiting for that timer.
 */
namespace Pembra;

/// <summary>Plays the sprites "prefix_1", "prefix_2", … of an atlas in a loop.</summary>
public class SpriteAnimation : Component
{
    public Image AnimationImg = null!;
    public OnUpdateComponent? animationUpdate;
    public int animationFrame = 20;     // a second
    public string spriteKeyPrefix = "";
    public string loadingAtlas = "";

    readonly List<Sprite> animationSprites = [];
    int indexAnimationSprite;
    bool destroyAtlas;

    protected override void Created()
    {
        (animationUpdate ??= Node.GetOrAdd<OnUpdateComponent>()).Play(animationFrame, spriteUpdate);
        loadingSprites();
    }

    protected override void Started() => spriteUpdate();

    protected override void Destroyed()
    {
        if (destroyAtlas) SpritesCache.RemoveSpriteFramesFromAtlas(loadingAtlas);
    }

    /// <summary>
    /// Numbering must be unbroken from 1: with _1, _2 and _4 present, only two are played.
    /// </summary>
    void loadingSprites()
    {
        // Remembers whether this component loaded the atlas itself, so that Destroyed leaves alone
        // one that was loaded before.
        destroyAtlas = loadingAtlas != "" && !SpritesCache.IsAtlasLoaded(loadingAtlas);
        if (destroyAtlas) SpritesCache.AddSpriteFramesFromAtlas(loadingAtlas);
        while (SpritesCache.GetSpriteFrame($"{spriteKeyPrefix}_{animationSprites.Count + 1}") is { } frame) animationSprites.Add(frame);
    }

    void spriteUpdate()
    {
        if (animationSprites.Count == 0) return;
        // Wraps the index before use: with three sprites, 3 becomes 0. The check above keeps the
        // divisor from being zero.
        indexAnimationSprite %= animationSprites.Count;
        AnimationImg.Sprite = animationSprites[indexAnimationSprite++];
    }
}
