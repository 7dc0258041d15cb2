using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Common.Pools;

/// <summary>
/// The pool of one template. Free instances are below an inactive parent, so no component of theirs has run before its first use. The pool never
/// destroys an instance, and forgets those that others destroy.
/// </summary>
public sealed class PoolConfig
{
    /// <summary>The largest number of instances of one template.</summary>
    public const int MaximumCount = 100;

    private readonly List<PooledCopy> vacant = [];
    private Vector3 defaultScale;

    public PoolConfig(Template prefab, SceneObject owner)
    {
        if (prefab.Name.Contains("(Clone)"))
            throw new ArgumentException($"Prefab based objects are only allowed, and {prefab.Name} is a copy.", nameof(prefab));
        Prefab = prefab;
        Wrapper = owner.AddChild(prefab.Name + "_Pool");
        Wrapper.IsActive = false;
    }

    public Template Prefab { get; }
    public SceneObject Wrapper { get; }
    public int ItemsInUse { get; private set; }
    public int Vacant => vacant.Count;

    /// <summary>Creates instances ahead, as far as the maximum allows, and returns their number.</summary>
    public int Fill(int count)
    {
        count = Math.Min(count, MaximumCount - ItemsInUse - vacant.Count);
        for (int i = 0; i < count; i++)
        {
            var copy = Prefab.Instantiate(Wrapper.World, Wrapper);
            copy.IsActive = false;
            defaultScale = copy.Transform.LocalScale;
            vacant.Add(copy.Add(new PooledCopy(this)));
        }
        return Math.Max(count, 0);
    }

    /// <summary>Moves the instance that was returned last to its place; it stays inactive. Null if the pool is empty.</summary>
    public PooledCopy? Take(Vector3 position, Quaternion rotation, SceneObject? parent = null)
    {
        if (vacant.Count == 0) return null;
        var copy = vacant[^1];
        vacant.RemoveAt(vacant.Count - 1);
        ItemsInUse++;
        copy.BeginUse();
        copy.Object.SetParent(parent, keepWorldPose: false);
        copy.Transform.LocalScale = defaultScale;
        copy.Transform.Place(position, rotation);
        return copy;
    }

    internal void PutBack(PooledCopy copy)
    {
        ItemsInUse--;
        copy.Object.SetParent(Wrapper, keepWorldPose: false);
        vacant.Add(copy);
    }

    internal void Forget(PooledCopy copy)
    {
        if (copy.IsInUse) ItemsInUse--;
        else vacant.Remove(copy);
    }
}
