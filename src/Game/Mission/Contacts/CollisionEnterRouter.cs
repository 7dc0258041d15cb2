using Halyard.Engine.Objects;
using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Contacts;

/// <summary>Passes the contacts of a part on to the whole that it belongs to.</summary>
public sealed class CollisionEnterRouter : Component
{
    public ICollisionEnter? CollisionEnterReceiver { private get; set; }

    protected override void OnContact(in Contact contact)
    {
        // Parts of one body touch each other all the time.
        if (contact.Other.Object.Root != Object.Root) CollisionEnterReceiver?.CollisionEnter(contact);
    }
}
