using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common;

namespace Halyard.Game.Mission.Location.Ambient;

/// <summary>A railway line with a train on each track, which goes to and fro and stops at every platform.</summary>
public sealed class Railway : Component
{
    public const string CarriageModel = "city/metro_train";

    private const int Carriages = 3;

    /// <summary>Metres from one carriage to the next, and from a train's middle to its ends.</summary>
    private const float Spacing = 11, HalfTrain = Carriages * Spacing / 2;

    /// <summary>Mean speed in metres a second between two platforms, and seconds at each.</summary>
    private const float MeanSpeed = 13, Rest = 9;

    private static readonly Vector3 Size = new(2.5f, 3, 10.6f);

    private Train[] trains = [];

    /// <summary>The rails' middle on each track, from the same end of the line.</summary>
    public required Vector3[][] Tracks { get; init; }

    /// <summary>The middles of the platforms.</summary>
    public required Vector3[] Platforms { get; init; }

    /// <summary>The middle of the train nearest to a place, and its speed in metres a second.</summary>
    public (Vector3 Place, float Speed) NearestTo(Vector3 place)
    {
        var nearest = trains[0];
        foreach (var train in trains)
            if (Vector3.DistanceSquared(train.Middle, place) < Vector3.DistanceSquared(nearest.Middle, place)) nearest = train;
        return (nearest.Middle, nearest.Speed);
    }

    protected override void OnCreate() => trains = [.. Tracks.Select((track, i) => new Train(track, FindStops(track), i, AddCarriages()))];

    protected override void OnStep()
    {
        foreach (var train in trains) train.Move(Clock.Now, Clock.Delta);
    }

    private float[] FindStops(Vector3[] track)
    {
        float length = LengthOf(track);
        return [.. Platforms.Select(platform => Math.Clamp(AlongTo(track, platform), HalfTrain, length - HalfTrain)).Order()];
    }

    private Body[] AddCarriages() => [.. Enumerable.Range(0, Carriages).Select(_ =>
    {
        var carriage = Object.AddChild("Carriage");
        carriage.Layer = World.Layers[MissionLayers.Furniture];
        carriage.Add(new ModelRenderer { Model = World.Models.Get(CarriageModel) });
        carriage.Add(new BoxCollider { Centre = Vector3.UnitY * (Size.Y / 2 + 0.15f), Size = Size });
        return carriage.Add(new Body { IsKinematic = true });
    })];

    private static float LengthOf(Vector3[] track)
    {
        float length = 0;
        for (int i = 1; i < track.Length; i++) length += Vector3.Distance(track[i - 1], track[i]);
        return length;
    }

    private static float AlongTo(Vector3[] track, Vector3 place)
    {
        int nearest = 0;
        for (int i = 1; i < track.Length; i++)
            if (Vector3.DistanceSquared(track[i], place) < Vector3.DistanceSquared(track[nearest], place)) nearest = i;
        return LengthOf(track[..(nearest + 1)]);
    }

    private static Vector3 PointAt(Vector3[] track, float metres)
    {
        int i = 1;
        for (; i < track.Length - 1 && Vector3.Distance(track[i - 1], track[i]) is var piece && metres > piece; i++) metres -= piece;
        return track[i - 1] + (track[i] - track[i - 1]).Unit() * metres;
    }

    private sealed class Train(Vector3[] track, float[] stops, int number, Body[] carriages)
    {
        private float middle;
        private bool isOnTrack;

        public Vector3 Middle => carriages[carriages.Length / 2].Transform.Position;

        public float Speed { get; private set; }

        public void Move(double now, float delta)
        {
            float before = middle;
            middle = MiddleAt(now);
            Speed = MathF.Abs(middle - before) / MathF.Max(delta, 0.001f);
            for (int i = 0; i < carriages.Length; i++)
            {
                float at = middle + (i - (carriages.Length - 1) / 2f) * Spacing;
                Vector3 back = PointAt(track, at - Spacing / 3), front = PointAt(track, at + Spacing / 3);
                var (place, rotation) = ((back + front) / 2, Rotations.Look(front - back));
                if (isOnTrack)
                {
                    carriages[i].MovePosition(place);
                    carriages[i].MoveRotation(rotation);
                }
                else carriages[i].Transform.Place(place, rotation);
            }
            isOnTrack = true;
        }

        /// <summary>Where the timetable has it: there from stop to stop, and back.</summary>
        private float MiddleAt(double now)
        {
            float whole = 2 * ((stops[^1] - stops[0]) / MeanSpeed + (stops.Length - 1) * Rest);
            // The trains begin at opposite ends.
            float time = (float)((now + number * whole / 2) % whole);
            for (int i = 0; ; i = (i + 1) % (2 * (stops.Length - 1)))
            {
                float from = StopAt(i), to = StopAt(i + 1), ride = MathF.Abs(to - from) / MeanSpeed;
                if (time < Rest) return from;
                if (time < Rest + ride) return Numbers.SmoothStep(from, to, (time - Rest) / ride);
                time -= Rest + ride;
            }
        }

        private float StopAt(int number) => stops[number < stops.Length ? number : 2 * (stops.Length - 1) - number];
    }
}
