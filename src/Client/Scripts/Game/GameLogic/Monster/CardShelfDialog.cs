namespace Pembra;

/// <summary>Base of the dialogs that show a shelf of cards.</summary>
public abstract class CardShelfDialog : QuestionDialog
{
    public BaseList MonsterList = null!;

    /// <summary>As long as all cards fit, they stand still in the middle.</summary>
    protected void ShowCards(List<MonsterModel> monsters)
    {
        float width = monsters.Count * MonsterList.CellItemSize.X;
        if (width <= MonsterList.Node.Width)
        {
            MonsterList.Node.Width = width;
            MonsterList.MoveType = MovementType.Clamped;
        }
        MonsterList.SetListData(monsters);
    }
}
