/*
 * Lists the monster pages by number and template path for UIScene, whose stack keys start with the
 * number: the second screen created could be "11_2".
 */
using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of the monster collection, each with its template below "UI/".</summary>
public enum MonsterSceneType
{
    [EnumMember(Value = "Monster/MonsterMenuScreen")] Monster_Menu_SCREEN = 1,
    [EnumMember(Value = "Monster/Merge/MonsterMergeScreen")] Monster_Merge_SCREEN = 2,
    /// <summary>
    /// AuctionScreenType and AvartarScreenType list this template as 2, so a bare number means
    /// something only together with its enumeration.
    /// </summary>
    [EnumMember(Value = "Monster/Merge/TargetSelectScreen")] Target_Select_SCREEN = 3,
    [EnumMember(Value = "Monster/Merge/MaterialsSelectScreen")] Materials_Select_SCREEN = 4,
    [EnumMember(Value = "Monster/Merge/MergeResultScreen")] Merge_Result_SCREEN = 5,
    /// <summary>
    /// Gaps such as 6 to 9 do no harm, because UIScene looks numbers up in a dictionary; PushScreen
    /// on a number without a member gives null.
    /// </summary>
    [EnumMember(Value = "Monster/Show/ShowMyMonstersScreen")] Show_MyMonsters_SCREEN = 10,
    [EnumMember(Value = "Monster/Show/MonsterDetailsScreen")] Show_MonsterDetails_SCREEN = 11,
    [EnumMember(Value = "Monster/Sale/MonsterSaleScreen")] Monster_Sale_SCREEN = 12,
    [EnumMember(Value = "Monster/Show/MonstersCollectScreen")] Monster_Collect_SCREEN = 13,
    [EnumMember(Value = "Monster/Team/TeamEditScreen")] Team_Edit_SCREEN = 21,
    [EnumMember(Value = "Monster/Team/TeamMemberSelectScreen")] Team_Member_Select_SCREEN = 22,
    [EnumMember(Value = "Monster/Team/NewTeamEditScreen")] New_Team_Edit_SCREEN = 23,
    [EnumMember(Value = "Monster/Show/ShowEntanglementsScreen")] SHOW_ENTANGLEMENT_SCREEN = 24,
    [EnumMember(Value = "Monster/Show/ShowMonsterHistoryScreen")] SHOW_MONSTER_HISTORY_SCREEN = 25,
}
