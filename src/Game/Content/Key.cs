namespace Halyard.Game.Content;

/// <summary>
/// Names a record of one kind, so that nobody takes a weapon's key for that of a car. The content check finds keys that lead nowhere.
/// </summary>
public readonly record struct Key<T>(string Name) where T : class, IInfo
{
    /// <summary>Empty keys and all that contain "None" stand for nothing.</summary>
    public bool IsNone => string.IsNullOrEmpty(Name) || Name.Contains("None");

    public override string ToString() => Name ?? "";
}
