/*
 * Parses an unlock condition and asks MonsterCache whether the player has met it. For units that
 * are not the player's, SetNoPlayerAbilityOpen stores the answer directly.
 */
namespace Pembra;

public enum AbilityOpenType { Level = 1, SubStory }

/// <summary>How the player opens an ability: by the kind's best level ("lv_60") or by a side story ("ss_12").</summary>
public class AbilityOpenData
{
    public AbilityOpenType openType = AbilityOpenType.Level;
    /// <summary>
    /// Level 90 is the condition when none is written or the text is not two parts joined by one
    /// '_'.
    /// </summary>
    public string openData = "90";

    public bool IsAbilityActive { get; private set; }

    public static AbilityOpenData Create(string? data)
    {
        if (data?.Split('_') is not [var word, var value]) return CreateDefaultOpenData();

        // Any word other than "lv" means a side story.
        bool byLevel = word.Equals("lv", StringComparison.OrdinalIgnoreCase);
        return new() { openType = byLevel ? AbilityOpenType.Level : AbilityOpenType.SubStory, openData = value };
    }

    public static AbilityOpenData CreateDefaultOpenData() => new();

    public bool CheckPlayerAbilityOpen(string desID, string abilityID)
    {
        if (!MonsterCache.Exists) return false;

        // The level must be a whole number or int.Parse throws. A side story is looked up by
        // ability id; openData just names it in the description.
        return IsAbilityActive = openType == AbilityOpenType.Level
            ? MonsterCache.Instance.IsAbilityLevelOpen(desID, int.Parse(openData))
            : MonsterCache.Instance.IsAbilityStoryOpen(abilityID);
    }

    public void SetNoPlayerAbilityOpen(bool isOpened) => IsAbilityActive = isOpened;

    public string GetAbilityOpenDescData() => openType == AbilityOpenType.Level
        ? VLoc.T2("dialog", "ability_unlock_request_new_label", "level", openData)
        : VLoc.T2("dialog", "ability_unlock_by_sub_new_label", "sub_name", LocManager.SubSectionTitle(openData));
}
