using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Dialing;

/// <summary>Base of the stand-ins for managers of things with ids: it owns none.</summary>
public abstract class EmptyIdOwner : Component, IStandIn, ICheckID
{
    public bool IsContainsParentId(int id) => false;

    public bool GetChildrenIds(int id, out IReadOnlyList<int>? ids)
    {
        ids = null;
        return false;
    }

    public bool IsContainsChildId(int id) => false;

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs) => withIDs.Clear();

    public Vector3 GetInstancePosition(int id) => new(float.PositiveInfinity);
}
