using System.Numerics;

namespace Halyard.Game.Mission.Dialing;

/// <summary>Whether a manager owns an id. It is asked for every hit, so it must be a table look-up.</summary>
public interface ICheckID
{
    /// <summary>The manager owns the object itself.</summary>
    bool IsContainsParentId(int id);

    /// <summary>What an owned object carries: the people in a car. False, without a list, where that is nobody.</summary>
    bool GetChildrenIds(int id, out IReadOnlyList<int>? ids);

    /// <summary>One of the manager's objects carries it.</summary>
    bool IsContainsChildId(int id);

    /// <summary>Empties the list and fills it with the owned objects around a point.</summary>
    void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs);

    Vector3 GetInstancePosition(int id);
}
