/*
 * Shows one entry of the team drop-down and reports clicks on it. The list hands each item a
 * TeamFilterItemModel through Setup, which may happen again with another team when the order
 * changes. A click reads the model held at that moment, so it reports the team now shown.
 */
namespace Pembra;

public class TeamFilterItemModel
{
    public bool CellCanEdit { get; init; }
    public bool CanViewRaceOver { get; init; }
    /// <summary>
    /// At 0 there is nothing to compare with, and the race icon stays hidden.
    /// </summary>
    public MonsterAttribute CompareMonsterType { get; init; }
    public int TeamIndex { get; init; }
    public string TeamName { get; init; } = "";
    public MonsterModel? Leader { get; init; }

    /// <summary>Its rank in the drop-down; 0 is the entry that shows when it is closed.</summary>
    public int OrderIndex { get; set; }
    public Action<int>? SelectAction { get; init; }
}

/// <summary>One team in the drop-down: its name, its leader's attribute, and how that fares against the boss.</summary>
public class TeamFilterSelectorItem : BaseView
{
    public Text TeamNameLabel = null!;
    public Image MonsterTypeIcon = null!, RaceIcon = null!;
    public SceneObject Caret = null!, Divider = null!;
    public Button ClickBtn = null!;

    public TeamFilterItemModel Model { get; private set; } = new();

    public override void ConfigListeners() => ClickBtn.Click += Select;

    public override void RemoveListeners() => ClickBtn.Click -= Select;

    public void Setup(TeamFilterItemModel entry)
    {
        Model = entry;
        TeamNameLabel.text = entry.TeamName;
        // The top entry carries the caret, and those below it a divider instead.
        Caret.SetActive(entry.OrderIndex == 0);
        Divider.SetActive(entry.OrderIndex != 0);
        MonsterTypeIcon.Node.SetActive(entry.Leader != null);
        MonsterTypeIcon.Sprite = entry.Leader?.Config.GetMonsterTypeSprite();

        // Stays 0, meaning no icon, unless the page is a read-only one that may show the
        // comparison, has a type to compare with and has a leader. An even match gives 0 too.
        int edge = entry is { CellCanEdit: false, CanViewRaceOver: true, CompareMonsterType: not 0, Leader: { } leader }
            ? MonsterManager.CompareMonsterType(leader.Attribute, entry.CompareMonsterType)
            : 0;
        RaceIcon.Node.SetActive(edge != 0);
        if (edge == 0) return;

        RaceIcon.Sprite = SpritesCache.GetSpriteFrame(edge > 0 ? "Team3_RaceAbove" : "Team3_RaceBelow");
        // Reached only when the icon shows, and again at each such Setup.
        NotificationCenter.RaiseStartTeamRepressGuide();
    }

    /// <summary>
    /// Passes the team's page index and not its rank, which changes with each choice.
    /// </summary>
    void Select() => Model.SelectAction?.Invoke(Model.TeamIndex);
}
