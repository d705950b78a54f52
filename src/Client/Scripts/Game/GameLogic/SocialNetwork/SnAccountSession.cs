namespace Pembra;

/// <summary>Stand-in until social accounts are built: a login to one.</summary>
public class SnAccountSession;
