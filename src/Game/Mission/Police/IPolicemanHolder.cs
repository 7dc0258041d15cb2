using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Police;

public enum PolicemanType { Car = 0, Npc = 1, NpcInVehicle = 2, Helicopter = 3, Tank = 4, Aircraft = 5, Transformer = 20 }

/// <summary>Says against which limit of a <see cref="CopSpawnSetInfo"/> the police of a holder count.</summary>
public enum PoliceBranch
{
    /// <summary>The crowd and the traffic, who give no chase and count against none.</summary>
    Patrols,
    SmartPeople,
    SmartCars,
    Helicopters,
    Transformers,
}

/// <summary>One of the police, or one of their vehicles. A manned vehicle is told once for itself and once for each constable in it.</summary>
public readonly record struct Policeman(int ID, Vector3 Position, PolicemanType Type)
{
    public Quaternion Rotation { get; init; } = Quaternion.Identity;
}

/// <summary>An owner of people or vehicles among which there are police.</summary>
public interface IPolicemanHolder : IBean
{
    PoliceBranch Branch => PoliceBranch.Patrols;

    /// <summary>Empties the list and fills it.</summary>
    void GetAlivePolicemenPositions(List<Policeman> positions);

    /// <summary>Makes one give chase; false where he does already.</summary>
    bool MakePolicemanActive(int id);

    bool IsIDPoliceman(int id);

    /// <summary>Whether its police report the hero when they see him.</summary>
    bool IsPlayerDetector();
}
