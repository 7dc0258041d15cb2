using Halyard.Engine.Objects;
using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Contacts;

/// <summary>Forwards the contacts of a part to the object that it belongs to.</summary>
public sealed class CollisionEnterRouter : Component
{
    public ICollisionEnter? CollisionEnterReceiver { private get; set; }

    protected override void OnContact(in Contact contact)
    {
        // Parts of one body touch each other all the time.
        if (contact.Other.Object.Root != Object.Root) CollisionEnterReceiver?.CollisionEnter(contact);
    }
}
