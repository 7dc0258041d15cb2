namespace Halyard.Game.Mission.Common;

/// <summary>How long a press of any key for hand or foot counts that comes before these are free.</summary>
public static class EarlyPress
{
    public const double Seconds = 0.5;
}
