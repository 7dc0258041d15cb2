using Jitter2.Collision;

namespace Halyard.Engine.Physics;

/// <summary>Decides which neighbours may collide. Called from the solver's workers too, so it only reads.</summary>
internal sealed class CollisionRules : IBroadPhaseFilter
{
    private readonly LayerMask[] partners = new LayerMask[Layers.Count];

    public CollisionRules() => Array.Fill(partners, LayerMask.Everything);

    public bool Collide(int layerA, int layerB) => partners[layerA].Has(layerB);

    public void Set(int layerA, int layerB, bool collide)
    {
        partners[layerA] = collide ? partners[layerA] | LayerMask.Of(layerB) : partners[layerA] & ~LayerMask.Of(layerB);
        partners[layerB] = collide ? partners[layerB] | LayerMask.Of(layerA) : partners[layerB] & ~LayerMask.Of(layerA);
    }

    public bool Filter(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB)
    {
        var (a, b) = (((IPiece)proxyA).Owner, ((IPiece)proxyB).Owner);
        return !a.IsTrigger && !b.IsTrigger && Meet(a, b);
    }

    /// <summary>Whether two colliders take notice of each other, solid or not.</summary>
    public bool Meet(Collider a, Collider b)
    {
        if (!Collide(a.Object.Layer, b.Object.Layer) || a.Ignores(b)) return false;
        return a.Solid?.Body is not { Joints.Count: > 0 } body || b.Solid?.Body is not { } other || !body.IsJointedTo(other);
    }
}
