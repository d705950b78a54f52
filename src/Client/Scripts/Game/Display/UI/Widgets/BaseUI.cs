namespace Pembra;

/// <summary>A view without a life cycle of its own.</summary>
public class BaseUI : Component;
