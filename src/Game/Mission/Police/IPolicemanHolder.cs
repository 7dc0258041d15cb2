using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Police;

public enum PolicemanType { Pedestrian = 0, Npc = 1, Transformer = 20 }

public readonly record struct Policeman(int ID, Vector3 Position, PolicemanType Type);

/// <summary>An owner of people or vehicles among which there are police.</summary>
public interface IPolicemanHolder : IBean
{
    /// <summary>Empties the list and fills it.</summary>
    void GetAlivePolicemansPositions(List<Policeman> positions);

    /// <summary>Makes one give chase; false where he does already.</summary>
    bool MakePolicemanActive(int id);

    bool IsIDPoliceman(int id);

    /// <summary>Whether its police report the hero when they see him.</summary>
    bool IsPlayerDetector();
}
