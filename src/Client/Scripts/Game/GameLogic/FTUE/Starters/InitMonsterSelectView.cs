namespace Pembra;

/// <summary>The starters' cards under their models. The card of the one in front is in sight; the others wait to the left and right.</summary>
public class InitMonsterSelectView : BaseView
{
    const float SlideTime = 0.5f;

    readonly List<InitMonsterItemRender> itemList = [];

    public override void Init() => MusicManager.PlayMusic(MusicManager.BGM_Home);

    public override void ConfigListeners() => NotificationCenter.SelectFirstMonster += Turn;

    public override void RemoveListeners() => NotificationCenter.SelectFirstMonster -= Turn;

    public static float SlotPosX(int slot) => slot switch { 1 => -Globals.FixedWidth, 2 => Globals.FixedWidth, _ => 0 };

    /// <param name="kinds">Joined by ";".</param>
    public void SetMonster(string kinds, Action chosen)
    {
        foreach (var (slot, kind) in kinds.Split(';').Index())
        {
            itemList.Add(SceneObjectHelper.CreateUI<InitMonsterItemRender>("UI/FTUE/InitMonsterItemRender", Node)!);
            itemList[slot].SetMonster(MonsterModel.CreateLv1MonsterModel(kind, $"initSelMonster{kind}", MonsterOwnerType.Npc), slot, chosen);
        }
    }

    void Turn(int touched)
    {
        if (touched == 0) return;

        foreach (var card in itemList)
        {
            int next = MonsterSelectManager.SlotAfterTurn(card.slot, touched);
            if (card.slot == 0 || next == 0) card.Node.TweenLocalX(SlotPosX(next), SlideTime);
            else card.Node.LocalX = SlotPosX(next);
            card.slot = next;
        }
    }
}
