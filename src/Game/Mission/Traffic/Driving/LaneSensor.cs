using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Traffic.Driving;

/// <summary>Free distance ahead of a car in metres; infinite without an obstacle.</summary>
/// <param name="Anything">The first thing in the way.</param>
/// <param name="Standing">The first that will not be gone soon: a red light, a waiting car, a fallen pole.</param>
/// <param name="Nuisance">The first that a driver hoots at.</param>
/// <param name="IsQueue">What stands there is a car that waits on its lane as well.</param>
public readonly record struct Sight(float Anything, float Standing, float Nuisance, bool IsQueue);

/// <summary>
/// Detects obstacles along a car's lane. Boxes that point straight ahead would stop it in every bend, for a pole on the pavement or for those who
/// wait in the other lane.
/// </summary>
public sealed class LaneSensor(VehicleContainer car, LaneWay way)
{
    private const float Thickness = 0.1f;

    /// <summary>Speed below which a vehicle stands, in metres a second.</summary>
    private const float Crawl = 1;

    private readonly Hit[] hits = new Hit[8];

    /// <param name="nose">Its place on the way.</param>
    /// <param name="brakingWay">A light that turns red nearer than this comes too late.</param>
    /// <param name="lightsUntil">Lights beyond this distance belong to a later junction.</param>
    public Sight Look(float nose, float reach, float brakingWay, float lightsUntil)
    {
        var world = car.Presenter.World;
        var (layers, box) = (world.Layers, ((CarInfo)car.Info).FullStopForwardSensor);
        var filter = new QueryFilter(MissionLayers.TrafficObstacles(layers), Except: car.Presenter.Object);
        var size = new Vector3(box.HalfExtends.X * 2, box.HalfExtends.Y * 2, Thickness);
        float anything = float.PositiveInfinity, standing = anything, nuisance = anything;
        bool isQueue = false;
        var from = car.Transform.ToWorld(Vector3.UnitZ * (car.Info.VehicleDimensions.Z / 2));
        for (float place = nose; place < nose + reach && float.IsInfinity(standing);)
        {
            float end = MathF.Min(way.StretchAt(place + 1).End, nose + reach);
            if (end <= place) return new(MathF.Min(anything, place - nose), place - nose, nuisance, isQueue);
            var to = way.At(end);
            var ahead = (to - from).Unit();
            var probe = Probe.Box(from + Vector3.UnitY * box.Offset.Y, size, Rotations.Look(ahead));
            foreach (ref readonly var hit in hits.AsSpan(0, world.Physics.SweepAll(probe, ahead, Vector3.Distance(from, to), filter, hits)))
            {
                var (thing, distance) = (hit.Collider!.Object, place - nose + hit.Distance);
                bool isLight = thing.Layer == layers[MissionLayers.TrafficStop];
                if (isLight && (Vector3.Dot(thing.Transform.Forward, ahead) < 0.5f || distance <= brakingWay)) continue;
                bool isPerson = thing.Layer == layers[MissionLayers.Player] || thing.Layer == layers[MissionLayers.People];
                anything = MathF.Min(anything, distance);
                if (isPerson || hit.Body is { IsKinematic: false }) nuisance = MathF.Min(nuisance, distance);
                bool stands = isLight ? distance < lightsUntil : !isPerson && !(hit.Body?.Velocity.Length() > Crawl);
                if (stands && distance < standing) (standing, isQueue) = (distance, hit.Body is { IsKinematic: true });
            }
            (place, from) = (end, to);
        }
        return new(anything, standing, nuisance, isQueue);
    }
}
