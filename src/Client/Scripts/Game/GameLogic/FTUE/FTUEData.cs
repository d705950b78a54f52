namespace Pembra;

/// <summary>Stand-in until the tutorial is built: every series is done.</summary>
public class FTUEData
{
    public string GetSeriesProgress(string seriesId) => "-1";
}
