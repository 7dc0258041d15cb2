namespace Halyard.Game.Content;

/// <summary>How the remaining time changes when a buff is applied again.</summary>
public enum BuffDurationType
{
    /// <summary>It is extended for players who have paid real money, and restarted for all others.</summary>
    ByUserPayStatus = 0,
    Additive = 1,
    Substitute = 2,
}
