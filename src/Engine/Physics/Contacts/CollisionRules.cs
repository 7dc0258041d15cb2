using Jitter2.Collision;

namespace Halyard.Engine.Physics;

/// <summary>Filters pairs of colliders. Called from the solver's workers too, so it only reads.</summary>
internal sealed class CollisionRules : IBroadPhaseFilter
{
    private readonly LayerMask[] partners = new LayerMask[Layers.Count];

    public CollisionRules() => Array.Fill(partners, LayerMask.Everything);

    /// <summary>
    /// The broad-phase filter by layers. PERF: a city has thousands of things next to each other that never collide, and the solver would track every
    /// pair. It asks again for each pair and step, so this must be cheap.
    /// </summary>
    public bool CanMeet(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB)
    {
        if (proxyA is not ConvexPiece a) return proxyA is TrianglePiece land && proxyB is ConvexPiece { IsOfBody: true } visitor && CanMeet(visitor, land);
        if (proxyB is not ConvexPiece b) return proxyB is TrianglePiece land && a.IsOfBody && CanMeet(a, land);
        return a.Whole != b.Whole && (a.IsOfBody || b.IsOfBody) && !b.IsTrigger && CanMeet(a, b);
    }

    public LayerMask PartnersOf(int layer) => partners[layer];

    public bool Collide(int layerA, int layerB) => partners[layerA].Has(layerB);

    public void Set(int layerA, int layerB, bool collide)
    {
        partners[layerA] = collide ? partners[layerA] | LayerMask.Of(layerB) : partners[layerA] & ~LayerMask.Of(layerB);
        partners[layerB] = collide ? partners[layerB] | LayerMask.Of(layerA) : partners[layerB] & ~LayerMask.Of(layerA);
    }

    /// <summary>Filters the pairs that are left: those of joints, and ignored ones.</summary>
    public bool Filter(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB) => IsFree(((IPiece)proxyA).Owner, ((IPiece)proxyB).Owner);

    /// <summary>Whether two colliders interact, solid or not.</summary>
    public bool Meet(Collider a, Collider b) => Collide(a.Object.Layer, b.Object.Layer) && IsFree(a, b);

    private bool CanMeet(ConvexPiece a, IPiece b) => !a.IsTrigger && Collide(a.Owner.KnownLayer, b.Owner.KnownLayer);

    /// <summary>Whether neither collider ignores the other, and no joint connects them.</summary>
    private static bool IsFree(Collider a, Collider b)
        => !a.Ignores(b) && (a.Solid?.Body is not { Joints.Count: > 0 } body || b.Solid?.Body is not { } other || !body.IsJointedTo(other));
}
