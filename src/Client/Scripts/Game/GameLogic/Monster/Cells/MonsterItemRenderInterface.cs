namespace Pembra;

/// <summary>What a list of monsters is shown for.</summary>
public enum MonsterViewRenderType
{
    NONE, BATTLE_SELECT_TYPE, MERGE_SELECT_TYPE, MERGE_SELECT_MATERIALS, MERGE_TIP_TYPE,
    SHOW_MYMONSTERS_TYPE, SALE_SELECT_TYPE, COLLECT_TYPE,
}

/// <summary>The marks a cell can wear. The assistant is the player's captain, whom friends borrow.</summary>
public enum MonsterItemRenderAction { ShowNewIcon, ShowTeamAssistant, ShowTeamMember, ShowTeamSubMember, ShowSlotMember }

public enum MonsterSDItemRenderType { None, TeamLeaderType, TeamMemberType, SealstoneRewardType }

/// <summary>How the picker shows one monster.</summary>
public class MonsterItemRenderInterfaceModel
{
    public bool Disabled;
    public bool ShowLockImg = true;
}

/// <summary>A cell that the monster picker can drive. Each <c>data</c> is a flag, and true when left out.</summary>
public interface MonsterItemRenderInterface
{
    MonsterModel? Model { get; }

    void SetDisableState(bool disabled, object? data = null);

    void CheckMonster(bool enabled, object? data = null);

    void SetState(MonsterViewRenderType type);

    void DoAction(MonsterItemRenderAction action, object? data = null);
}
