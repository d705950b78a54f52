/*
 * Stages a mock battle on a timer: Started makes one number per fighter and sets Strike going,
 * which plays an attack and schedules Hit on the fighter opposite. Fighters, Numbers and Number
 * must be set before it starts.
 */
namespace Pembra.Bench;

/// <summary>Lets its fighters strike in turn at whoever stands opposite. The first half of them is one team.</summary>
public class BattleDemo : Component
{
    const float Pause = 0.25f, Blow = 0.4f, Recovery = 0.8f;

    public SceneObject[] Fighters = null!;
    public SceneObject Numbers = null!;
    public Template Number = null!;

    int turn;

    protected override void Started()
    {
        foreach (var _ in Fighters) Number.Instantiate(Numbers);
        CallEvery(0, Pause, Strike);
    }

    void Strike()
    {
        // With eight fighters the order is 0, 3, 6, 1, 4, 7, 2, 5, and 6 hits 2. A count divisible
        // by three would leave some out.
        int attacker = turn++ * 3 % Fighters.Length;
        Perform(attacker, "Attack");
        CallAfter(Blow, () => Hit((attacker + Fighters.Length / 2) % Fighters.Length));
    }

    void Hit(int target)
    {
        // The index fits only if Numbers was empty before Started filled it.
        SceneObject sparks = Fighters[target].Child("Hit")!, number = Numbers.Children[target];
        number.AnchoredPosition = Camera.Main.WorldToCanvas(sparks.Position + Vector3.UnitY * 0.6f);
        number.GetInChildren<Text>()!.text = $"{Dice.Looks.Next(80, 1500):N0}";
        Replay(sparks);
        Replay(number);
        Perform(target, "Pushback");
    }

    void Perform(int fighter, string clip)
    {
        var animation = Fighters[fighter].GetInChildren<Animation>()!;
        // Only an idle fighter takes a new clip, so no delayed return to Idle cuts a later clip
        // short.
        if (animation.Current.Name != "Idle") return;
        animation.CrossFade(clip, 0.1f);
        CallAfter(clip == "Attack" ? Recovery : Blow, () => animation.CrossFade("Idle"));
    }

    static void Replay(SceneObject effect)
    {
        effect.SetActive(false);
        effect.SetActive(true);
    }
}
