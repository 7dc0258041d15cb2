namespace Halyard.Game.Content;

/// <summary>What happens to the time of a buff that is given again.</summary>
public enum BuffDurationType
{
    /// <summary>Added for players who have paid real money; for all others it begins anew.</summary>
    ByUserPayStatus = 0,
    Additive = 1,
    Substitute = 2,
}
