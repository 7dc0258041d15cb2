using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Common.Values;

namespace Halyard.Game.Mission.Things.Flocks;

public enum FlockState { ReadyForSpawn = -1, Idle = 0, Run = 1 }

/// <summary>A flock of boids: it rests until the hero comes, then moves from anchor to anchor by cohesion, alignment and separation.</summary>
internal sealed class Flock3D(FlockKind kind) : Component
{
    private const int MostAnimals = 20;
    private const float CheckNextAnchorDelay = 10;

    /// <summary>The poses of a beat of the wings, there and back.</summary>
    private static readonly int[] Beat = [0, 1, 2, 1];

    private readonly Animal[] animals = new Animal[MostAnimals];
    private PiecesRenderer? idle;
    private PiecesRenderer[] running = [];
    private FlockSpawn? flockSpawn;
    private int count, currentAnchorIndex;
    private double nextTimeCheckAnchor;

    public FlockState CurrentState { get; private set; } = FlockState.ReadyForSpawn;
    public FlockPrototype Prototype => kind.Prototype;

    /// <summary>Whether the camera looks into the water from above, where the colours that divers see from afar would glare.</summary>
    public bool IsSeenFromAir { get; set; }

    public Vector3 FlockWorldCenter => count > 0 ? animals[0].Position : Vector3.Zero;
    public ReadOnlySpan<Animal> Animals => animals.AsSpan(0, count);

    public void Spawn(FlockSpawn spawn, RandomSource random)
    {
        if (idle == null) (idle, running) = (AddRenderer(kind.IdleModel), Array.ConvertAll(kind.RunModels, AddRenderer));
        (flockSpawn, spawn.Occupied, CurrentState) = (spawn, true, FlockState.Idle);
        (currentAnchorIndex, nextTimeCheckAnchor) = (0, Clock.Now + CheckNextAnchorDelay);
        count = Math.Min(spawn.SpawnPositions.Length, MostAnimals);
        for (int i = 0; i < count; i++)
        {
            var (position, rotation) = spawn.SpawnPositions[i];
            ref var animal = ref animals[i];
            animal = new() { Position = position, Rotation = rotation, Size = kind.StartSize.Random(random), Phase = random.Next() };
            Limit(ref animal, spawn.Heights);
        }
        Draw(0);
    }

    public void Release()
    {
        flockSpawn?.Occupied = false;
        (flockSpawn, count, CurrentState) = (null, 0, FlockState.ReadyForSpawn);
        Draw(0);
    }

    /// <param name="eye">The camera's position, from which nothing may hide the hero.</param>
    public void UpdateProcess(Vector3 playerPos, Vector3 playerVel, Vector3 eye)
    {
        if (flockSpawn is not { } spawn) return;
        if (count == 0) Release();
        else if (CurrentState == FlockState.Run) Run(spawn, playerPos, Clock.Delta);
        else if (spawn.ScareBound.Contains(playerPos))
        {
            CurrentState = FlockState.Run;
            foreach (ref var animal in animals.AsSpan(0, count))
                animal.Velocity = (spawn.Anchors[0].Centre - animal.Position).Unit() * (playerVel.Length() + kind.MaxSpeed);
        }
        if (kind.ViewRoom > 0)
            foreach (ref var animal in animals.AsSpan(0, count)) ClearView(ref animal, eye, playerPos);
        Draw(Clock.Delta);
    }

    /// <summary>Moves an animal aside that would come between the camera and the hero. It stays at its height, which water and ground limit.</summary>
    private void ClearView(ref Animal animal, Vector3 eye, Vector3 hero)
    {
        var line = hero - eye;
        float along = Math.Clamp(Vector3.Dot(animal.Position - eye, line) / Math.Max(line.LengthSquared(), 0.01f), 0, 1);
        var away = animal.Position - (eye + along * line);
        float room = kind.ViewRoom + animal.Size * kind.HalfLength, square = room * room - away.Y * away.Y;
        if (square <= 0 || away.Flat().LengthSquared() >= square) return;
        var aside = away.Flat() == Vector3.Zero ? Vector3.UnitX : away.Flat().Unit();
        animal.Position += aside * MathF.Sqrt(square) - away.Flat();
    }

    /// <summary>Keeps an animal from its feet or belly to its back within the heights of its place.</summary>
    private void Limit(ref Animal animal, RangedFloat heights)
        => animal.Position.Y = Math.Max(heights.MinValue, Math.Min(animal.Position.Y, heights.MaxValue - animal.Size * kind.Height));

