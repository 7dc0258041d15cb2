using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Contacts;

/// <summary>
/// Merges the contacts of an impact into one report: the physics reports one for each collider, to both the collider's object and the body's. Bodies
/// are told apart by their root objects.
/// </summary>
public sealed class CollisionEnterFilter
{
    private readonly List<SceneObject> lastContacts = new(10);
    private readonly List<Collider> ignoreColliders = new(10);
    private double lastStep = double.MinValue;

    /// <summary>Sets colliders of the own body whose contacts are not reported.</summary>
    public void SetIgnoreColliders(params ReadOnlySpan<Collider> colliders)
    {
        ignoreColliders.Clear();
        foreach (var collider in colliders) ignoreColliders.Add(collider);
    }

    /// <summary>Tells the manager that owns a thing that it began to touch something.</summary>
    public void Send(int id, in Contact collision, IUniversalDialer universalDialer)
    {
        double step = collision.Own.Clock.StepNow;
        if (step > lastStep)
        {
            lastStep = step;
            lastContacts.Clear();
        }
        var root = collision.Other.Object.Root;
        if (ignoreColliders.Contains(collision.Own) || lastContacts.Contains(root)) return;
        lastContacts.Add(root);
        universalDialer.Dial<ICollisionEnterManager>(id).CollisionEnter(id, RuntimeIDUtils.OwnerOf(collision.Other), collision);
    }
}
