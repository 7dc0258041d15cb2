using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Traffic.Driving;

/// <summary>
/// The vehicles for which the traffic makes room: those with their sirens on, be it the hero's, whoever flees from the police, and the hero who follows somebody.
/// Those before sirens pull aside, so that a lane opens in the middle, and nobody enters a junction from the side that one of all these comes to. Where they have
/// stopped him, the others keep away, so that he has a way out.
/// </summary>
public sealed class SirenChase
{
    /// <summary>Speed in metres a second from which on one of them is in a hurry.</summary>
    private const float Hurry = 5;

    /// <summary>Metres within which a siren is heard, and within which whoever flees has one behind him.</summary>
    private const float Hearing = 60, OnHisHeels = 110;

    /// <summary>Metres beside their way within which others are in it.</summary>
    private const float Width = 14;

    /// <summary>Metres from where he was stopped within which the street counts as closed, and those that others keep from there.</summary>
    private const float Closed = 60, KeptClear = 24;

    /// <summary>Metres beside his car from which on somebody comes past it.</summary>
    private const float Beside = 2.2f;

    /// <summary>Cosine between two ways below which they cross.</summary>
    private const float Crossing = 0.7f;

    /// <summary>Metres between the middle of a lane and the hero's car within which he is in it.</summary>
    private const float InLane = 2.5f;

    private readonly List<(Vector3 Place, Vector3 Way)> vehicles = [], convoy = [];
    private Vector3? stop;

    /// <summary>The hero's car.</summary>
    private Transform? driven;

    /// <summary>Whether police or others are after the hero at the wheel.</summary>
    public bool IsHunt { get; private set; }

    /// <summary>Finds out who is in a hurry at the moment.</summary>
    /// <param name="leader">Whom he follows, if anybody.</param>
    /// <param name="isChasedSilently">Whether others are after the hero who have no siren.</param>
    public void Update(ReadOnlySpan<VehicleContainer> shown, IPlayerManager hero, VehicleContainer? leader, bool isChasedSilently)
    {
        vehicles.Clear();
        convoy.Clear();
        bool isHunted = isChasedSilently;
        foreach (var vehicle in shown)
        {
            if (!vehicle.HasSirenOn) continue;
            isHunted |= vehicle.IsOnCall && Vector3.Distance(vehicle.Transform.Position, hero.GetPlayerPosition()) < OnHisHeels;
            Add(vehicles, vehicle.Transform.Position, vehicle.Body.Velocity);
        }
        IsHunt = isHunted && hero.IsPlayerCarDrive();
        driven = hero.IsPlayerCarDrive() ? hero.GetPlayerTransform() : null;
        stop = IsHunt && hero.GetPlayerVelocity().Flat().Length() <= Hurry ? hero.GetPlayerPosition() : null;
        if (IsHunt) Add(vehicles, hero.GetPlayerPosition(), hero.GetPlayerVelocity());
        if (leader == null) return;
        Add(convoy, leader.Transform.Position, leader.Body.Velocity);
        Add(convoy, hero.GetPlayerPosition(), hero.GetPlayerVelocity());
    }

    /// <summary>Whether the hero, or whom he follows, is about to cross the way of somebody: nobody shall come between the two.</summary>
    public bool CrossesConvoy(Vector3 place, Vector3 forward)
    {
        foreach (var (from, way) in convoy)
            if (MathF.Abs(Vector3.Dot(way, forward)) < Crossing && IsBefore(place, from, way, Hearing, out _, out _)) return true;
        return false;
    }

    /// <summary>
    /// Metres that whoever drives on from a place may go before he is in the way of those who have stopped; infinite where he leaves them behind. Whoever is in the
    /// next lane there already drives on as well: if he stood, he would close the way out.
    /// </summary>
    public float FreeUntilStop(Vector3 place, Vector3 forward)
    {
        if (stop is not { } middle || (middle - place).Flat() is var way && (way.Length() > Closed || Vector3.Dot(way, forward) < 0)) return float.PositiveInfinity;
        if (way.Length() < KeptClear && MathF.Abs(Vector3.Cross(way, forward).Y) > Beside) return float.PositiveInfinity;
        return MathF.Max(0, way.Length() - KeptClear);
    }

    /// <summary>Whether somebody would meet the hero's car, which points the wrong way in his lane, so many metres after a place on his way.</summary>
    public bool ComesAgainst(LaneWay way, float place, float within)
    {
        if (driven is not { } car || Vector3.Distance(car.Position, way.At(place)) is var away && away > within) return false;
        var there = way.At(place + away);
        return Vector3.Distance(there, car.Position) < InLane && Vector3.Dot(car.Forward, way.At(place + away + 1) - there) < -Crossing;
    }

    /// <summary>Whether a way from one place to another leads to where they have stopped.</summary>
    public bool LeadsToStop(Vector3 from, Vector3 to)
        => stop is { } middle && Vector3.Distance(to, middle) is < Closed and var left && left < Vector3.Distance(from, middle);

    /// <summary>Whether one of them comes to a place, and where whoever is there makes room: away from the line that it drives.</summary>
    /// <param name="their">The direction in which it drives.</param>
    public bool ComesTo(Vector3 place, out Vector3 aside, out Vector3 their)
    {
        aside = their = Vector3.Zero;
        float nearest = Hearing;
        foreach (var (from, way) in vehicles)
        {
            if (!IsBefore(place, from, way, nearest, out float ahead, out float right)) continue;
            // Whoever drives right before it goes to the kerb.
            (nearest, their, aside) = (ahead, way, Vector3.Cross(Vector3.UnitY, way) * (right < -1 ? -1 : 1));
        }
        return aside != Vector3.Zero;
    }

    private static bool IsBefore(Vector3 place, Vector3 from, Vector3 way, float within, out float ahead, out float right)
    {
        var off = (place - from).Flat();
        (ahead, right) = (Vector3.Dot(off, way), Vector3.Cross(way, off).Y);
        return ahead >= 0 && ahead <= within && MathF.Abs(right) <= Width;
    }

    private static void Add(List<(Vector3 Place, Vector3 Way)> list, Vector3 place, Vector3 velocity)
    {
        if (velocity.Flat().Length() > Hurry) list.Add((place, velocity.Flat().Unit()));
    }
}
