using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Mission.Common;

namespace Halyard.Game.Mission.Vehicle.Effects;

/// <summary>A dent or a bullet hole in a vehicle.</summary>
/// <param name="Place">Its middle, in the vehicle's own space.</param>
/// <param name="Inward">Direction into the metal, in the same space.</param>
/// <param name="Size">Metres across.</param>
/// <param name="IsHole">Whether a bullet has made it.</param>
public readonly record struct Dent(Vector3 Place, Vector3 Inward, float Size, bool IsHole);

/// <summary>
/// Dents and bullet holes in a vehicle of sheet metal: decals that go along with it. Its status remembers them for whoever holds the vehicle next.
/// </summary>
internal sealed class Dents(Body vehicle)
{
    private const int Most = 12;

    /// <summary>Metres across of a bullet hole, and of the largest dent.</summary>
    private const float HoleSize = 0.14f, Largest = 1.1f;

    /// <summary>Metres across of the dent by a blow without force and by a crash without speed, and what damage and metres a second add.</summary>
    private const float LeastOfBlow = 0.16f, SizeOfDamage = 0.0055f, LeastOfCrash = 0.12f, SizeOfSpeed = 0.07f;

    /// <summary>Slowest crash in metres a second that leaves a dent.</summary>
    private const float SlowestCrash = 3;

    /// <summary>
    /// Metres from where the hull is solid to the middle of what a mark covers, and half of that: the metal that one sees lies deeper where it is round. Whoever
    /// leans on it stays clean.
    /// </summary>
    private const float Inside = 0.2f, HalfDepth = 0.3f;

    /// <summary>Shares of the vehicle's height between which a dent in its side lies: above them are the windows.</summary>
    private const float LowestDent = 0.32f, HighestDent = 0.46f;

    /// <summary>Share of its size that a new dent adds to one that it meets.</summary>
    private const float Growth = 0.35f;

    /// <summary>Metres before and behind the point of a hit within which the metal is searched for.</summary>
    private const float Reach = 1.5f;

    private readonly List<Decal> decals = [];
    private VehicleStatus? status;

    /// <summary>Shows what has happened to a vehicle so far.</summary>
    /// <param name="shown">None while nobody uses the body.</param>
    public void Show(VehicleStatus? shown)
    {
        status = shown;
        int count = status is { IsAlive: true, Dents: { } dents } ? dents.Count : 0;
        for (int i = 0; i < Math.Max(decals.Count, count); i++) Refresh(i, i < count);
    }

    /// <summary>Adds the mark of a shot or a blow, if it does any harm.</summary>
    public void Add(in HitParams hit)
    {
        bool isShot = hit.DamageType == DamageType.Bullet;
        if (status == null || hit.Damage <= 0 || !(isShot || hit.DamageType is DamageType.Blunt or DamageType.Slice or DamageType.Kick)) return;
        var (place, way) = (hit.HitPos, hit.HitDir.Unit());
        // A blow goes down on it, and at the height of his hands there are only windows.
        if (!isShot) (place, way) = (place.WithY(vehicle.Transform.Position.Y + HighestDent * status.Info.VehicleDimensions.Y), way.Flat().Unit());
        var metal = vehicle.World.Physics.Ray(place - way * Reach, way, 2 * Reach, vehicle.World.Layers.Mask(MissionLayers.Vehicle));
        if (metal.Body == vehicle) Add(metal.Point, -metal.Normal, isShot ? HoleSize : LeastOfBlow + SizeOfDamage * hit.Damage, isShot);
    }

    /// <summary>Adds the mark of a heavy foot that has come down on its metal.</summary>
    /// <returns>Whether there is metal below that.</returns>
    public bool AddTread(Vector3 sole)
    {
        var metal = vehicle.World.Physics.Ray(sole + Vector3.UnitY * Reach, -Vector3.UnitY, 2 * Reach, vehicle.World.Layers.Mask(MissionLayers.Vehicle));
        if (metal.Body != vehicle) return false;
        Add(metal.Point, -Vector3.UnitY, Largest, isHole: false);
        return true;
    }

    /// <summary>Adds the mark of a crash.</summary>
    /// <param name="speed">At which the two met, in metres a second.</param>
    public void Add(in Contact crash, float speed)
    {
        if (speed < SlowestCrash) return;
        var (middle, inward) = VehicleUtils.GetCollisionHitEffectCoords(crash);
        Add(middle, inward, LeastOfCrash + SizeOfSpeed * speed, isHole: false);
    }

    private void Add(Vector3 place, Vector3 inward, float size, bool isHole)
    {
        if (status is not { Info: { Kind.IsRidden: false, Prototype: not VehiclePrototype.Ship } }) return;
        var dents = status.Dents ??= [];
        size = MathF.Min(size, Largest);
        var dent = new Dent(vehicle.Transform.ToLocal(place), vehicle.Transform.DirectionToLocal(inward).Unit(), size, isHole);
        float height = status.Info.VehicleDimensions.Y;
        if (!isHole && MathF.Abs(dent.Inward.Y) < 0.7f)
            dent = dent with { Place = dent.Place.WithY(Math.Clamp(dent.Place.Y, LowestDent * height, HighestDent * height)) };
        int met = isHole ? -1 : dents.FindIndex(other => !other.IsHole && Vector3.Distance(other.Place, dent.Place) < MathF.Max(other.Size, size) / 2);
        if (met >= 0)
        {
            float larger = MathF.Max(dents[met].Size, size), smaller = MathF.Min(dents[met].Size, size);
            dents[met] = dents[met] with { Size = MathF.Min(larger + Growth * smaller, Largest) };
        }
        else
        {
            if (dents.Count == Most) dents.RemoveAt(0);
            dents.Add(dent);
        }
        Show(status);
    }

    private void Refresh(int index, bool isShown)
    {
        if (index == decals.Count) decals.Add(vehicle.Object.AddChild("Dent").Add(new Decal { IsCarried = true }));
        var decal = decals[index];
        decal.IsEnabled = isShown;
        if (!isShown) return;
        var dent = status!.Dents![index];
        decal.Image = vehicle.World.Effects.GetPicture(dent.IsHole ? "hole" : "dent");
        decal.Size = new(dent.Size, dent.Size, 2 * HalfDepth);
        (decal.Transform.LocalPosition, decal.Transform.LocalRotation) = (dent.Place + dent.Inward * Inside, Rotations.Look(dent.Inward));
    }
}
