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

    private const float ShakeDegrees = 1.6f, ShakesASecond = 11, LeanDegrees = 4, LyingDegrees = 88.5f;

    private double shakenAt = double.NegativeInfinity, fallsSince = double.PositiveInfinity;
    private float looseness;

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
    public void Pull(float looseness)
    {
        (this.looseness, shakenAt) = (Math.Min(looseness, 1), Clock.Now);
        IsEnabled = true;
    }

    public void Fall()
    {
        fallsSince = Clock.Now;
        IsEnabled = true;
    }

    public void Mend()
    {
        (looseness, shakenAt, fallsSince) = (0, double.NegativeInfinity, double.PositiveInfinity);
        IsEnabled = false;
        Pose();
    }

    protected override void OnFrame() => Pose();

    private void Pose()
    {
        float shaken = (float)(Clock.Now - shakenAt), fallen = Math.Clamp((float)(Clock.Now - fallsSince) / FallSeconds, 0, 1), lean = LeanDegrees * looseness;
        if (shaken < ShakeSeconds) lean += ShakeDegrees * (1 - shaken / ShakeSeconds) * MathF.Sin(shaken * ShakesASecond * MathF.Tau);
        Transform.LocalRotation = Rotations.About(System.Numerics.Vector3.UnitX, lean + (LyingDegrees - lean) * fallen * fallen);
    }
}
