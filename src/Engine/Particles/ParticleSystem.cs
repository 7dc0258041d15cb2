using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Engine.Particles;

/// <summary>
/// Shows an effect at its object: fire, smoke, sparks and the light that they throw. Particles fly on when the object moves or the effect
/// is stopped, and are gone when the object is switched off.
/// </summary>
public sealed class ParticleSystem : Component
{
    private const float GroundSearch = 12;

    private Emitter[] emitters = [];
    private Lamp? lamp;
    private double litAt = double.NegativeInfinity;
    private double begun;
    private bool isLampHeld;

    public required EffectPlan Plan { get; init; }

    public IReadOnlyList<Emitter> Emitters => emitters;

    /// <summary>What particles fall on, if they fall at all.</summary>
    public LayerMask Ground { get; init; } = LayerMask.Everything;

    /// <summary>Was told to play, and has not been stopped since.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Seconds after which a playing effect begins anew.</summary>
    public float Duration { get; init; } = 2;

    /// <summary>Seconds into the current round.</summary>
    public float PlayTime => (float)((Clock.Now - begun) % Duration);

    public int Count
    {
        get
        {
            int sum = 0;
            foreach (var emitter in emitters) sum += emitter.Count;
            return sum;
        }
    }

    public Emitter Find(string name)
    {
        foreach (var emitter in emitters)
            if (emitter.Name == name) return emitter;
        throw new ArgumentException($"{this} has no emitter \"{name}\".");
    }

    /// <summary>Goes on until it is stopped.</summary>
    public void Play()
    {
        IsPlaying = true;
        begun = Clock.Now;
        Begin(goesOn: true);
    }

    /// <summary>Everything once. What is in the air already stays there.</summary>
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

    /// <summary>Begins anew, as if it had played for some seconds already.</summary>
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
        litAt = double.NegativeInfinity;
        if (lamp != null) lamp.IsEnabled = false;
        foreach (var emitter in emitters) emitter.Clear();
    }

    protected override void OnCreate()
    {
        emitters = new Emitter[Plan.Emitters.Count];
        for (int i = 0; i < emitters.Length; i++)
        {
            // The ones that were written later lie over the others.
            var renderer = Object.Add(new ParticleRenderer { Nearer = i * 0.02f });
            emitters[i] = new(Plan.Emitters[i], renderer, World.Random);
        }
        if (Plan.Flash is not { } flash) return;
        var light = Object.AddChild("Flash");
        light.Transform.LocalPosition = new(0, flash.Height, 0);
        lamp = light.Add(new Lamp { Reach = flash.Reach, IsEnabled = false });
    }

    protected override void OnLateFrame()
    {
        Frame(Clock.Delta);
        if (lamp != null) Shine(Plan.Flash!, lamp);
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
        if (lamp == null) return;
        litAt = Clock.Now;
        isLampHeld = goesOn && Plan.Flash!.Loops;
        Shine(Plan.Flash!, lamp);
    }

    private void Frame(float delta)
    {
        var place = Transform.ShownMatrix;
        foreach (var emitter in emitters) emitter.Frame(delta, place);
    }

    /// <summary>One look for all particles: what falls here falls on the same ground.</summary>
    private float FindGround(Vector3 place)
    {
        var hit = World.Physics.Ray(place + Vector3.UnitY * 0.3f, -Vector3.UnitY, GroundSearch, Ground);
        return hit.Found ? hit.Point.Y + 0.02f : float.NegativeInfinity;
    }

    private void Shine(FlashPlan flash, Lamp light)
    {
        float age = (float)(Clock.Now - litAt) / flash.Seconds;
        if (isLampHeld) age %= 1;
        light.IsEnabled = age < 1;
        if (age >= 1) return;
        float tremble = flash.Flicker > 0 ? 1 - flash.Flicker * World.Random.Next() : 1;
        light.Colour = flash.Colour * (flash.Brightness[age] * tremble);
    }
}
