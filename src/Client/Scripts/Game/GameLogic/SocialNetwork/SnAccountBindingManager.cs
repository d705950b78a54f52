namespace Pembra;

/// <summary>Stand-in until social accounts are built.</summary>
public class SnAccountBindingManager : SceneSingleton<SnAccountBindingManager>;
