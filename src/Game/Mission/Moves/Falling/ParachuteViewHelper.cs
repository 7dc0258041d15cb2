using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Particles;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Moves.Falling;

/// <summary>
/// Animates the canopy: it opens, leans into what he steers, stays above the body however that twists, and collapses at the end. On the ground it sinks down
/// beside his way and lies there for a while. Feathers fly out of the cloth when it opens and when it collapses.
/// </summary>
internal sealed class ParachuteViewHelper(BasePlayerPresenter playerPresenter) : Component
{
    /// <summary>Seconds until a canopy that was given up in the air is gone, and one that lies on the ground.</summary>
    private const float HideParachuteWaitTime = 0.6f, HideOnGroundWaitTime = 6;

    /// <summary>Seconds in which it sinks to the ground, and in which it fades in the end.</summary>
    private const float SinkTime = 1.5f, FadeTime = 1;

    /// <summary>Degrees to the left of his way at which it comes to lie.</summary>
    private const float AsideDegrees = 40;

    /// <summary>A wing keeps its shape, and comes to lie so many metres to the left of him.</summary>
    private const float WingAside = 4.5f;

    /// <summary>Its height above the ground where it lies, and its thickness, as a share of its depth.</summary>
    private const float GroundHeight = 0.08f, LyingDepth = 0.05f;

    /// <summary>Metres down to which ground is looked for.</summary>
    private const float GroundReach = 30;

    /// <summary>Degrees by which an empty canopy trails behind him.</summary>
    private const float Trail = 65;

    /// <summary>Degrees by which it leans at full input: forward in a dive, and into a bend. It follows with this time constant in seconds.</summary>
    private const float DiveLean = 16, BendLean = 18, LeanTime = 0.25f;

    /// <summary>Size by the seconds since it opened: the lines extend first, then the cloth spreads, with an overshoot.</summary>
    private static readonly Curve Height = Curve.Ease(0, 0.05f, 0.25f, 1),
        Width = new(new CurveKey(0, 0.03f), new CurveKey(0.2f, 0.15f, 1, 1), new CurveKey(0.52f, 1.1f), new CurveKey(0.8f, 1));

    private ParticleSystem? feathers;
    private double openedAt = double.NegativeInfinity;
    private double closedAt = double.NegativeInfinity;
    private Vector2 lean;

    /// <summary>Where it was when he touched the ground, and where it comes to lie; none for one that was given up in the air.</summary>
    private (Vector3 From, Vector3 To, Quaternion Rotation, bool IsWing)? landing;

    /// <summary>What he steers: to the right, and ahead, which is a dive.</summary>
    public Vector2 Steering { private get; set; }

    public void Open()
    {
        (openedAt, closedAt, landing, lean) = (Clock.Now, double.PositiveInfinity, null, Vector2.Zero);
        playerPresenter.ShowParachute(true);
        if (playerPresenter.Canopy is { } canopy)
        {
            canopy.Transform.LocalPosition = Vector3.Zero;
            canopy.Get<ModelRenderer>().Values.Clear();
        }
        ShakeOut();
    }

    public void RunWrapupAnimation()
    {
        closedAt = Clock.Now;
        ShakeOut();
    }

    /// <summary>Lets it go at the landing. It drifts on as far as he does.</summary>
    /// <param name="way">Metres.</param>
    /// <param name="isWing">It has a frame.</param>
    public void LayDown(float way, bool isWing)
    {
        if (playerPresenter.Canopy is not { IsActive: true } canopy) return;
        var rotation = Rotations.Yaw(Transform.Euler.Y);
        var place = Transform.Position + Vector3.Transform(new(isWing ? -WingAside : 0, 0, way), rotation);
        // Beside him the roof may have ended.
        var ground = World.Physics.Ray(place + Vector3.UnitY, -Vector3.UnitY, GroundReach, MissionLayers.FixedGround(World.Layers));
        if (ground.Found) place = ground.Point;
        float height = isWing ? -canopy.Get<ModelRenderer>().Model!.Bounds.Min.Y : GroundHeight;
        landing = (canopy.Transform.Position, place + Vector3.UnitY * height, rotation, isWing);
    }

    protected override void OnLateFrame()
    {
        if (playerPresenter.Canopy is not { IsActive: true } canopy) return;
        float closed = (float)(Clock.Now - closedAt);
        if (closed > (landing == null ? HideParachuteWaitTime : HideOnGroundWaitTime)) playerPresenter.ShowParachute(false);
        else if (landing is { } place && closed >= 0) Lie(canopy, place, closed);
        else Fly(canopy.Transform, Math.Clamp(closed / HideParachuteWaitTime, 0, 1));
    }

    private void Fly(Transform canopy, float gone)
    {
        float age = (float)(Clock.Now - openedAt);
        lean = Vector2.Lerp(lean, Steering, Numbers.Approach(LeanTime, Clock.Delta));
        float width = Width[age] * (1 - gone) * (1 - gone), breath = 1 + (0.012f + 0.02f * lean.Length()) * MathF.Sin(age * (7 + 6 * lean.Length()));
        canopy.Rotation = Transform.Rotation
            * Rotations.Euler(lean.Y * DiveLean - Trail * MathF.Max(gone, 1 - Height[age]), 0, -lean.X * BendLean);
        canopy.LocalScale = new(width * breath, Height[age] * (1 - gone * gone), width);
    }

    /// <summary>It sinks beside him, where the player sees it, and loses its air; the cloth ripples until it lies.</summary>
    private void Lie(SceneObject canopy, (Vector3 From, Vector3 To, Quaternion Rotation, bool IsWing) start, float age)
    {
        float sunk = Math.Clamp(age / SinkTime, 0, 1), fall = Numbers.SmoothStep(0, 1, sunk), ripple = 0.12f * (1 - sunk) * MathF.Sin(age * 17);
        var turn = Rotations.Yaw(-AsideDegrees * fall);
        canopy.Transform.Place(Vector3.Lerp(start.From, start.To, fall), start.Rotation * (start.IsWing ? turn : turn * Rotations.Euler(90 * fall, 0, 0)));
        canopy.Transform.LocalScale = start.IsWing ? Vector3.One
            : new(1 + ripple, 1 - 0.15f * fall, Numbers.Lerp(1, LyingDepth, fall) * (1 + 2 * ripple));
        float opacity = Math.Clamp((HideOnGroundWaitTime - age) / FadeTime, 0, 1);
        if (opacity < 1) canopy.Get<ModelRenderer>().Values.Set(LookNames.Colour, new Vector4(1, 1, 1, opacity));
    }

    private void ShakeOut()
    {
        if (playerPresenter.Canopy?.Get<ModelRenderer>().Model is not { } cloth) return;
        feathers ??= Object.AddChild("Feathers").Add(new ParticleSystem { Plan = World.Effects.Get("canopy") });
        feathers.Transform.LocalPosition = Vector3.UnitY * (cloth.Bounds.Max.Y - 1);
        feathers.Emit();
    }
}
