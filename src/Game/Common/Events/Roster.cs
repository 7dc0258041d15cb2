using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Events;

/// <summary>
/// An ordered set of listeners that may change while it is enumerated: a removed one is not called any more, an added one waits for the next pass.
/// Members are removed by themselves when the <see cref="Lifetime"/> under which they were added ends, and when the component behind them is
/// destroyed.
/// </summary>
public sealed class Roster<T> where T : class
{
    private readonly record struct Entry(T? Member, Component? Receiver, Lifetime? Lifetime)
    {
        public bool IsGone => Member == null || Receiver is { IsAlive: false } || Lifetime is { IsOver: true };
    }

    private readonly List<Entry> entries = [];
    private Lifetime? knownLifetime;
    private int walks;

    public int Count
    {
        get
        {
            int count = 0;
            foreach (var entry in entries)
                if (!entry.IsGone) count++;
            return count;
        }
    }

    /// <summary>Adds a member; false if it is already there.</summary>
    public bool Add(T member, Lifetime? lifetime = null)
    {
        if (Contains(member)) return false;
        Tidy();
        var receiver = (member is Delegate call ? call.Target : member) as Component;
        // A part of a scene goes with it at the latest, and must not keep it in memory until somebody walks the roster.
        if (receiver != null && receiver.Object.Scene != receiver.World.Scenes.Kept) lifetime ??= Lifetime.Of(EventContextType.Scene);
        entries.Add(new(member, receiver, lifetime));
        if (lifetime == null || lifetime == knownLifetime) return true;
        // Once a scene: its members go with it even if nobody ever walks the roster again.
        knownLifetime = lifetime;
        lifetime.OnEnd(Tidy);
        return true;
    }

    public bool Remove(T member)
    {
        int index = IndexOf(member);
        if (index < 0) return false;
        if (walks > 0) entries[index] = default;
        else entries.RemoveAt(index);
        return true;
    }

    public bool Contains(T member) => IndexOf(member) >= 0;

    public void Clear()
    {
        if (walks == 0) entries.Clear();
        for (int i = 0; i < entries.Count; i++) entries[i] = default;
    }

    public Walk FirstToLast() => new(this, 0, 1);

    public Walk LastToFirst() => new(this, entries.Count - 1, -1);

    private int IndexOf(T member)
    {
        for (int i = 0; i < entries.Count; i++)
            if (member.Equals(entries[i].Member) && !entries[i].IsGone) return i;
        return -1;
    }

    private void Tidy()
    {
        if (walks == 0) entries.RemoveAll(static entry => entry.IsGone);
    }

    /// <summary>The enumerator. The compiler only disposes of it through this interface.</summary>
    public struct Walk : IDisposable
    {
        private readonly Roster<T> roster;
        private readonly int direction;
        private readonly int end;
        private int next;

        internal Walk(Roster<T> roster, int first, int direction)
        {
            (this.roster, this.direction, next) = (roster, direction, first);
            end = direction > 0 ? roster.entries.Count : -1;
            Current = null!;
        }

        public T Current { get; private set; }

        public readonly Walk GetEnumerator()
        {
            roster.walks++;
            return this;
        }

        public bool MoveNext()
        {
            for (; next != end; next += direction)
            {
                var entry = roster.entries[next];
                if (entry.IsGone) continue;
                Current = entry.Member!;
                next += direction;
                return true;
            }
            return false;
        }

        public readonly void Dispose()
        {
            roster.walks--;
            roster.Tidy();
        }
    }
}
