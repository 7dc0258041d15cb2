namespace Halyard.Engine.Physics;

/// <summary>The solid side of a world.</summary>
public sealed class PhysicsSpace : IDisposable
{
    internal PhysicsSpace(World world) => World = world;

    public World World { get; }

    /// <summary>Remembers where everything is, so that it can be shown on its way.</summary>
    internal void BeginStep() { }

    internal void Simulate() { }

    /// <summary>Delivers the contacts and triggers of the step that has just been solved.</summary>
    internal void TellContacts() { }

    internal void ShowBetweenSteps(float share) { }

    public void Dispose() { }
}
