/*
 * Keeps two lists of colliders for each trigger, the latest visitors and the earlier ones, and
 * derives enter, stay and exit from their difference. Compare swaps and refills them; Remove ends
 * all visits to a trigger. Both only queue events, which Notices tells later.
 */
using Halyard.Engine.Objects;

namespace Halyard.Engine.Physics;

/// <summary>
/// Detects what is inside each trigger after each step, and tells both sides. The solver's own contacts would not do: it skips pairs that sleep or
/// are kinematic.
/// </summary>
internal sealed class TriggerWatch(PhysicsSpace space, Notices notices)
{
    private readonly List<Zone> zones = [];

    public void Add(Collider trigger) => zones.Add(new(trigger));

    public void Remove(Collider trigger)
    {
        // The trigger must have been added, or the index runs past the end and throws.
        int index = 0;
        while (zones[index].Trigger != trigger) index++;
        foreach (var visitor in zones[index].Inside) Note(Callbacks.TriggerExit, trigger, visitor);
        zones.RemoveAt(index);
    }

    public void Compare()
    {
        foreach (var zone in zones)
        {
            (zone.Inside, zone.Before) = (zone.Before, zone.Inside);
            // After the swap this still holds those who left last time.
            zone.Inside.Clear();
            space.Queries.Visit(zone.Trigger, space.Rules, zone.Inside);
            // Whoever is found again is struck from Before, which leaves those who are gone: after
            // A and B, finding B and C gives stay for B, enter for C and exit for A.
            foreach (var visitor in zone.Inside) Note(zone.Before.Remove(visitor) ? Callbacks.TriggerStay : Callbacks.TriggerEnter, zone.Trigger, visitor);
            foreach (var visitor in zone.Before) Note(Callbacks.TriggerExit, zone.Trigger, visitor);
        }
    }

    private void Note(Callbacks kind, Collider trigger, Collider visitor)
    {
        notices.Add(kind, new() { Own = trigger, Other = visitor });
        notices.Add(kind, new() { Own = visitor, Other = trigger });
    }

    private sealed class Zone(Collider trigger)
    {
        public Collider Trigger { get; } = trigger;
        public List<Collider> Inside { get; set; } = [];
        public List<Collider> Before { get; set; } = [];
    }
}
