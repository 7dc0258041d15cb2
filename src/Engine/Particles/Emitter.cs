using System.Numerics;
using System.Runtime.CompilerServices;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;

namespace Halyard.Engine.Particles;

/// <summary>
/// A running particle emitter: spawns, moves and removes particles of one kind. What can differ between copies of an effect is set here; the rest
/// stands in the plan.
/// </summary>
public sealed class Emitter
{
    /// <summary>Speed in metres a second below which a particle comes to rest instead of bouncing.</summary>
    private const float SlowestBounce = 0.4f;

    /// <summary>Fraction of its tangential speed that a particle keeps in a bounce.</summary>
    private const float Slide = 0.6f;

    /// <summary>Distance to the ground, in metres, beyond which nothing is left lying there.</summary>
    private const float DeepestFall = 4;

    /// <summary>The least Y of a normal for a surface to count as a floor and not as a wall.</summary>
    private const float LeastFloor = 0.6f;

    /// <summary>Particles for which there is room at first. Few copies of an effect ever show as many as they may.</summary>
    private const int FirstRoom = 16;

    private readonly EmitterPlan plan;
    private readonly ParticleRenderer? sprites;
    private readonly PiecesRenderer? pieces;
    private Particle[] particles;
    private Flight[] flights;
    private readonly RandomSource random;
    private readonly PhysicsSpace physics;
    private readonly PictureSpace picture;
    private readonly LayerMask solids;
    private readonly float[] growth = new float[EmitterPlan.Steps];
    private Matrix4x4 place = Matrix4x4.Identity;
    private Vector3 lastPlace;
    private double time;
    private float owed;

    /// <summary>Height of the water's surface, at which bubbles burst.</summary>
    private float surface = float.PositiveInfinity;

    private int count;
    private bool isRunning;
    private bool loops;

    /// <summary>State of a particle that the renderer does not need.</summary>
    private struct Flight
    {
        public Vector3 Velocity;

        /// <summary>Age from 0 to 1, and the rate at which it grows.</summary>
        public float Age, Pace;
        public float Size, Spin;

        /// <summary>Height of the ground below the particle. Each has its own, since one copy of an effect may be shown at many places.</summary>
        public float Ground;
    }

    /// <param name="plan">As it was written.</param>
    /// <param name="owner">Gets the renderer.</param>
    /// <param name="solids">What pieces bounce off.</param>
    /// <param name="nearer">See <see cref="ParticleRenderer.Nearer"/>.</param>
    internal Emitter(EmitterPlan plan, SceneObject owner, LayerMask solids, float nearer)
    {
        (this.plan, this.solids, random) = (plan, solids, owner.World.RandomFor(nameof(Particles)));
        (physics, picture) = (owner.World.Physics, owner.World.Picture);
        int room = Math.Min(plan.Most, FirstRoom);
        (particles, flights) = (new Particle[room], new Flight[room]);
        Reset(1);
        if (plan.Piece != null) pieces = owner.Add(new PiecesRenderer { Model = plan.Piece, Pieces = new PiecesRenderer.Piece[room] });
        else sprites = owner.Add(plan.MakeRenderer(particles, nearer));
    }

    public string Name => plan.Name;
    public int Count => count;

    public Span Life { get; set; }
    public Span Speed { get; set; }
    public Span Size { get; set; }
    public float PerMetre { get; set; }
    public EmitterShape Shape { get; set; }

    /// <summary>Acceleration of all particles in metres a second squared, in local space if they are local.</summary>
    public Vector3 Force { get; set; }

    /// <summary>Whether particles move along with the object.</summary>
    public bool IsLocal => plan.IsLocal;

    /// <summary>Height of the ground below new particles.</summary>
    internal float Ground { get; set; } = float.NegativeInfinity;

    /// <summary>Whether the ground's height must be known. Solid pieces find it themselves.</summary>
    internal bool NeedsGround => plan.Lies || plan.Bounce >= 0 && pieces == null;

    /// <summary>The emitter whose particles each draw a trail of these.</summary>
    internal Emitter? Leader { get; set; }

    /// <summary>Sets the size over a particle's life, from 0 to 1.</summary>
    public void SetGrowth(Curve curve) => EmitterPlan.Tabulate(curve, growth);

    /// <summary>Adds a single particle.</summary>
    public void Add(Vector3 position, Vector3 velocity, float life)
    {
        Add(position, velocity, life, Size.Draw(random), 0);
        Show(0);
    }

    /// <summary>Restores the authored values, at a scale.</summary>
    internal void Reset(float scale)
    {
        (Life, Speed, Size, PerMetre) = (plan.Life, plan.Speed * scale, plan.Size * scale, plan.PerMetre / scale);
        Shape = plan.Shape with { Radius = plan.Shape.Radius * scale, Size = plan.Shape.Size * scale, Ahead = plan.Shape.Ahead * scale };
        Force = Vector3.Zero;
        plan.Growth.CopyTo(growth, 0);
    }

