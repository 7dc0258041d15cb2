/*
 * Keeps the shop's street busy with a fixed stock of objects. OnCreate parks a few cars for good
 * and makes one hidden object for each car and person model; OnFrame then reuses these and creates
 * no more. UpdatePreviewObjects treats cars and people alike: it moves whatever is on its way,
 * counts down the hidden ones, and sends out the next when none is left in sight. Each
 * MovingObject holds its own goal, speed and waiting time.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Values;

namespace Halyard.Game.Global.Shop.Preview;

/// <summary>Animates the shop's set: some parked cars, and one car and one person at a time on their way. It goes on in a pause.</summary>
public sealed class PreviewObjectsMovingController : Component
{
    /// <summary>Seconds before the same one appears again.</summary>
    private static readonly RangedFloat ActivationInterval = new(10, 20);

    /// <summary>Speeds in metres a second. People keep to the speed of their clip, so that their feet do not slide.</summary>
    private static readonly RangedFloat CarSpeed = new(7, 14), WalkSpeed = new(1.25f, 1.25f);

    private MovingObject[] cars = [], people = [];

    /// <summary>Names of models.</summary>
    public required IReadOnlyList<string> Cars { get; init; }

    public required IReadOnlyList<string> NPCs { get; init; }
    public required IReadOnlyList<(Vector3 From, Vector3 To)> Roads { get; init; }
    public required IReadOnlyList<(Vector3 From, Vector3 To)> Footpaths { get; init; }
    public required IReadOnlyList<(Vector3 Place, float Yaw)> ParkingPoints { get; init; }

    private RandomSource Random => World.RandomFor(nameof(PreviewObjectsMovingController));

    protected override void OnCreate()
    {
        var free = ParkingPoints.ToList();
        // Half of the smaller count is parked: 4 points and 6 cars give 4 / 2 = 2. A used spot
        // leaves the copied list, while a model may be picked twice. If either list is empty there
        // is no round, so Pick is not called on an empty one.
        for (int left = Math.Min(free.Count, Cars.Count) / 2; left > 0; left--)
        {
            var spot = Random.Pick(free);
            free.Remove(spot);
            PreviewStreet.Put(Object, Random.Pick(Cars), spot.Place, spot.Yaw);
        }
        cars = [.. Cars.Select(Hidden)];
        people = [.. NPCs.Select(Hidden)];
        foreach (var person in people) PreviewStreet.AddActor(person.Thing);
    }

    protected override void OnFrame()
    {
        UpdatePreviewObjects(cars, Roads, CarSpeed);
        UpdatePreviewObjects(people, Footpaths, WalkSpeed);
    }

    private MovingObject Hidden(string model)
    {
        var thing = PreviewStreet.Put(Object, model, Vector3.Zero, 0);
        thing.IsActive = false;
        return new(thing);
    }

    private void UpdatePreviewObjects(MovingObject[] all, IReadOnlyList<(Vector3 From, Vector3 To)> paths, RangedFloat speed)
    {
        MovingObject? ready = null;
        bool isAnyOut = false;
        foreach (var one in all)
        {
            one.ProcessUpdate(Clock.UnscaledDelta);
            isAnyOut |= one.Thing.IsActive;
            // The lowest timer below 0 wins, so whoever has waited longest goes next, and the
            // first in the list among equals. One that arrived in this frame still has its whole
            // pause ahead and cannot win.
            if (one.ActivationTimer < (ready?.ActivationTimer ?? 0)) ready = one;
        }
        if (!isAnyOut && paths.Count > 0) ready?.PutOnStartPoint(Random.Pick(paths), speed.Random(Random), ActivationInterval.Random(Random));
    }

    private sealed class MovingObject(SceneObject thing)
    {
        private Vector3 end;
        private float speed;

        public SceneObject Thing => thing;

        /// <summary>Seconds until it may start again; below 0 it has waited that long.</summary>
        public float ActivationTimer { get; private set; }

        public void PutOnStartPoint((Vector3 From, Vector3 To) path, float speed, float pause)
        {
            (end, this.speed, ActivationTimer) = (path.To, speed, pause);
            (thing.Transform.LocalPosition, thing.Transform.LocalRotation) = (path.From, Rotations.Look(path.To - path.From));
            thing.IsActive = true;
            thing.Find<Animator>()?.SetClip("Second", "Stroll");
        }

        public void ProcessUpdate(float delta)
        {
            // The last step is left out: at 10 m/s and 0.02 s a car vanishes once it is within 0.2
            // m of its end, so it cannot overshoot. The timer runs only while the object is
            // hidden.
            var way = end - thing.Transform.LocalPosition;
            if (!thing.IsActive) ActivationTimer -= delta;
            else if (way.Length() <= speed * delta) thing.IsActive = false;
            else thing.Transform.LocalPosition += way.Unit() * speed * delta;
        }
    }
}
