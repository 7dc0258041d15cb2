using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Particles;
using Halyard.Engine.Picture;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Moves.Falling;

/// <summary>
/// Animates the canopy: it opens, stays above the body however that twists, and collapses at the end. Feathers fly out of the cloth both times.
/// </summary>
internal sealed class ParachuteViewHelper(BasePlayerPresenter playerPresenter) : Component
{
    private const float HideParachuteWaitTime = 0.6f;

    /// <summary>Degrees by which an empty canopy trails behind him.</summary>
    private const float Trail = 65;

    /// <summary>Size by the seconds since it opened: the lines extend first, then the cloth spreads, with an overshoot.</summary>
    private static readonly Curve Height = Curve.Ease(0, 0.05f, 0.25f, 1),
        Width = new(new CurveKey(0, 0.03f), new CurveKey(0.2f, 0.15f, 1, 1), new CurveKey(0.52f, 1.1f), new CurveKey(0.8f, 1));

    private ParticleSystem? feathers;
    private double openedAt = double.NegativeInfinity;
    private double closedAt = double.NegativeInfinity;

    public void Open()
    {
        (openedAt, closedAt) = (Clock.Now, double.PositiveInfinity);
        playerPresenter.ShowParachute(true);
        ShakeOut();
    }

    public void RunWrapupAnimation()
    {
        closedAt = Clock.Now;
        ShakeOut();
    }

    protected override void OnLateFrame()
    {
        if (playerPresenter.Canopy is not { IsActive: true, Transform: var canopy }) return;
        float age = (float)(Clock.Now - openedAt), gone = Math.Clamp((float)(Clock.Now - closedAt) / HideParachuteWaitTime, 0, 1);
        if (gone == 1)
        {
            playerPresenter.ShowParachute(false);
            return;
        }
        float width = Width[age] * (1 - gone) * (1 - gone), breath = 1 + 0.012f * MathF.Sin(age * 7);
        canopy.Rotation = Transform.Rotation * Rotations.Euler(-Trail * MathF.Max(gone, 1 - Height[age]), 0, 0);
        canopy.LocalScale = new(width * breath, Height[age] * (1 - gone * gone), width);
    }

    private void ShakeOut()
    {
        if (playerPresenter.Canopy?.Get<ModelRenderer>().Model is not { } cloth) return;
        feathers ??= Object.AddChild("Feathers").Add(new ParticleSystem { Plan = World.Effects.Get("canopy") });
        feathers.Transform.LocalPosition = Vector3.UnitY * (cloth.Bounds.Max.Y - 1);
        feathers.Emit();
    }
}
