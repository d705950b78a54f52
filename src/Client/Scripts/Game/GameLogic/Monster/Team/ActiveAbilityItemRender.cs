/*
 * Fills one row from a pair of a monster and an ability, which it also keeps in Model.
 */
namespace Pembra;

/// <summary>An ability at work, and whom the team owes it to.</summary>
public class ActiveAbilityItemRender : ItemRender
{
    public MonsterIconItemRender2 Portrait = null!;
    public Text MonsterNameTxt = null!, AbilityNameTxt = null!, AbilityDescTxt = null!;

    public PairStruct<MonsterModel, AbilityModel> Model { get; private set; }

    public override void setData(object? d)
    {
        base.setData(d);
        var (monster, ability) = Model = (PairStruct<MonsterModel, AbilityModel>)d!;
        Portrait.setData(monster);
        // An equip ability is credited to its EquipAbilityCastName, or to nobody if that is null;
        // the portrait still shows the pair's monster.
        MonsterNameTxt.text = ability.IsEquipAbility ? ability.EquipAbilityCastName ?? "" : monster.Config.NameStr;
        AbilityNameTxt.text = ability.Config.NameStr ?? "";
        AbilityDescTxt.text = ability.GetAbilityDesc();
    }
}
