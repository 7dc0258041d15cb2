using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;

namespace Halyard.Engine.Particles;

/// <summary>
/// Plays a particle effect at its object: fire, smoke, sparks and their light. Particles fly on when the object moves or the effect is stopped, and
/// vanish when the object is disabled.
/// </summary>
public sealed class ParticleSystem : Component
{
    private const float GroundSearch = 12;

    /// <summary>Height and depth in metres that a decal reaches, so that it lies on kerbs too.</summary>
    private const float MarkDepth = 1.5f;

    /// <summary>Metres to a wall within which a decal lies there, unless the ground is nearer.</summary>
    private const float WallSearch = 0.8f;

    private Emitter[] emitters = [];
    private Lamp? lamp;
    private Decal? mark;
    private double shownAt = double.NegativeInfinity;
    private double begun;
    private bool isLampHeld;

    public required EffectPlan Plan { get; init; }

    public ReadOnlySpan<Emitter> Emitters => emitters;

    /// <summary>Scale of the whole effect. Setting it resets what was changed at the emitters.</summary>
    public float Scale
    {
        get;
        set
        {
            field = value;
            foreach (var emitter in emitters) emitter.Reset(value);
        }
    } = 1;

    /// <summary>Layers that falling particles collide with.</summary>
    public LayerMask Ground { get; init; } = LayerMask.Everything;

    /// <summary>Plays in unscaled time, so also in a pause: for menus and films.</summary>
    public bool IsUnscaled { get; init; }

    /// <summary>True between <see cref="Play"/> and the stop.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Whether the effect plays, or a particle, its light or its decal is still visible.</summary>
    public bool IsShowing => IsPlaying || Count > 0 || lamp is { IsEnabled: true } || mark is { IsEnabled: true };

    /// <summary>Length of a loop in seconds.</summary>
    public float Duration { get; init; } = 2;

    /// <summary>Time into the current loop in seconds.</summary>
    public float PlayTime => (float)((Now - begun) % Duration);

    public int Count
    {
        get
        {
            int sum = 0;
            foreach (var emitter in emitters) sum += emitter.Count;
            return sum;
        }
    }

    private double Now => IsUnscaled ? Clock.UnscaledNow : Clock.Now;

    /// <summary>Plays until it is stopped.</summary>
    public void Play()
    {
        IsPlaying = true;
        begun = Now;
        Begin(goesOn: true);
    }

    /// <summary>Plays the effect once. Particles already in the air stay.</summary>
    public void Emit(int times = 1)
    {
        for (int i = 0; i < times; i++) Begin(goesOn: false);
    }

    public void Stop()
    {
        IsPlaying = false;
        isLampHeld = false;
        foreach (var emitter in emitters) emitter.Stop();
    }

    /// <summary>Restarts as if the effect had played for some seconds already.</summary>
    public void Simulate(float seconds)
    {
        const float Step = 1 / 30f;
        Clear();
        Play();
        begun -= seconds;
        for (float left = seconds; left > 0; left -= Step) Frame(Math.Min(left, Step));
    }

    public void Clear()
    {
        Stop();
        shownAt = double.NegativeInfinity;
        lamp?.IsEnabled = false;
        mark?.IsEnabled = false;
        foreach (var emitter in emitters) emitter.Clear();
    }

    protected override void OnCreate()
    {
        emitters = new Emitter[Plan.Emitters.Count];
        // The ones that were written later lie over the others.
        for (int i = 0; i < emitters.Length; i++) emitters[i] = new(Plan.Emitters[i], Object, Ground, nearer: i * 0.02f);
        for (int i = 0; i < emitters.Length; i++)
        {
            emitters[i].Reset(Scale);
            if (Plan.Emitters[i].Follows is { } leader) emitters[i].Leader = Array.Find(emitters, other => other.Name == leader);
        }
        if (Plan.Flash != null) lamp = Object.AddChild("Flash").Add(new Lamp { IsEnabled = false });
        if (Plan.Mark != null) mark = Object.AddChild("Mark").Add(new Decal { Image = Plan.Mark.Image, IsEnabled = false });
    }

