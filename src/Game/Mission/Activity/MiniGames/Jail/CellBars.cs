using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Activity.MiniGames.Jail;

/// <summary>The bars that a prisoner can tear out: they get looser with every good pull, and finally fall into the yard.</summary>
public sealed class CellBars : Component
{
    private const string Model = "city/cell_bars";

    /// <summary>Seconds for which a pull shakes them, and in which they fall.</summary>
    private const float ShakeSeconds = 0.35f, FallSeconds = 0.8f;

    private const float ShakeDegrees = 2, ShakesASecond = 11, LeanDegrees = 2.5f, LyingDegrees = 88.5f;

    /// <summary>Seconds in which they sag once an anchor has broken out of the wall.</summary>
    private const float SagSeconds = 0.18f;

    /// <summary>Degrees into the yard and to one side at which they hang with each anchor fewer.</summary>
    private static readonly Vector2[] Sagging = [default, new(2, 2), new(4.5f, -2.6f)];

    private double shakenAt = double.NegativeInfinity, brokenAt = double.NegativeInfinity, fallsSince = double.PositiveInfinity;
    private float looseness;
    private int broken;

    public bool HasFallen => Clock.Now - fallsSince >= FallSeconds;

    /// <param name="point">Where the prisoner stands.</param>
    /// <param name="ahead">Metres from there.</param>
    public static CellBars AddTo(SceneObject point, float ahead)
    {
        var part = point.AddChild("Bars");
        part.Transform.LocalPosition = new(0, 0, ahead);
        part.Add(new ModelRenderer { Model = part.World.Models.Get(Model) });
        return part.Add(new CellBars { IsEnabled = false });
    }

    /// <param name="looseness">From 0 to 1.</param>
    /// <returns>Whether an anchor has broken.</returns>
    public bool Pull(float looseness)
    {
        (this.looseness, shakenAt) = (Math.Min(looseness, 1), Clock.Now);
        IsEnabled = true;
        int before = broken;
        broken = Math.Min((int)(this.looseness * Sagging.Length), Sagging.Length - 1);
        if (broken > before) brokenAt = Clock.Now;
        return broken > before;
    }

    public void Fall()
    {
        fallsSince = Clock.Now;
        IsEnabled = true;
    }

    public void Mend()
    {
        (looseness, broken, shakenAt, fallsSince) = (0, 0, double.NegativeInfinity, double.PositiveInfinity);
        IsEnabled = false;
        Pose();
    }

    protected override void OnFrame() => Pose();

    private void Pose()
    {
        float shaken = (float)(Clock.Now - shakenAt), fallen = Math.Clamp((float)(Clock.Now - fallsSince) / FallSeconds, 0, 1);
        var sag = Vector2.Lerp(Sagging[Math.Max(0, broken - 1)], Sagging[broken], Math.Clamp((float)(Clock.Now - brokenAt) / SagSeconds, 0, 1));
        float lean = LeanDegrees * looseness + sag.X;
        if (shaken < ShakeSeconds) lean += ShakeDegrees * (1 - shaken / ShakeSeconds) * MathF.Sin(shaken * ShakesASecond * MathF.Tau);
        Transform.LocalRotation = Rotations.Euler(lean + (LyingDegrees - lean) * fallen * fallen, 0, sag.Y * (1 - fallen));
    }
}
