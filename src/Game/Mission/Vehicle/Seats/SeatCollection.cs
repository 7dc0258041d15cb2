/*
 * Keeps up to two occupants in slots inside the object, where null marks a free seat, and counts,
 * looks up and enumerates from those slots alone.
 */
using System.Runtime.CompilerServices;

namespace Halyard.Game.Mission.Vehicle.Seats;

public enum SitPosition { Driver = 0, FirstPassenger = 1 }

/// <summary>Occupants by seat. An enumeration starts with the driver, and seats may be freed meanwhile.</summary>
public sealed class SeatCollection<T> where T : class
{
    public const int Seats = 2;

    private Places seats;

    public int Count => (IsExist(SitPosition.Driver) ? 1 : 0) + (IsExist(SitPosition.FirstPassenger) ? 1 : 0);

    public T? this[SitPosition seat] => seats[(int)seat];

    public bool IsExist(SitPosition seat) => this[seat] != null;

    public bool IsAnyExist() => Count > 0;

    public T Get(SitPosition seat) => this[seat] ?? throw new InvalidOperationException($"Nobody sits on the seat of the {seat}.");

    /// <summary>
    /// The throw comes before the store, so a taken seat keeps its occupant.
    /// </summary>
    public void Add(SitPosition seat, T occupant)
        => seats[(int)seat] = IsExist(seat) ? throw new InvalidOperationException($"The seat of the {seat} is taken.") : occupant;

    public void Remove(SitPosition seat) => seats[(int)seat] = null;

    public Enumerator GetEnumerator() => new(this);

    public struct Enumerator(SeatCollection<T> all)
    {
        private int index = -1;

        public readonly (SitPosition Seat, T Occupant) Current => ((SitPosition)index, all.seats[index]!);

        public bool MoveNext()
        {
            // With only a passenger, index goes from -1 past the empty 0 to 1, and the next call
            // ends at 2.
            while (++index < Seats)
                if (all.seats[index] != null) return true;
            return false;
        }
    }

    /// <summary>
    /// The runtime repeats the one field Seats times, so an index other than 0 or 1 throws.
    /// </summary>
    [InlineArray(Seats)]
    private struct Places
    {
        private T? first;
    }
}
