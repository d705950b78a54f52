namespace Pembra;

/// <summary>Lets the rows of monsters, skills and abilities look up their texts.</summary>
public class MonsterLocStringInitAction() : InitAction(typeof(LocInitAction))
{
    public override IEnumerator StartupInitAction()
    {
        foreach (var monster in GameConfig.MonsterMap.allValue)
        {
            monster.ParseLocStr();
            monster.ParseSFXSetting();
        }
        foreach (var skill in GameConfig.MonsterSkillMap.allValue) skill.ParseLocData();
        foreach (var ability in GameConfig.MonsterAbilityMap.allValue) ability.ParseLocData();
        yield break;
    }
}
