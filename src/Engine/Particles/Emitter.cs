using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;

namespace Halyard.Engine.Particles;

/// <summary>
/// Lets particles of one kind begin, fly and end. What an effect's user may change for a single copy can be set here; the rest stands in
/// the plan.
/// </summary>
public sealed class Emitter
{
    private readonly EmitterPlan plan;
    private readonly ParticleRenderer renderer;
    private readonly Particle[] particles;
    private readonly Flight[] flights;
    private readonly RandomSource random;
    private Matrix4x4 place = Matrix4x4.Identity;
    private Vector3 lastPlace;
    private double time;
    private float owed;
    private int count;
    private bool isRunning;
    private bool loops;

    /// <summary>What a particle's picture doesn't show.</summary>
    private struct Flight
    {
        public Vector3 Velocity;

        /// <summary>From 0 to 1, and how much of it passes in a second.</summary>
        public float Age, Pace;
        public float Size, Spin;
    }

    internal Emitter(EmitterPlan plan, ParticleRenderer renderer, RandomSource random)
    {
        (this.plan, this.renderer, this.random) = (plan, renderer, random);
        particles = new Particle[plan.Most];
        flights = new Flight[plan.Most];
        Reset();
        (renderer.Particles, renderer.Image, renderer.SheetAcross, renderer.SheetDown) = (particles, plan.Image, plan.Across, plan.Down);
        (renderer.Blend, renderer.IsLit, renderer.Glow) = (plan.Blend, plan.IsLit, plan.Glow);
        (renderer.Softness, renderer.IsLocal) = (plan.Softness, plan.IsLocal);
    }

    public string Name => plan.Name;
    public int Count => count;

    /// <summary>More particles are to come.</summary>
    public bool IsRunning => isRunning;

    public Span Life { get; set; }
    public Span Speed { get; set; }
    public Span Size { get; set; }
    public float PerMetre { get; set; }
    public EmitterShape Shape { get; set; }
    public float[] Growth { get; private set; } = [];

    /// <summary>Speeds all particles up, in metres a second for each second; along the object's own axes where they go with it.</summary>
    public Vector3 Force { get; set; }

    /// <summary>Height of the ground that particles fall on.</summary>
    public float Ground { get; set; } = float.NegativeInfinity;

    public bool NeedsGround => plan.Bounce >= 0;

    /// <summary>Size over a particle's life, from 0 to 1.</summary>
    public void SetGrowth(Curve curve) => Growth = EmitterPlan.Table(curve);

    /// <summary>Everything as it was written.</summary>
    public void Reset()
    {
        (Life, Speed, Size, PerMetre, Shape, Growth) = (plan.Life, plan.Speed, plan.Size, plan.PerMetre, plan.Shape, plan.Growth);
        Force = Vector3.Zero;
    }

    /// <summary>One particle, made to measure.</summary>
    public void Add(Vector3 position, Vector3 velocity, float life) => Add(position, velocity, life, 0);

    internal void Begin(in Matrix4x4 at, bool goesOn)
    {
        SetPlace(at);
        lastPlace = at.Translation;
        (time, owed) = (0, 0);
        (isRunning, loops) = (true, goesOn && plan.Loops);
        if (plan.Delay <= 0) Burst();
    }

    internal void Stop() => isRunning = false;

    internal void Clear()
    {
        isRunning = false;
        renderer.Count = count = 0;
    }

    internal void Frame(float delta, in Matrix4x4 at)
    {
        if (delta <= 0 || (!isRunning && count == 0)) return;
        SetPlace(at);
        Fly(delta);
        if (isRunning) Emit(delta);
        lastPlace = at.Translation;
        renderer.Count = count;
    }

    private void SetPlace(in Matrix4x4 at)
    {
        place = plan.PointsUp ? Matrix4x4.CreateRotationX(-MathF.PI / 2) * Matrix4x4.CreateTranslation(at.Translation) : at;
        if (plan.IsLocal) place = plan.PointsUp ? Matrix4x4.CreateRotationX(-MathF.PI / 2) : Matrix4x4.Identity;
    }

