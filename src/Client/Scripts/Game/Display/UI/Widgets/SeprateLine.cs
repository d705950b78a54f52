namespace Pembra;

/// <summary>The data of a list row that is only a dividing line.</summary>
public class SeprateLine;
