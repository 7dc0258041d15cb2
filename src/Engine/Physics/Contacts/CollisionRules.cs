using Jitter2.Collision;

namespace Halyard.Engine.Physics;

/// <summary>Decides which neighbours may collide. Called from the solver's workers too, so it only reads.</summary>
internal sealed class CollisionRules : IBroadPhaseFilter
{
    private readonly LayerMask[] partners = new LayerMask[Layers.Count];

    public CollisionRules() => Array.Fill(partners, LayerMask.Everything);

    /// <summary>
    /// Whether two shapes can ever touch. PERF: a city has thousands of things that stand still next to each other, and the solver would
    /// keep an eye on every pair. It asks again for each pair and step, so this asks for little.
    /// </summary>
    public static bool CanMeet(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB)
    {
        if (proxyA is not Piece a) return proxyA is TrianglePiece && proxyB is Piece { Whole.Body: not null };
        if (proxyB is not Piece b) return proxyB is TrianglePiece && a.Whole.Body != null;
        return a.Whole != b.Whole && (a.Whole.Body != null || b.Whole.Body != null);
    }

    public bool Collide(int layerA, int layerB) => partners[layerA].Has(layerB);

    public void Set(int layerA, int layerB, bool collide)
    {
        partners[layerA] = collide ? partners[layerA] | LayerMask.Of(layerB) : partners[layerA] & ~LayerMask.Of(layerB);
        partners[layerB] = collide ? partners[layerB] | LayerMask.Of(layerA) : partners[layerB] & ~LayerMask.Of(layerA);
    }

    public bool Filter(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB)
    {
        var (a, b) = (OwnerOf(proxyA), OwnerOf(proxyB));
        return !a.IsTrigger && !b.IsTrigger && Meet(a, b);
    }

    private static Collider OwnerOf(IDynamicTreeProxy proxy) => proxy is Piece piece ? piece.Owner : ((TrianglePiece)proxy).Owner;

    /// <summary>Whether two colliders take notice of each other, solid or not.</summary>
    public bool Meet(Collider a, Collider b)
    {
        if (!Collide(a.Object.Layer, b.Object.Layer) || a.Ignores(b)) return false;
        return a.Solid?.Body is not { Joints.Count: > 0 } body || b.Solid?.Body is not { } other || !body.IsJointedTo(other);
    }
}
