namespace Pembra;

/// <summary>Stand-in until the tutorial is built: the base of views and dialogs, on which a guide will mark what to touch.</summary>
public class BaseGuide : Component;
