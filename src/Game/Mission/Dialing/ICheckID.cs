using System.Numerics;

namespace Halyard.Game.Mission.Dialing;

/// <summary>Whether a manager owns an id. It is asked for every hit, so it must be a table look-up.</summary>
public interface ICheckID
{
    /// <summary>Whether the manager owns the object itself.</summary>
    bool IsContainsParentId(int id);

    /// <summary>Lists the ids of what an owned object carries, such as the people in a car. False where that is nobody.</summary>
    bool GetChildrenIds(int id, out IReadOnlyList<int>? ids)
    {
        ids = null;
        return false;
    }

    /// <summary>Whether one of the manager's objects carries the id.</summary>
    bool IsContainsChildId(int id) => false;

    /// <summary>Empties the list and fills it with the owned objects around a point.</summary>
    void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs);

    Vector3 GetInstancePosition(int id);
}
