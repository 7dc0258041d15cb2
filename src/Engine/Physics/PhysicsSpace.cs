using System.Numerics;

namespace Halyard.Engine.Physics;

/// <summary>
/// The solid side of a world. Queries see every object where the game has put it, at once, and allocate nothing. Inactive objects
/// are not in the space.
/// </summary>
public sealed class PhysicsSpace : IDisposable
{
    internal PhysicsSpace(World world) => World = world;

    public World World { get; }

    public Vector3 Gravity { get; set; } = new(0, -9.81f, 0);

    /// <summary>Whether things on two layers collide; all do unless told otherwise.</summary>
    public bool Collides(int layerA, int layerB) => true;

    public void SetCollides(int layerA, int layerB, bool collides) { }

    /// <summary>Lets two colliders pass through each other. Forgotten as soon as one of them is switched off.</summary>
    public void Ignore(Collider a, Collider b, bool ignore = true) { }

    /// <summary>The nearest thing on a ray. A collider that the ray starts in is not met.</summary>
    public Hit Ray(Vector3 from, Vector3 direction, float length, QueryFilter filter) => default;

    /// <summary>All things on a ray, the nearest first, as many as fit.</summary>
    public int RayAll(Vector3 from, Vector3 direction, float length, QueryFilter filter, Span<Hit> into) => 0;

    /// <summary>Whether anything lies between two points.</summary>
    public bool IsBlocked(Vector3 from, Vector3 to, QueryFilter filter) => Ray(from, to - from, Vector3.Distance(from, to), filter).Found;

    /// <summary>
    /// The first thing that a moving shape meets. What it overlaps at the start has distance 0 and a normal that leads out of it.
    /// </summary>
    public Hit Sweep(in Probe probe, Vector3 direction, float length, QueryFilter filter) => default;

    public int SweepAll(in Probe probe, Vector3 direction, float length, QueryFilter filter, Span<Hit> into) => 0;

    /// <summary>All colliders that a shape touches, as many as fit, each once.</summary>
    public int Overlap(in Probe probe, QueryFilter filter, Span<Collider> into) => 0;

    public bool Touches(in Probe probe, QueryFilter filter) => false;

    /// <summary>The place nearest to a point on any collider within reach.</summary>
    public Hit Closest(Vector3 point, float reach, QueryFilter filter) => default;

    /// <summary>Remembers where everything is, so that it can be shown on its way.</summary>
    internal void BeginStep() { }

    internal void Simulate() { }

    /// <summary>Delivers the contacts and triggers of the step that has just been solved.</summary>
    internal void TellContacts() { }

    internal void ShowBetweenSteps(float share) { }

    public void Dispose() { }
}
