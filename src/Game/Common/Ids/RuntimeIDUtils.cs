using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Common.Ids;

public static class RuntimeIDUtils
{
    /// <summary>The id that stands for nothing.</summary>
    public const int UndefinedID = -1;

    /// <summary>The id of the thing that a collider, or any other component, belongs to.</summary>
    public static int OwnerOf(Component? part) => part is { IsAlive: true } ? part.Object.FindUpwards<IWithID>()?.ID ?? UndefinedID : UndefinedID;

    /// <summary>Replaces the content of a list by the ids of everything within a distance.</summary>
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
