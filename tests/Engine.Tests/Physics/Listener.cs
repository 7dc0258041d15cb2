/*
 * Records the contact and trigger callbacks of the object it is on, in the order they come, for
 * tests to compare afterwards. Contacts and triggers share one list of texts and one count of
 * stays.
 */
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;

namespace Halyard.Engine.Tests.Physics;

/// <summary>Writes down all that it is told of contacts and triggers.</summary>
internal sealed class Listener : Component
{
    public List<string> Told { get; } = [];
    public List<Contact> Begun { get; } = [];
    public int Stays { get; private set; }
    /// <summary>
    /// Called at each contact that begins, after it was written down, so a callback that destroys
    /// things still leaves its own contact on record.
    /// </summary>
    public Action? OnFirst { get; set; }

    protected override void OnContact(in Contact contact)
    {
        Begun.Add(contact);
        Told.Add($"contact {contact.Other.Object.Name}");
        OnFirst?.Invoke();
    }

    protected override void OnContactStay(in Contact contact) => Stays++;
    protected override void OnContactEnd(Collider own, Collider other) => Told.Add($"parted {other.Object.Name}");
    protected override void OnTriggerEnter(Collider own, Collider other) => Told.Add($"enter {other.Object.Name}");
    protected override void OnTriggerStay(Collider own, Collider other) => Stays++;
    protected override void OnTriggerExit(Collider own, Collider other) => Told.Add($"exit {other.Object.Name}");
}