    private void Emit(float delta)
    {
        double before = time;
        time += delta;
        if (before < plan.Delay && time >= plan.Delay) Burst();
        if (time < plan.Delay) return;
        float way = plan.IsLocal ? 0 : Vector3.Distance(lastPlace, place.Translation);
        float length = plan.Duration > 0 ? (float)Math.Clamp(plan.Delay + plan.Duration - before, 0, delta) : 0;
        if (loops) length = delta;
        owed += plan.Rate * length + PerMetre * way;
        int due = (int)owed;
        owed -= due;
        // They are spread over the way of this frame, or a fast car would leave separate clouds.
        for (int i = 0; i < due; i++)
        {
            float share = (i + random.Next()) / due;
            Add((lastPlace - place.Translation) * (plan.IsLocal ? 0 : 1 - share), delta * (1 - share));
        }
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
        for (int i = 0; i < due; i++) Add(Vector3.Zero, 0);
        renderer.Count = count;
    }

    private void Add(Vector3 shift, float head)
    {
        var (from, way) = Shape.Draw(random);
        Add(Vector3.Transform(from, place) + shift, Vector3.TransformNormal(way, place) * Speed.Draw(random), Life.Draw(random), head);
    }

    /// <param name="position">Where it begins.</param>
    /// <param name="velocity">Metres a second.</param>
    /// <param name="life">Seconds.</param>
    /// <param name="head">Seconds that it is ahead already.</param>
    private void Add(Vector3 position, Vector3 velocity, float life, float head)
    {
        if (count == particles.Length || life <= 0) return;
        float size = Size.Draw(random), spin = plan.Spin.Draw(random);
        flights[count] = new()
        {
            Velocity = velocity, Age = Math.Min(head / life, 0.99f), Pace = 1 / life, Size = size, Spin = random.Chance(0.5f) ? spin : -spin,
        };
        particles[count] = new()
        {
            Position = position + velocity * head,
            Size = size * Growth[0],
            Turn = plan.Turn.Draw(random),
            Stretch = velocity * plan.Stretch,
            Colour = plan.Colours[0],
            Frame = plan.PlaysFrames ? 0 : random.Range(0, plan.Across * plan.Down),
        };
        count++;
        renderer.Count = count;
    }

    /// <summary>PERF: the one loop over all particles. Colours and sizes come from tables, and the dead are closed up on the way.</summary>
    private void Fly(float delta)
    {
        var colours = plan.Colours;
        float[] growth = Growth;
        var push = (Force - Vector3.UnitY * plan.Gravity) * delta;
        float kept = MathF.Exp(-plan.Drag * delta), swirl = plan.Swirl * delta;
        float lastFrame = plan.PlaysFrames ? plan.Across * plan.Down - 1 : 0;
        bool falls = plan.Bounce >= 0 && Ground > float.NegativeInfinity;
        int alive = 0;
        for (int i = 0; i < count; i++)
        {
            var flight = flights[i];
            flight.Age += flight.Pace * delta;
            if (flight.Age >= 1) continue;
            ref var particle = ref particles[alive];
            if (alive != i) particle = particles[i];
            flight.Velocity = flight.Velocity * kept + push;
            if (swirl > 0) flight.Velocity += Air.At(particle.Position) * swirl;
            particle.Position += flight.Velocity * delta;
            if (falls && particle.Position.Y < Ground && flight.Velocity.Y < 0) Land(ref particle, ref flight);
            int step = (int)(flight.Age * EmitterPlan.Steps);
            particle.Size = flight.Size * growth[step];
            particle.Colour = colours[step];
            particle.Turn += flight.Spin * delta;
            if (plan.Stretch > 0) particle.Stretch = flight.Velocity * plan.Stretch;
            if (lastFrame > 0) particle.Frame = flight.Age * lastFrame;
            flights[alive++] = flight;
        }
        count = alive;
    }

    private void Land(ref Particle particle, ref Flight flight)
    {
        particle.Position.Y = Ground;
        flight.Velocity *= new Vector3(0.6f, -plan.Bounce, 0.6f);
        flight.Spin *= 0.5f;
        if (flight.Velocity.Y > 0.4f) return;
        flight.Velocity = Vector3.Zero;
        flight.Spin = 0;
    }
}
