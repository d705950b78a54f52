namespace Pembra;

public static class SetExtensions
{
    /// <summary>Adds the member or removes it.</summary>
    public static void Include<T>(this HashSet<T> set, T member, bool included)
    {
        if (included) set.Add(member);
        else set.Remove(member);
    }
}
