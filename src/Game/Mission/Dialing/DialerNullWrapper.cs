using System.Numerics;

namespace Halyard.Game.Mission.Dialing;

/// <summary>The null object that answers for ids without an owner. Each capability adds its own defaults in its own file.</summary>
internal sealed partial class DialerNullWrapper : IDialableManager
{
    public bool IsContainsParentId(int id) => false;

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs) => withIDs.Clear();

    /// <summary>An infinitely distant position, out of reach of everything.</summary>
    public Vector3 GetInstancePosition(int id) => new(float.PositiveInfinity);
}