    internal void Begin(in Matrix4x4 at, bool goesOn)
    {
        SetPlace(at);
        lastPlace = place.Translation;
        if (plan.BurstsAtSurface) surface = picture.WaterAt?.Invoke(at.Translation) ?? float.PositiveInfinity;
        // What is owed stays: an effect that is begun anew in each step would never get as far as one particle.
        time = 0;
        (isRunning, loops) = (true, goesOn && plan.Loops);
        if (plan.Delay <= 0) Burst();
        Show(0);
    }

    internal void Stop() => isRunning = false;

    internal void Clear()
    {
        (isRunning, count) = (false, 0);
        Show(0);
    }

    internal void Frame(float delta, in Matrix4x4 at)
    {
        if (delta <= 0 || (!isRunning && count == 0)) return;
        SetPlace(at);
        if (pieces != null && plan.Bounce >= 0) LookAhead(delta);
        Fly(delta);
        if (isRunning) Emit(delta);
        lastPlace = place.Translation;
        Show(delta);
    }

    private void SetPlace(in Matrix4x4 at)
    {
        var upright = Matrix4x4.CreateRotationX(-MathF.PI / 2);
        if (plan.IsLocal) place = plan.PointsUp ? upright : Matrix4x4.Identity;
        else place = plan.PointsUp ? upright * Heading(at) * Matrix4x4.CreateTranslation(at.Translation) : at;
    }

    /// <summary>The object's rotation about the vertical axis, which only shows in the shape of a box.</summary>
    private Matrix4x4 Heading(in Matrix4x4 at)
        => Shape.Kind == ShapeKind.Box ? Matrix4x4.CreateRotationY(MathF.Atan2(at.M31, at.M33)) : Matrix4x4.Identity;

    private void Emit(float delta)
    {
        double before = time;
        time += delta;
        if (before < plan.Delay && time >= plan.Delay) Burst();
        if (time < plan.Delay) return;
        float length = loops ? delta : (float)Math.Clamp(plan.Delay + plan.Duration - before, 0, delta);
        if (Leader != null) Trail(Leader, length);
        else Flow(length, delta);
        if (time < plan.Delay + plan.Duration) return;
        if (!loops) isRunning = false;
        else if (plan.Burst.Most > 0 && plan.Duration > 0)
        {
            time -= plan.Duration;
            Burst();
        }
    }

    private void Burst()
    {
        int due = (int)MathF.Round(plan.Burst.Draw(random));
        for (int i = 0; i < due; i++) Add(Vector3.Zero, 1, 0);
    }

    private void Flow(float length, float delta)
    {
        var back = lastPlace - place.Translation;
        int due = Owe(plan.Rate * length + PerMetre * back.Length());
        // They are spread over the way of this frame, or a fast car would leave separate clouds.
        for (int i = 0; i < due; i++)
        {
            float ago = 1 - (i + random.Next()) / due;
            Add(back * ago, 1, delta * ago);
        }
    }

    /// <summary>Draws trails behind the leader's particles. They grow thinner as those age.</summary>
    private void Trail(Emitter leader, float length)
    {
        for (int i = 0; i < leader.count; i++)
        {
            ref readonly var flight = ref leader.flights[i];
            var way = flight.Velocity * length;
            for (int due = Owe(plan.Rate * length + PerMetre * way.Length()); due > 0; due--)
                Add(leader.particles[i].Position - way * random.Next() - place.Translation, 1 - flight.Age, 0);
        }
    }

    /// <summary>The number of whole particles due; the fraction is carried over.</summary>
    private int Owe(float more)
    {
        owed += more;
        int due = (int)owed;
        owed -= due;
        return due;
    }

    private void Add(Vector3 shift, float scale, float head)
    {
        var (from, way) = Shape.Draw(random);
        var (position, velocity) = (Vector3.Transform(from, place) + shift, Vector3.TransformNormal(way, place) * Speed.Draw(random));
        if (plan.Lies && position.Y - Ground > DeepestFall) return;
        Add(plan.Lies ? position.WithY(Ground) : position, velocity, Life.Draw(random), Size.Draw(random) * scale, head);
    }

    /// <param name="position">Where it begins.</param>
    /// <param name="velocity">Metres a second.</param>
    /// <param name="life">Seconds.</param>
    /// <param name="size">Metres, before it grows.</param>
    /// <param name="head">Seconds that it is ahead already.</param>
    private void Add(Vector3 position, Vector3 velocity, float life, float size, float head)
    {
        if (count == plan.Most || life <= 0) return;
        if (count == particles.Length) MakeRoom();
        if (plan.Widest > 0 && picture.MainEye is { } eye) size = MathF.Min(size, plan.Widest * Vector3.Distance(eye.Transform.Position, position));
        float spin = plan.Spin.Draw(random);
        flights[count] = new()
        {
            Velocity = velocity,
            Age = Math.Min(head / life, 0.99f),
            Pace = 1 / life,
            Size = size,
            Spin = random.Chance(0.5f) ? spin : -spin,
            Ground = Ground,
        };
        particles[count++] = new()
        {
            Position = position + velocity * head,
            Size = size * growth[0],
            Turn = plan.Turn.Draw(random),
            Stretch = velocity * plan.Stretch,
            Colour = plan.Colours[0],
            Heat = plan.Heat[0],
            Wear = plan.Wear[0],
            // A piece has no pictures, and keeps here the degrees at which it heads.
            Frame = pieces != null ? random.Range(0f, 360f) : plan.PlaysFrames ? 0 : random.Range(0, plan.Across * plan.Down),
        };
    }

