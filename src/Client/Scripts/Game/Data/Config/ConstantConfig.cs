using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A tuning value, still as text.</summary>
public class ConstantConfig : Discriptive
{
    [JsonPropertyName("n")] public string DescId { get; set; } = "";
    [JsonPropertyName("v")] public string Value { get; set; } = "";

    public int GetIntValue() => ConfigNumber.Parse(Value);
    public float GetFloatValue() => ConfigNumber.Parse<float>(Value);
    public double GetDoubleValue() => ConfigNumber.Parse<double>(Value);
}
