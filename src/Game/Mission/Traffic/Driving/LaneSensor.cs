using System.Numerics;
using System.Runtime.CompilerServices;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Traffic.Driving;

/// <summary>Free distance ahead of a car in metres; infinite without an obstacle.</summary>
/// <param name="Anything">The first thing in the way.</param>
/// <param name="Standing">The first that will not be gone soon: a red light, a waiting car, a fallen pole.</param>
/// <param name="Nuisance">The first that a driver hoots at.</param>
/// <param name="Obstacle">What the first standing thing is.</param>
public readonly record struct Sight(float Anything, float Standing, float Nuisance, Obstacle Obstacle);

/// <summary>
/// What a car stands before: nothing that lasts, a red light, a car that waits on its lane as well, a driver who stands there otherwise and means to get away, or
/// something that will not go by itself.
/// </summary>
public enum Obstacle { None, Light, Queue, Driver, Block }

/// <summary>
/// Detects obstacles along a car's lane. Boxes that point straight ahead would stop it in every bend, for a pole on the pavement or for those who
/// wait in the other lane.
/// </summary>
public sealed class LaneSensor(VehicleContainer car, LaneWay way)
{
    private const float Thickness = 0.1f;

    /// <summary>Height in metres above the road from which it detects whoever lies there.</summary>
    private const float Lowest = 0.08f;

    /// <summary>Metres beside the lane within which a driver minds the hero's steps, and the seconds that he thinks them ahead.</summary>
    private const float Verge = 2.5f, StepSeconds = 1;

    /// <summary>Speed below which a vehicle stands, in metres a second.</summary>
    private const float Crawl = 1;

    /// <summary>Cosine between the lane and a car up to which that stands against it, and in no queue.</summary>
    private const float Against = -0.5f;

    private static readonly Sight Clear = new(float.PositiveInfinity, float.PositiveInfinity, float.PositiveInfinity, Obstacle.None);

    private Sight sight;

    /// <summary>Mass in kilograms below which a thing that lies about is no obstacle.</summary>
    public float LightestObstacle { get; set; }

    /// <param name="nose">Its place on the way.</param>
    /// <param name="brakingWay">A light that turns red nearer than this comes too late.</param>
    /// <param name="lightsUntil">Lights beyond this distance belong to a later junction.</param>
    /// <param name="mindsHero">Whether the hero is so near that his steps beside the lane matter.</param>
    public Sight Look(float nose, float reach, float brakingWay, float lightsUntil, bool mindsHero)
    {
        var layers = car.Presenter.World.Layers;
        var box = ((CarInfo)car.Info).FullStopForwardSensor;
        float bottom = box.Offset.Y - box.HalfExtends.Y;
        sight = Clear;
        var from = car.Transform.ToWorld(Vector3.UnitZ * (car.Info.VehicleDimensions.Z / 2));
        for (float place = nose; place < nose + reach && float.IsInfinity(sight.Standing);)
        {
            float end = MathF.Min(way.StretchAt(place + 1).End, nose + reach);
            if (end <= place) return sight with { Anything = MathF.Min(sight.Anything, place - nose), Standing = place - nose };
            var to = way.At(end);
            Scan(bottom, bottom + 2 * box.HalfExtends.Y, MissionLayers.TrafficObstacles(layers));
            // Kerbs, grids and litter are low as well, so there only people and vehicles count.
            Scan(Lowest, bottom, MissionLayers.Moving(layers));
            if (mindsHero) Scan(bottom, bottom + 2 * box.HalfExtends.Y, layers.Mask(MissionLayers.Player), Verge);
            (place, from) = (end, to);

            void Scan(float low, float high, LayerMask seen, float beside = 0)
            {
                var ahead = (to - from).Unit();
                var size = new Vector3((box.HalfExtends.X + beside) * 2, high - low, Thickness);
                var probe = Probe.Box(from + Vector3.UnitY * ((low + high) / 2), size, Rotations.Look(ahead));
                var room = default(Hits);
                Span<Hit> hits = room;
                int count = car.Presenter.World.Physics.SweepAll(probe, ahead, Vector3.Distance(from, to), new(seen, Except: car.Presenter.Object), hits);
                foreach (ref readonly var hit in hits[..count])
                    if (beside == 0 || StepsInto(hit, from, ahead, box.HalfExtends.X)) Note(hit, ahead, place - nose + hit.Distance, brakingWay, lightsUntil);
            }
        }
        return sight;
    }

    /// <summary>Whether somebody beside the lane is about to be on it.</summary>
    private static bool StepsInto(in Hit hit, Vector3 from, Vector3 ahead, float halfWidth)
    {
        if (hit.Body is not { } walker) return false;
        var aside = (walker.Transform.Position - from).Along(ahead).Flat();
        return Vector3.Dot(walker.Velocity, -aside.Unit()) * StepSeconds > aside.Length() - halfWidth;
    }

    private void Note(in Hit hit, Vector3 ahead, float distance, float brakingWay, float lightsUntil)
    {
        var (thing, layers) = (hit.Collider!.Object, car.Presenter.World.Layers);
        bool isLight = thing.Layer == layers[MissionLayers.TrafficStop];
        if (hit.Body is { IsKinematic: false } litter && litter.Mass < LightestObstacle && thing.Layer == layers[MissionLayers.Prop]) return;
        if (isLight && (Vector3.Dot(thing.Transform.Forward, ahead) < 0.5f || distance <= brakingWay)) return;
        bool isPerson = thing.Layer == layers[MissionLayers.Player] || thing.Layer == layers[MissionLayers.People];
        bool stands = isLight ? distance < lightsUntil : !isPerson && !(hit.Body?.Velocity.Length() > Crawl);
        sight = sight with { Anything = MathF.Min(sight.Anything, distance) };
        if (isPerson || hit.Body is { IsKinematic: false }) sight = sight with { Nuisance = MathF.Min(sight.Nuisance, distance) };
        if (!stands || distance >= sight.Standing) return;
        sight = sight with { Standing = distance, Obstacle = isLight ? Obstacle.Light : KindOf(hit, ahead) };
    }

    private Obstacle KindOf(in Hit hit, Vector3 ahead)
    {
        if (hit.Body is not { } body || car.Depot.Find(RuntimeIDUtils.OwnerOf(hit.Collider)) is not { Status.HasDriver: true } other) return Obstacle.Block;
        // Two who stand nose to nose would wait for each other.
        return body.IsKinematic && Vector3.Dot(other.Transform.Forward, ahead) > Against ? Obstacle.Queue : Obstacle.Driver;
    }

    [InlineArray(8)]
    private struct Hits
    {
        private Hit first;
    }
}