    protected override void OnLateFrame()
    {
        Frame(IsUnscaled ? Clock.UnscaledDelta : Clock.Delta);
        if (lamp != null) Shine(Plan.Flash!, lamp);
        if (mark is { IsEnabled: true }) Fade(Plan.Mark!, mark);
    }

    protected override void OnDisable() => Clear();

    private void Begin(bool goesOn)
    {
        var place = Transform.Matrix;
        foreach (var emitter in emitters)
        {
            if (emitter.NeedsGround) emitter.Ground = FindGround(place.Translation);
            emitter.Begin(place, goesOn);
        }
        shownAt = Now;
        if (mark != null) Lay(Plan.Mark!, mark, place.Translation);
        if (lamp == null) return;
        lamp.Reach = Plan.Flash!.Reach * Scale;
        lamp.Transform.LocalPosition = new(0, Plan.Flash.Height * Scale, 0);
        isLampHeld = goesOn && Plan.Flash.Loops;
        Shine(Plan.Flash, lamp);
    }

    private void Frame(float delta)
    {
        var place = Transform.ShownMatrix;
        foreach (var emitter in emitters) emitter.Frame(delta, place);
    }

    /// <summary>Finds the ground height once for all new particles.</summary>
    private float FindGround(Vector3 place)
    {
        var hit = World.Physics.Ray(place + Vector3.UnitY * 0.3f, -Vector3.UnitY, GroundSearch, Ground);
        return hit.Found ? hit.Point.Y + 0.02f : float.NegativeInfinity;
    }

    /// <summary>Places the decal on the ground below, or on the wall at which the effect is. One high in the air leaves none.</summary>
    private void Lay(MarkPlan plan, Decal decal, Vector3 place)
    {
        float ground = FindGround(place), size = plan.Size * Scale, turn = World.RandomFor(nameof(Particles)).Range(0f, 360f);
        var wall = FindWall(place, MathF.Min(WallSearch, place.Y - ground));
        decal.IsEnabled = wall.Found || place.Y - ground < size / 2;
        if (!decal.IsEnabled) return;
        if (wall.Found) decal.Transform.Place(wall.Point, Rotations.Look(-wall.Normal) * Rotations.About(Vector3.UnitZ, turn));
        else decal.Transform.Place(place.WithY(ground), Rotations.Euler(90, turn, 0));
        (decal.Size, decal.Colour) = (new(size, size, MarkDepth), plan.Colour);
    }

    /// <summary>Finds the nearest wall that stands for good.</summary>
    private Hit FindWall(Vector3 place, float within)
    {
        Hit nearest = default;
        for (int yaw = 0; yaw < 360 && within > 0; yaw += 45)
        {
            var hit = World.Physics.Ray(place, Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(yaw)), within, Ground);
            if (hit is { Found: true, Body: null } && (!nearest.Found || hit.Distance < nearest.Distance)) nearest = hit;
        }
        return nearest;
    }

    private void Fade(MarkPlan plan, Decal decal)
    {
        float age = (float)(Now - shownAt) / plan.Seconds;
        decal.IsEnabled = age < 1;
        decal.Colour = plan.Colour with { W = plan.Colour.W * (1 - age * age * age) };
    }

    private void Shine(FlashPlan flash, Lamp light)
    {
        float age = (float)(Now - shownAt) / flash.Seconds;
        if (isLampHeld) age %= 1;
        light.IsEnabled = age < 1;
        if (age >= 1) return;
        // Two waves that never agree: chance in each frame would be a strobe on a fast screen.
        float wave = (float)(Math.Sin(Now * 23 + Id) + Math.Sin(Now * 37.7 + Id)) / 4 + 0.5f;
        light.Colour = flash.Colour * (flash.Brightness[age] * (1 - flash.Flicker * wave) * Scale * Scale);
    }
}
