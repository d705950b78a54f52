namespace Pembra;

/// <summary>The captain that stands for a player. Its template is "UI/Parts/Avatar".</summary>
public class PlayerAvatar : ClickCell
{
    /// <summary>None when the player has no captain, or one that this game doesn't know; the frame then stays empty.</summary>
    public MonsterModel? Monster { get; private set; }

    public void Show(Rpc.MonsterBattleData? avatar)
    {
        Monster = GameConfig.HasMonsterID(avatar?.BasicData?.DescId ?? "") ? MonsterModel.CreateRPCMonster(avatar) : null;
        CreateItemRender();
        setData(Monster);
    }

    public void ShowMonsterDetails()
    {
        if (Monster != null) MonsterDetailsView.ShowDetails(Monster, isCollect: true, isInitSelect: false);
    }

    /// <summary>For a press and a long press alike.</summary>
    public void OnTouch(Action action)
    {
        onPress += _ => action();
        onLongPress += _ => action();
    }
}
