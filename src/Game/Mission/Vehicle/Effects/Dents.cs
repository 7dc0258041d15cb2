using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Mission.Vehicle.Effects;

/// <summary>A dent or a bullet hole in a vehicle.</summary>
/// <param name="Place">Its middle, in the vehicle's own space.</param>
/// <param name="Inward">Direction into the metal, in the same space.</param>
/// <param name="Size">Metres across.</param>
/// <param name="IsHole">Whether a bullet has made it.</param>
/// <param name="Depth">Metres by which the metal has given way.</param>
/// <param name="Reach">Metres below the surface from which on nothing has moved.</param>
public readonly record struct Dent(Vector3 Place, Vector3 Inward, float Size, bool IsHole, float Depth = 0, float Reach = 0);

/// <summary>
/// Dents and bullet holes in a vehicle of sheet metal: the renderer deforms its surface by the dents, and holes are decals that go along with it. Its status
/// remembers them for whoever holds the vehicle next.
/// </summary>
internal sealed class Dents(VehiclePresenter presenter)
{
    private const int MostHoles = 12;

    /// <summary>Metres across of a bullet hole, of the largest dent and of what a heavy foot leaves.</summary>
    private const float HoleSize = 0.14f, Largest = 3.6f, TreadSize = 1.1f;

    /// <summary>Metres across of the dent by a blow without force and by a crash without speed, and what damage and metres a second add.</summary>
    private const float LeastOfBlow = 0.3f, SizeOfDamage = 0.0055f, LeastOfCrash = 0.5f, SizeOfSpeed = 0.12f;

    /// <summary>Depth of a dent by a blow as a share of its size, and metres that each metre a second of a crash adds.</summary>
    private const float DepthOfBlow = 0.12f, DepthOfSpeed = 0.019f;

    /// <summary>Slowest crash in metres a second that leaves a dent.</summary>
    private const float SlowestCrash = 3;

    /// <summary>Size of a dent compared with how much of the vehicle runs into the other thing, and metres that are added to that.</summary>
    private const float Breadth = 1.9f, Rim = 0.6f;

    /// <summary>
    /// Deepest dents in metres at an end of the vehicle, in a side, where people sit right behind the metal, and in the roof, which must stay above their heads.
    /// </summary>
    private const float DeepestEnd = 0.5f, DeepestSide = 0.2f, DeepestRoof = 0.1f;

    /// <summary>Share of the metal before a wheel that can be pressed together, and the least and most metres of metal that move.</summary>
    private const float Compressible = 0.8f, LeastReach = 0.3f, MostReach = 0.9f;

    /// <summary>What is left of the depth in a vehicle that presses others flat.</summary>
    private const float HeavyShare = 0.2f;

    /// <summary>
    /// Metres from where the hull is solid to the middle of what a mark covers, and half of that: the metal that one sees lies deeper where it is round. Whoever
    /// leans on it stays clean.
    /// </summary>
    private const float Inside = 0.2f, HalfDepth = 0.3f;

    /// <summary>Shares of the vehicle's height between which a dent in its side lies: above them are the windows.</summary>
    private const float LowestDent = 0.32f, HighestDent = 0.46f;

    /// <summary>Metres by which a lamp is pushed in that breaks, and the share of a dent's radius from which on its depth fades.</summary>
    private const float BrokenDepth = 0.045f, Flat = 0.25f;

    /// <summary>Cosine to the vertical from which on a blow comes from above or below.</summary>
    private const float Upright = 0.7f;

    /// <summary>Speed in metres a second above which springs no longer help, so that a landing bends it more and more.</summary>
    private const float HardLanding = 10;

    /// <summary>Part of half its length from the middle on which a landing bends one end alone, and how deep the tail is bent compared with the nose.</summary>
    private const float OneEnd = 0.3f, TailShare = 0.6f;

    /// <summary>Share of its size and depth that a new dent adds to one that it meets.</summary>
    private const float Growth = 0.35f;

    /// <summary>Metres before and behind the point of a hit within which the metal is searched for.</summary>
    private const float Reach = 1.5f;

    private readonly Body vehicle = presenter.Body;
    private readonly List<Decal> decals = [];
    private VehicleStatus? status;

