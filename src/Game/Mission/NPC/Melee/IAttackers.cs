using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.NPC.Melee;

/// <summary>Those who attack somebody, by blows or with guns.</summary>
public interface IAttackers : IBean
{
    /// <summary>Whether somebody attacks a target from within a distance.</summary>
    bool HasAttacker(int target, Vector3 place, float distance);

    /// <summary>Adds the places of all who attack a target from within a distance.</summary>
    void AddAttackers(int target, Vector3 place, float distance, List<Vector3> places);

    /// <summary>How many aim at a target or wait for their turn to. None on a side without guns.</summary>
    int CountGunmen(int target) => 0;

    /// <summary>Whether those who attack a target would hit it from afar.</summary>
    bool HasGuns(int target) => true;

    /// <summary>Whether somebody comes to blows with a target, or is on his way to. False on a side without fists.</summary>
    bool IsBrawling(int target) => false;

    /// <summary>Whether somebody of any side attacks a target from within a distance.</summary>
    static bool HasAttacker(IAttackers[] sides, int target, Vector3 place, float distance)
    {
        foreach (var side in sides)
            if (side.HasAttacker(target, place, distance)) return true;
        return false;
    }

    /// <summary>Lists the places of all who attack a target from within a distance, of whatever side.</summary>
    static void FindAttackers(IAttackers[] sides, int target, Vector3 place, float distance, List<Vector3> places)
    {
        places.Clear();
        foreach (var side in sides) side.AddAttackers(target, place, distance, places);
    }
}