    private void Run(FlockSpawn spawn, Vector3 playerPos, float delta)
    {
        var anchor = spawn.Anchors[currentAnchorIndex];
        if (Clock.Now > nextTimeCheckAnchor && anchor.Contains(FlockWorldCenter))
            (nextTimeCheckAnchor, currentAnchorIndex) = (Clock.Now + CheckNextAnchorDelay, (currentAnchorIndex + 1) % spawn.Anchors.Length);
        float share = Numbers.Approach(1 / kind.TurnSpeed, delta);
        for (int i = 0; i < count; i++)
        {
            ref var animal = ref animals[i];
            var target = FlockingVelocity(i, playerPos);
            if (!anchor.Contains(animal.Position)) target = (target + anchor.Centre - animal.Position).ClampLength(kind.MaxSpeed);
            // Between two opposite velocities lies a halt, so the least speed holds for the result too.
            animal.Velocity = AtLeastMinSpeed(Vector3.Lerp(animal.Velocity, AtLeastMinSpeed(target), share));
            animal.Position += animal.Velocity * delta;
            Limit(ref animal, spawn.Heights);
            if (animal.Velocity != Vector3.Zero) animal.Rotation = Rotations.Look(animal.Velocity.WithY(animal.Velocity.Y / 2));
        }
    }

    private Vector3 AtLeastMinSpeed(Vector3 velocity)
        => velocity.LengthSquared() < kind.MinSpeed * kind.MinSpeed ? velocity.Unit() * kind.MinSpeed : velocity;

    /// <summary>
    /// The velocity that the flock gives an animal. The hero only repels: counted as a neighbour, he would draw it to the world's origin.
    /// </summary>
    private Vector3 FlockingVelocity(int index, Vector3 playerPos)
    {
        var own = animals[index];
        Vector3 offsets = default, velocities = default, repulsion = default;
        int neighbours = 0, tooNear = 0;
        for (int i = 0; i < count; i++)
        {
            var away = own.Position - animals[i].Position;
            if (i == index || away.LengthSquared() >= kind.CohesionRadius * kind.CohesionRadius) continue;
            (offsets, velocities, neighbours) = (offsets - away, velocities + animals[i].Velocity, neighbours + 1);
            Repel(away);
        }
        if (Vector3.Distance(own.Position, playerPos) < kind.CohesionPlayerRadius) Repel(own.Position - playerPos);
        var separation = Mean(repulsion, tooNear) * kind.SeparationCoefficient;
        var together = neighbours == 0
            ? own.Velocity : Mean(offsets, neighbours) * kind.CohesionCoefficient + Mean(velocities, neighbours) * kind.AlignmentCoefficient;
        return (together + separation).ClampLength(kind.MaxSpeed);

        void Repel(Vector3 away)
        {
            float square = away.LengthSquared();
            if (square > 0 && square < kind.SeparationDistance * kind.SeparationDistance)
                (repulsion, tooNear) = (repulsion + away / square, tooNear + 1);
        }
    }

    private Vector3 Mean(Vector3 sum, int of) => of > 0 ? (sum / of).ClampLength(kind.MaxSpeed) : Vector3.Zero;

    private PiecesRenderer AddRenderer(string model)
        => Object.Add(new PiecesRenderer { Model = World.Models.Get(model), Pieces = new PiecesRenderer.Piece[MostAnimals] });

    private void Draw(float delta)
    {
        if (idle == null) return;
        idle.Count = 0;
        foreach (var renderer in running) renderer.Count = 0;
        foreach (ref readonly var animal in Animals)
        {
            bool glides = Prototype == FlockPrototype.Bird && animal.Velocity.Y < -1;
            int pose = glides ? 1 : Beat[(int)((Clock.Now * kind.BeatsPerSecond + animal.Phase) % 1 * Beat.Length)];
            bool rests = CurrentState == FlockState.Idle;
            var renderer = rests && Prototype == FlockPrototype.Bird ? idle : running[pose];
            var rotation = rests ? animal.Rotation * Rotations.Yaw(LookAround(animal.Phase)) : animal.Rotation;
            renderer.Pieces[renderer.Count++]
                = new(Rotations.Compose(animal.Position, rotation, new(animal.Size)), animal.Velocity * delta, IsSeenFromAir ? kind.TintFromAir : kind.Tint);
        }
    }

    /// <summary>Degrees by which a resting animal has turned: a quick turn to and fro, with long rests between.</summary>
    private float LookAround(float phase) => 25 * Math.Clamp(6 * (float)Math.Sin(Clock.Now * (0.5 + phase / 2) + phase * 40), -1, 1);

    internal struct Animal
    {
        public Vector3 Position, Velocity;
        public Quaternion Rotation;
        public float Size;

        /// <summary>The animal's place in the beat, from 0 to 1, which keeps it out of step with the others.</summary>
        public float Phase;
    }
}