    private void MakeRoom()
    {
        int room = Math.Min(plan.Most, 2 * count);
        Array.Resize(ref particles, room);
        Array.Resize(ref flights, room);
        sprites?.Particles = particles;
        pieces?.Pieces = new PiecesRenderer.Piece[room];
    }

    /// <summary>
    /// Moves all particles. PERF: the one loop over them. What changes with age comes from tables, each particle is read once and written once, and
    /// dead ones are compacted on the way.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Fly(float delta)
    {
        var colours = plan.Colours;
        float[] sizes = growth, heat = plan.Heat, wear = plan.Wear;
        var push = (Force - Vector3.UnitY * plan.Gravity) * delta;
        float kept = MathF.Exp(-plan.Drag * delta), swirl = plan.Swirl * delta, stretch = plan.Stretch;
        float lastFrame = plan.PlaysFrames ? plan.Across * plan.Down - 1 : 0;
        var eddies = Air.Eddies;
        var allFlights = flights.AsSpan(0, count);
        var allParticles = particles.AsSpan(0, allFlights.Length);
        int alive = 0;
        for (int i = 0; i < allFlights.Length; i++)
        {
            ref readonly var flown = ref allFlights[i];
            ref readonly var shown = ref allParticles[i];
            float age = flown.Age + flown.Pace * delta;
            if (age >= 1) continue;
            var velocity = flown.Velocity * kept + push;
            if (swirl > 0) velocity += eddies[Air.CellOf(shown.Position)] * swirl;
            var position = shown.Position + velocity * delta;
            int step = float.ConvertToIntegerNative<int>(age * EmitterPlan.Steps);
            if (position.Y + flown.Size * sizes[step] / 2 > surface) continue;

            ref var particle = ref allParticles[alive];
            particle.Position = position;
            particle.Size = flown.Size * sizes[step];
            particle.Stretch = velocity * stretch;
            particle.Turn = shown.Turn + flown.Spin * delta;
            particle.Colour = colours[step];
            particle.Frame = lastFrame > 0 ? age * lastFrame : shown.Frame;
            particle.Heat = heat[step];
            particle.Wear = wear[step];

            ref var flight = ref allFlights[alive++];
            flight = flown;
            flight.Age = age;
            flight.Velocity = velocity;
            if (position.Y < flight.Ground && velocity.Y < 0) Land(ref particle, ref flight);
        }
        count = alive;
    }

    private void Land(ref Particle particle, ref Flight flight)
    {
        particle.Position.Y = flight.Ground;
        flight.Velocity *= new Vector3(Slide, -plan.Bounce, Slide);
        flight.Spin *= 0.5f;
        particle.Stretch = Vector3.Zero;
        if (flight.Velocity.Y > SlowestBounce) return;
        (flight.Velocity, flight.Spin) = (Vector3.Zero, 0);
        if (pieces != null) particle.Turn = MathF.Round(particle.Turn / 180) * 180;
    }

    /// <summary>Traces the path of solid pieces. They are few and large enough for it, and so fall off roofs and bounce off walls.</summary>
    private void LookAhead(float delta)
    {
        for (int i = 0; i < count; i++)
        {
            ref var flight = ref flights[i];
            if (flight.Velocity == Vector3.Zero && flight.Ground > float.NegativeInfinity) continue;
            var way = (flight.Velocity - Vector3.UnitY * (plan.Gravity * delta)) * delta;
            float thickness = flight.Size * plan.Piece!.Bounds.Max.Y;
            var hit = physics.Ray(particles[i].Position, way, way.Length() + thickness, solids);
            flight.Ground = hit.Normal.Y > LeastFloor ? hit.Point.Y + thickness : float.NegativeInfinity;
            if (hit.Found && hit.Normal.Y <= LeastFloor) flight.Velocity = Vector3.Reflect(flight.Velocity, hit.Normal) * plan.Bounce;
        }
    }

    private void Show(float delta)
    {
        sprites?.Count = count;
        if (pieces == null) return;
        pieces.Count = count;
        for (int i = 0; i < count; i++)
        {
            ref readonly var particle = ref particles[i];
            var pose = Rotations.Compose(particle.Position, Rotations.Euler(particle.Turn, particle.Frame, 0), new(particle.Size));
            pieces.Pieces[i] = new(pose, flights[i].Velocity * delta, particle.Colour);
        }
    }
}
