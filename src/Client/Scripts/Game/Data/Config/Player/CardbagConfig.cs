using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>One enlargement of the monster bag; the id counts the purchases.</summary>
public class CardbagConfig : Discriptive
{
    [JsonPropertyName("t")] public string DescId { get; set; } = "";
    [JsonPropertyName("c")] public int Cash { get; set; } // gold
    [JsonPropertyName("im")] public int Improvement { get; set; } // places gained
}
