namespace Pembra;

/// <summary>A drop-down that shows all monsters, or those of one rarity.</summary>
public class MonstersRarityFilterSelectorView() : MonstersDropDownSelector(expandedHeight: 404)
{
    public override List<MonsterModel> DoFilter(List<MonsterModel> list) =>
        filterIndex == 0 ? list : list.FindAll(monster => monster.Rarity == filterIndex);
}
