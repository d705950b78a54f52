/*
 * Gathers the message and the stakes for a duel and hands them to PVPManager. CreateChildren shows
 * the opponent from m_data and the player's team, and connects the controls. The start button
 * checks the message and then the energy before the battle is prepared; once that calls back, the
 * screen goes black and the battle loads. The choice of stakes is kept in LocalData for the next
 * visit.
 */
namespace Pembra;

/// <summary>The last look before a duel: the attack team, a few words for the opponent, and single or triple stakes.</summary>
public class PvPChallengeScreen : SceneScreen
{
    const float BlackSeconds = 0.5f, ShakePeriod = 5;

    public InputField ChallengeInput = null!;
    public Text ChallengeTxt = null!, EnergyCostTxt = null!, OpponentTxt = null!;
    public Button TipBtn = null!, StartChallengeBtn = null!;
    public Toggle MultiEnergyToggle = null!;
    public SceneObject[] PvPTeamMemberHolder = [];
    public Color ChangedColor = Color.White;

    string defaultName = "";

    PVPEnemyInfo enemyData => (PVPEnemyInfo)m_data!;

    /// <summary>The screen has this number in every scene.</summary>
    public static void Show(PVPEnemyInfo enemy) => Game.Instance.CurrentScene?.PushScreen((int)FriendSceneType.PVP_CHALLENGE_SCREEN, enemy);

    public static int GetEnergyRequired(int multiple) => multiple * GameConst.PvpEnergyCost;

    public static bool IsMultiEnergy() => LocalData.Get<int>(LocalDataType.Pvp_Multi_Energy) == 1;

    public int GetEnergyCost() => GetEnergyRequired(CardRules.Runs(MultiEnergyToggle.IsOn));

    public override void CreateChildren()
    {
        base.CreateChildren();
        IsContentScreen = true;
        if (m_data is PVPEnemyInfo enemy) OpponentTxt.text = $"{enemy.Name}(lv {enemy.Level})";
        DuelTeam.Fill(PvPTeamMemberHolder, Player.Instance.Team.GetTeam(0, TeamType.pvp, isClone: true));
        // Set before the handler below is added, so the default text does not count as a change by
        // the player.
        ChallengeInput.text = ChallengeInput.Suggestion = defaultName = LocManager.DialogString("pvp_challenge_default_input");
        ChallengeInput.Changed += text =>
        {
            if (text != defaultName) ChallengeTxt.Color = ChangedColor;
        };
        TipBtn.Click += () => IntroView.Show(LocManager.DialogString("pvp_intro_title"), LocManager.DialogString("pvp_intro_desc"));
        StartChallengeBtn.Click += startChallenge;

        MultiEnergyToggle.Node.SetActive(Runtime.PvpIn3xEnable);
        if (Runtime.PvpIn3xEnable)
        {
            // Silent, so that a saved choice of triple does not ask for confirmation again each
            // time the screen opens.
            MultiEnergyToggle.SetSilently(IsMultiEnergy());
            MultiEnergyToggle.Changed += OnTripleChanged;
            CallEvery(0, ShakePeriod, () => MultiEnergyToggle.Node.ShakePosition(1, new(5, 5, 0), swings: 10, randomness: 0));
        }
        // Has to follow the restored toggle, from which the cost is worked out.
        EnergyCostTxt.text = $"{GetEnergyCost()}";
    }

    void OnTripleChanged(bool on)
    {
        // Triple is saved, and its cost shown, only after the player agrees. Cancelling turns the
        // toggle off, which leads back here and saves single.
        if (!on) Keep(triple: false);
        else Notices.Insistent("tower_multi_atk_title", "tower_multi_atk_desc", "btn_cancel", "btn_ok")
            .SetButtonCallbacks(() => MultiEnergyToggle.IsOn = false, () => Keep(triple: true));
    }

    void Keep(bool triple)
    {
        LocalData.SaveData(LocalDataType.Pvp_Multi_Energy, triple ? 1 : 0);
        EnergyCostTxt.text = $"{GetEnergyCost()}";
    }

    void startChallenge()
    {
        string declaration = ChallengeInput.text.Trim();
        if (declaration == "") return;
        if (!PVPManager.IsFitDeclaration(declaration)) Notices.Insistent("title_notice", "pvp_challenge_over_length", "btn_ok");
        else EnergyNotEnoughDialog.Require(GetEnergyCost(), () => Prepare(declaration, MultiEnergyToggle.IsOn));
    }

    /// <summary>
    /// Triple is passed along as a value, so the battle loads with the stakes it was prepared with,
    /// even if the toggle is switched meanwhile.
    /// </summary>
    void Prepare(string declaration, bool triple) => PVPManager.Instance.StartDirectPVPBattle(enemyData, () =>
    {
        // The answer and the energy animation take time, and the player may have left the screen
        // by then; no battle is loaded in that case.
        if (!this.IsAlive()) return;
        BlackOutUI.Create().setData(BlackSeconds, 0, 1, () => PVPManager.Instance.LoadPvPBattle(declaration, triple), null);
    }, triple);
}
