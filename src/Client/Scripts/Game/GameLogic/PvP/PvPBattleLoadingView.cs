/*
 * Fills both teams and names, then moves them in with a single sequence that calls back when its
 * last tween is done.
 */
namespace Pembra;

/// <summary>The face-off before a duel: both teams rush in from their sides.</summary>
public class PvPBattleLoadingView : BaseView
{
    const float MoveSeconds = 0.6f, SettleSeconds = 0.2f, Stagger = 0.05f, RunUp = 800, Swell = 1.1f;

    public SceneObject[] PlayerTeamHolders = [], EnemyTeamHolders = [];
    public Text PlayerNameTxt = null!, EnemyNameTxt = null!;

    public static PvPBattleLoadingView Create(SceneObject parent) =>
        SceneObjectHelper.CreateStretchUI<PvPBattleLoadingView>("UI/PvP/PvPBattleLoadingView", parent)!;

    public void Setup(List<MonsterModel> enemyTeam, PVPEnemyInfo enemy, Action callback)
    {
        var player = Player.Instance;
        DuelTeam.Fill(PlayerTeamHolders, player.Team.GetTeam(0, TeamType.pvp, isClone: true));
        DuelTeam.Fill(EnemyTeamHolders, enemyTeam);
        PlayerNameTxt.text = $"{player.Name}(lv {player.Level})";
        EnemyNameTxt.text = $"{enemy.Name}(lv {enemy.Level})";

        var show = this.Sequence();
        foreach (var (place, holder) in PlayerTeamHolders.Index())
            BringCard(holder, -RunUp, (PlayerTeamHolders.Length - 1 - place) * Stagger);
        foreach (var (place, holder) in EnemyTeamHolders.Index()) BringCard(holder, RunUp, place * Stagger);
        Bring(PlayerNameTxt.Node, -RunUp, 0);
        Bring(EnemyNameTxt.Node, RunUp, 0);
        show.OnComplete(callback);

        void Bring(SceneObject part, float from, float start)
        {
            // The layout's own position is the goal, so it has to be read before the part is
            // shifted away.
            float target = part.AnchoredX;
            part.AnchoredX += from;
            show.Insert(start, part.TweenAnchoredX(target, MoveSeconds));
        }

        void BringCard(SceneObject holder, float from, float start)
        {
            Bring(holder, from, start);
            holder.Scale = Swell;
            // The card shrinks back only after it has arrived: one that sets off at 0.2 arrives at
            // 0.8 and is at normal size at 1.0 seconds.
            show.Insert(start + MoveSeconds, holder.TweenScale(1, SettleSeconds));
        }
    }
}
