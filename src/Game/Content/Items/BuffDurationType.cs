namespace Halyard.Game.Content;

/// <summary>How the remaining time changes when a buff is applied again.</summary>
public enum BuffDurationType
{
    /// <summary>Extends the buff for players who have paid real money, and restarts it for all others.</summary>
    ByUserPayStatus = 0,
    Additive = 1,
    Substitute = 2,
}
