using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Common.Ids;

public static class RuntimeIDUtils
{
    /// <summary>Stands for nobody and nothing.</summary>
    public const int UndefinedID = -1;

    /// <summary>Which thing a collider, or any other component, belongs to.</summary>
    public static int OwnerOf(Component? part) => part is { IsAlive: true } ? part.Object.FindUpwards<IWithID>()?.ID ?? UndefinedID : UndefinedID;

    /// <summary>Empties the list and fills it with what lies within a distance.</summary>
    public static void GetIDsInSphereNonAlloc<T>(List<T> containers, Vector3 center, float radius, List<int> withIDs) where T : IInstancedID
    {
        withIDs.Clear();
        foreach (var container in containers) AddIfInSphere(container, center, radius, withIDs);
    }

    /// <summary>The same for a table by id.</summary>
    public static void GetIDsInSphereNonAlloc<T>(Dictionary<int, T> containers, Vector3 center, float radius, List<int> withIDs)
        where T : IInstancedID
    {
        withIDs.Clear();
        foreach (var container in containers.Values) AddIfInSphere(container, center, radius, withIDs);
    }

    private static void AddIfInSphere<T>(T container, Vector3 center, float radius, List<int> withIDs) where T : IInstancedID
    {
        if (Vector3.DistanceSquared(container.GetInstancePosition(), center) <= radius * radius) withIDs.Add(container.GetInstanceID());
    }
}
