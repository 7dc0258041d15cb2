namespace Halyard.Game.Common.Dialing;

/// <summary>Part of the capabilities of managers that count toward the limits for people.</summary>
public interface INPCHolder
{
    int GetNpcCount();

    int GetGuardNpcCount();
}

internal sealed partial class DialerNullWrapper : INPCHolder
{
    public int GetNpcCount() => 0;

    public int GetGuardNpcCount() => 0;
}
