using System.Numerics;

namespace Halyard.Game.Mission.Traffic.Metro;

/// <summary>A metro station. Travellers arrive at the first of its entrances.</summary>
public sealed class MetroStation(string name, MetroEntrance[] entrances)
{
    public string Name => name;

    public MetroEntrance[] Entrances => entrances;

    public Vector3 Position => entrances[0].EnterPoint.Position;

    /// <summary>The runtime id, which is also that of its mark on the map.</summary>
    public int Id { get; set; }
}
