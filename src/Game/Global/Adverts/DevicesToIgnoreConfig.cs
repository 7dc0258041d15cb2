namespace Halyard.Game.Global.Adverts;

/// <summary>Devices that never get the network's adverts, only in-house ones.</summary>
public sealed record DevicesToIgnoreConfig(IReadOnlyList<string> DevicesToIgnore)
{
    public bool Contains(string model) => DevicesToIgnore.Contains(model, StringComparer.OrdinalIgnoreCase);
}