    /// <summary>Shows what has happened to a vehicle so far.</summary>
    /// <param name="shown">None while nobody uses the body.</param>
    public void Show(VehicleStatus? shown)
    {
        status = shown;
        int holes = 0, dents = 0;
        if (status is { IsAlive: true, Dents: { } marks })
        {
            foreach (var mark in marks)
                if (mark.IsHole) ShowHole(holes++, mark);
                else ShowDent(dents++, mark);
        }
        for (; holes < decals.Count; holes++) decals[holes].IsEnabled = false;
        var look = presenter.Model.Renderer.Values;
        if (dents == 0 && look.Find(LookNames.DentedParts) == null) return;
        look.Set(LookNames.DentedParts, dents == 0 ? 0 : MaskOfSheetMetal(presenter.Model.Renderer.Model!));
        for (; dents < LookNames.MostDents; dents++) look.Set(LookNames.Dents[dents], Vector4.Zero);
        presenter.Model.Lights?.Break(IsBroken);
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
        if (metal.Body != vehicle) return;
        if (isShot) Add(new(metal.Point, -metal.Normal, HoleSize, IsHole: true));
        else if (LeastOfBlow + SizeOfDamage * hit.Damage is var size) Add(new(metal.Point, -metal.Normal, size, IsHole: false, DepthOfBlow * size));
    }

    /// <summary>Adds the mark of a heavy foot that has come down on its metal.</summary>
    /// <returns>Whether there is metal below that.</returns>
    public bool AddTread(Vector3 sole)
    {
        var metal = vehicle.World.Physics.Ray(sole + Vector3.UnitY * Reach, -Vector3.UnitY, 2 * Reach, vehicle.World.Layers.Mask(MissionLayers.Vehicle));
        if (metal.Body != vehicle) return false;
        Add(new(metal.Point, -Vector3.UnitY, TreadSize, IsHole: false, DeepestRoof));
        return true;
    }

    /// <summary>Adds the mark of a crash.</summary>
    /// <param name="speed">At which the two met, in metres a second.</param>
    public void Add(in Contact crash, float speed)
    {
        if (speed < SlowestCrash) return;
        var (middle, inward) = VehicleUtils.GetCollisionHitEffectCoords(crash);
        float depth = DepthOfSpeed * (speed - SlowestCrash / 2);
        if (Vector3.Dot(inward, vehicle.Transform.Up) > Upright)
        {
            Land(vehicle.Transform.ToLocal(middle), speed, depth);
            return;
        }
        var (shift, breadth) = FindOverlap(crash.Other.Bounds, middle, inward);
        float size = MathF.Min(Breadth * breadth + Rim, LeastOfCrash + SizeOfSpeed * speed);
        // Halfway between where both touched first and the middle of what ran into the other, so it is seldom even.
        Add(new(middle + shift / 2, inward, size, IsHole: false, depth));
    }

    /// <summary>Bends the ends of a vehicle that has come down on its belly, where the metal reaches furthest beyond the wheels; the heavy nose most.</summary>
    /// <param name="place">Where it has touched the ground, in its own space. If that lies near an end, the other one stays whole.</param>
    private void Land(Vector3 place, float speed, float depth)
    {
        depth *= MathF.Max(1, speed / HardLanding);
        float half = status?.Info.VehicleDimensions.Z / 2 ?? 0;
        foreach (int end in (ReadOnlySpan<int>)[1, -1])
        {
            if (end * place.Z < -OneEnd * half) continue;
            var (bumper, inward) = (vehicle.Transform.ToWorld(new(place.X, 0, end * half)), vehicle.Transform.DirectionToWorld(new Vector3(0, 0.6f, -0.8f * end)));
            Add(new(bumper, inward, LeastOfCrash + SizeOfSpeed * speed, IsHole: false, end > 0 ? depth : depth * TailShare));
        }
    }

    /// <summary>How much of the vehicle's width or length lies before another thing, and the way from a place to the middle of that.</summary>
    private (Vector3 Shift, float Breadth) FindOverlap(in Box other, Vector3 place, Vector3 inward)
    {
        var transform = vehicle.Transform;
        var size = status?.Info.VehicleDimensions ?? Vector3.Zero;
        bool isEnd = MathF.Abs(Vector3.Dot(inward, transform.Forward)) > MathF.Abs(Vector3.Dot(inward, transform.Right));
        var along = isEnd ? transform.Right : transform.Forward;
        float half = (isEnd ? size.X : size.Z) / 2, middle = Vector3.Dot(other.Centre - transform.Position, along);
        float reach = Vector3.Dot(other.Size / 2, Vector3.Abs(along)), from = MathF.Max(middle - reach, -half), to = MathF.Min(middle + reach, half);
        return (along * ((from + to) / 2 - Vector3.Dot(place - transform.Position, along)), MathF.Max(0, to - from));
    }

    /// <param name="mark">In the world's space.</param>
    private void Add(Dent mark)
    {
        if (status is not { Info: { Kind.IsRidden: false, Prototype: not VehiclePrototype.Ship } }) return;
        var marks = status.Dents ??= [];
        mark = mark with { Place = vehicle.Transform.ToLocal(mark.Place), Inward = vehicle.Transform.DirectionToLocal(mark.Inward).Unit() };
        if (mark.IsHole) MakeRoom(marks, isHole: true, MostHoles);
        else
        {
            mark = Bound(mark);
            int met = marks.FindIndex(other => !other.IsHole && Vector3.Dot(other.Inward, mark.Inward) > 0.5f
                && Vector3.Distance(other.Place, mark.Place) < MathF.Max(other.Size, mark.Size) / 2);
            if (met >= 0)
            {
                var (larger, smaller) = marks[met].Depth > mark.Depth ? (marks[met], mark) : (mark, marks[met]);
                mark = Bound(larger with { Size = larger.Size + Growth * smaller.Size, Depth = larger.Depth + Growth * smaller.Depth });
                marks.RemoveAt(met);
            }
            else MakeRoom(marks, isHole: false, LookNames.MostDents);
        }
        marks.Add(mark);
        Show(status);
    }

