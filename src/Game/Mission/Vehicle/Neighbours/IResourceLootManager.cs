using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Vehicle.Neighbours;

/// <summary>Grants the materials of something that the hero dismantles.</summary>
public interface IResourceLootManager : IBean
{
    /// <param name="source">The name of its record.</param>
    /// <param name="effect">Shown at its place if there was anything in it.</param>
    void Loot(string source, string dropPreset, string effect, Vector3 position);
}
