namespace Pembra;

public static class JsonUtils
{
    /// <summary>Reads an object as a map whose nested objects are maps too.</summary>
    public static Dictionary<string, object?> JsonToDictionary(string? input) =>
        string.IsNullOrEmpty(input) ? [] : Json.Read<Dictionary<string, object?>>(input) ?? [];

    public static T? StringToObject<T>(string s) => Json.Read<T>(s);

    public static string ObjectToJsonString(object? o) => Json.Write(o);

    public static byte[] ObjectToJsonBytes(object? o) => Json.Bytes(o);
}
