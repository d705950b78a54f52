namespace Pembra;

/// <summary>One page of the team pager: a team as it is shown and edited. The PvP teams follow the five others.</summary>
public class TeamItemRenderModel
{
    public bool CellCanEdit { get; init; }
    public bool CanViewRaceOver { get; init; } = true;
    public MonsterAttribute CompareMonsterType { get; init; }
    public List<MonsterModel> CurrentTeam { get; init; } = [];
    public List<MonsterModel> CurrentSubTeam { get; init; } = [];
    public BattleKind ViewType { get; init; } = TeamsViewType.PVE;
    public bool NeedUpdate { get; set; }
    public int SumStr { get; set; }
    public int SumCost { get; private set; }
    public int TeamIndex { get; init; }
    public string TeamName { get; set; } = "";
    public Action<int>? TeamInfoChanged { get; init; }

    public bool IsPvP => TeamIndex >= TeamData.pveTeamCount;
    public bool IsPvPAttack => TeamIndex == TeamData.pveTeamCount;
    public bool IsPvPDefense => TeamIndex > TeamData.pveTeamCount;

    /// <summary>Its number among the PvE or among the PvP teams.</summary>
    public int TeamNo => IsPvP ? TeamIndex - TeamData.pveTeamCount : TeamIndex;
    public MonsterModel? Leader => CurrentTeam.FirstOrDefault();
    public IEnumerable<MonsterModel> Members => CurrentTeam.Concat(CurrentSubTeam);

    public List<MonsterModel> Line(bool isSub) => isSub ? CurrentSubTeam : CurrentTeam;

    public void CaculateStrAndCost()
    {
        CaculatePvPStrAndCost();
        if (!ViewType.CostsByTeam || IsPvP) return;

        int sum = CurrentTeam.Sum(monster => monster.GetEnergyCost());
        SumCost = CardRules.TeamEnergyCost(sum, GameConst.EventTeamMinEnergy, GameConst.EventTeamMaxEnergy, false);
    }

    public void CaculatePvPStrAndCost()
    {
        SumStr = Leader == null ? 0 : Player.Instance.Team.GetTeamSTR(CurrentTeam, CurrentSubTeam);
        SumCost = 0;
    }

    /// <summary>
    /// Puts a monster into a place, or with none empties it. One who is in the team already swaps with the occupant.
    /// The lines close up afterwards, so a place beyond the last member means the first free one.
    /// </summary>
    public void Place(MonsterModel? monster, int place, bool isSub)
    {
        List<MonsterModel?> edited = [.. Line(isSub)], other = [.. Line(!isSub)];
        while (edited.Count <= place) edited.Add(null);

        foreach (var line in (ReadOnlySpan<List<MonsterModel?>>)[edited, other])
        {
            int from = monster == null ? -1 : line.FindIndex(member => member?.Id == monster.Id);
            if (from >= 0) line[from] = edited[place];
        }
        edited[place] = monster;

        Refill(Line(isSub), edited);
        Refill(Line(!isSub), other);
        NeedUpdate = true;
    }

    /// <summary>A newcomer whom the server doesn't know as a member yet can be sold from the details view.</summary>
    public void DropMissingMonsters()
    {
        CurrentTeam.RemoveAll(monster => !MonsterCache.ContainsKey(monster.Id));
        CurrentSubTeam.RemoveAll(monster => !MonsterCache.ContainsKey(monster.Id));
    }

    static void Refill(List<MonsterModel> line, List<MonsterModel?> places)
    {
        line.Clear();
        line.AddRange(places.OfType<MonsterModel>());
    }
}
