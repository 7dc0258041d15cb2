namespace Halyard.Game.Content;

/// <summary>
/// A typed reference to a record, so that a weapon's key can't be passed as that of a car. The content check finds keys without a record.
/// </summary>
public readonly record struct Key<T>(string Name) where T : class, IInfo
{
    /// <summary>True for empty keys and all that contain "None", which stand for nothing.</summary>
    public bool IsNone => string.IsNullOrEmpty(Name) || Name.Contains("None");

    public override string ToString() => Name ?? "";
}
