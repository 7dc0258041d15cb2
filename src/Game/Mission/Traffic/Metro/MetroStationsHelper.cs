using Halyard.City.Look.Decks;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Traffic.Metro;

/// <summary>All metro stations of a location.</summary>
public sealed class MetroStationsHelper : Component
{
    public required MetroStation[] MetroStations { get; init; }

    /// <summary>Makes stations of all the gates below an object.</summary>
    public static MetroStationsHelper FindMetroStations(SceneObject root) => new()
    {
        MetroStations =
        [
            .. root.AllBelow<MetroGate>().GroupBy(gate => gate.Station)
                .Select(gates => new MetroStation(gates.Key, [.. gates.Select(gate => new MetroEntrance(gate))])),
        ],
    };
}
