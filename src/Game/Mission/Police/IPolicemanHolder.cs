using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Police;

public enum PolicemanType { Car = 0, Npc = 1, NpcInVehicle = 2, Helicopter = 3, Tank = 4, Aircraft = 5, Transformer = 20 }

/// <summary>Selects the limit of a <see cref="CopSpawnSetInfo"/> against which the police of an owner count.</summary>
public enum PoliceBranch
{
    /// <summary>The crowd and the traffic, who give no chase and count against none.</summary>
    Patrols,
    SmartPeople,
    SmartCars,
    Helicopters,
    Transformers,
}

/// <summary>A policeman or a police vehicle. A manned vehicle counts once for itself and once for each constable in it.</summary>
public readonly record struct Policeman(int ID, Vector3 Position, PolicemanType Type)
{
    public Quaternion Rotation { get; init; } = Quaternion.Identity;

    /// <summary>Who he is, or one of those in the vehicle.</summary>
    public NPCInfo? Person { get; init; }
}

/// <summary>An owner of people or vehicles that include police.</summary>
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
