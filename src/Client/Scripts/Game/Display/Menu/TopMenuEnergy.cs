namespace Pembra;

/// <summary>The energy counter of the menu bar, and the count that it runs before a battle.</summary>
public class TopMenuEnergy : Component
{
    const float totalTime = 0.5f, SlowestStep = 0.1f;

    public Text EnergyField = null!, EnergyCountDown = null!;
    public ProgressPercentBar EnergyBar = null!;
    public SceneObject? Mask;

    int maxHealth;
    (int Count, int Cap) shown = (-1, -1);
    bool isPlaying;
    Tween? counting;

    /// <summary>Redraws from the player, unless a count is running or has just ended.</summary>
    public void UpdateEnergy(int maxHealth)
    {
        if (isPlaying) return;
        this.maxHealth = maxHealth;
        var energy = Player.Instance.PlayerEnergyData.EnergyData;
        ShowCount(Player.Instance.CurrentEnergy, energy.Count);
        EnergyCountDown.Node.SetActive(energy.Count < maxHealth);
        if (energy.Count < maxHealth) EnergyCountDown.text = $"{energy.NextUpdateSpan.Minutes}:{energy.NextUpdateSpan.Seconds:D2}";
    }

    /// <summary>Counts down by <paramref name="cost"/>, or up, while touches are held off; then calls back.</summary>
    public void PlayAnimation(int cost, Action? callback, bool expend = true)
    {
        isPlaying = true;
        counting?.Kill();
        CancelCalls();
        Mask?.SetActive(true);
        EnergyCountDown.Node.SetActive(false);
        EnergyField.Node.Scale = 1.2f;

        int startCount = Player.Instance.CurrentEnergy, direction = expend ? -1 : 1;
        counting = Tween.Between(this, 0, cost, Math.Clamp(cost * SlowestStep, SlowestStep, totalTime), counted =>
        {
            int count = startCount + direction * (int)counted;
            ShowCount(count, count);
        }).Eased(Ease.Linear).Unpausable().OnComplete(() =>
        {
            EnergyField.Node.Scale = 1;
            CallAfter(0.2f, () => delayCallback(callback));
        });
    }

    void delayCallback(Action? callback)
    {
        Mask?.SetActive(false);
        CallAfter(1.5f, raiseUpdateEnergy); // by then the server has taken the energy too
        callback?.Invoke();
    }

    void raiseUpdateEnergy()
    {
        isPlaying = false;
        NotificationCenter.RaiseUpdatePlayer(PlayerUpdateType.UPDATE_ENERGY);
    }

    void ShowCount(int count, int filled)
    {
        if (shown != (count, maxHealth)) EnergyField.text = $"{count}/{maxHealth}";
        shown = (count, maxHealth);
        EnergyBar.ProgressBarValue = maxHealth > 0 ? (float)filled / maxHealth : 1;
    }
}