    /// <summary>Drops the oldest mark of a kind where there are too many.</summary>
    private static void MakeRoom(List<Dent> marks, bool isHole, int most)
    {
        int count = 0;
        foreach (var mark in marks) count += mark.IsHole == isHole ? 1 : 0;
        if (count >= most) marks.RemoveAt(marks.FindIndex(mark => mark.IsHole == isHole));
    }

    /// <summary>Keeps a dent off wheels, windows and people.</summary>
    private Dent Bound(Dent dent)
    {
        var info = status!.Info;
        bool isUpright = MathF.Abs(dent.Inward.Y) >= Upright, isSide = !isUpright && MathF.Abs(dent.Inward.X) > MathF.Abs(dent.Inward.Z);
        float height = info.VehicleDimensions.Y, size = MathF.Min(dent.Size, Largest), reach = MostReach;
        float deepest = dent.Inward.Y < -Upright ? DeepestRoof : isSide || isUpright ? DeepestSide : DeepestEnd;
        if (!isUpright)
        {
            dent = dent with { Place = dent.Place.WithY(Math.Clamp(dent.Place.Y, LowestDent * height, HighestDent * height)) };
            var model = presenter.Model.Renderer.Model!;
            var ahead = dent.Inward.Flat().Unit();
            foreach (var part in model.Parts)
            {
                if (!part.Name.StartsWith("Wheel", StringComparison.Ordinal)) continue;
                float radius = part.Levels[0].Bounds.Size.Y / 2;
                var to = model.RestPose()[part.Node].Translation - dent.Place;
                if (!isSide) reach = Vector3.Dot(to, ahead) - radius is > 0 and var room ? MathF.Min(reach, room) : reach;
                else if (Vector3.Dot(to, ahead) < height / 2) size = MathF.Min(size, 2 * MathF.Max(MathF.Abs(to.Z) - radius, LeastReach));
            }
            reach = MathF.Max(reach, LeastReach);
        }
        float depth = dent.Depth * (info.CrushingDamage > 1 ? HeavyShare : 1);
        return dent with { Size = size, Reach = reach, Depth = MathF.Min(depth, MathF.Min(deepest, Compressible * reach)) };
    }

    /// <summary>Whether a lamp is so deep in a dent that the shader has put it out.</summary>
    private bool IsBroken(Vector3 lamp)
    {
        if (status is not { IsAlive: true, Dents: { } marks }) return false;
        foreach (var dent in marks)
        {
            if (dent.IsHole) continue;
            var to = lamp - dent.Place;
            float within = Vector3.Dot(to, dent.Inward), aside = (to - dent.Inward * within).Length() / (dent.Size / 2);
            float share = 1 - Numbers.SmoothStep(0, 1, (aside - Flat) / (1 - Flat));
            if (dent.Depth * share * (1 - Math.Clamp(within / dent.Reach, 0, 1)) > BrokenDepth) return true;
        }
        return false;
    }

    private void ShowHole(int index, Dent hole)
    {
        if (index == decals.Count) decals.Add(vehicle.Object.AddChild("Hole").Add(new Decal { IsCarried = true }));
        var decal = decals[index];
        decal.IsEnabled = true;
        decal.Image = vehicle.World.Effects.GetPicture("hole");
        decal.Size = new(hole.Size, hole.Size, 2 * HalfDepth);
        (decal.Transform.LocalPosition, decal.Transform.LocalRotation) = (hole.Place + hole.Inward * Inside, Rotations.Look(hole.Inward));
    }

    private void ShowDent(int index, Dent dent)
    {
        var look = presenter.Model.Renderer.Values;
        look.Set(LookNames.Dents[index], new Vector4(dent.Place, dent.Size / 2));
        look.Set(LookNames.DentPushes[index], new Vector4(dent.Inward * dent.Depth, dent.Reach));
    }

    /// <summary>The body and its doors, which give way, while wheels still have to turn.</summary>
    private static int MaskOfSheetMetal(Model model)
    {
        int mask = 0;
        for (int i = 0; i < Math.Min(model.Parts.Length, 24); i++)
            if (model.Parts[i].Name is "Body" or "DoorFL" or "DoorFR") mask |= 1 << i;
        return mask;
    }
}
