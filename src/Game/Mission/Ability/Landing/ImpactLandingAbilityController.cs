/*
 * Watches the ground below a free-falling hero and tells the free fall to begin the impact landing
 * once the ground is near. SetParameters hands the blast type to the landing mode, and
 * ProcessFixedUpdate casts a ray downward until it hits. The trigger then stays set until
 * Deactivate, so one activation starts one landing at most.
 */
using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Moves;

namespace Halyard.Game.Mission.Ability.Landing;

/// <summary>Detects the ground below a falling hero, and starts the impact landing.</summary>
public sealed class ImpactLandingAbilityController : BaseAbility
{
    private const float GroundDistanceMin = 5, RayLift = 0.1f;

    /// <summary>Seconds before the impact at which the strike starts, so that it is visible.</summary>
    private const float TimeToStrike = 0.35f;

    [Inject] private IFreeFallPlayerActor freeFallPlayerActor = null!;
    [Inject] private IImpactLandingPlayerActor impactLandingPlayerActor = null!;

    private bool isTriggered;

    public override void SetParameters(BaseAbilityParameters? parameters)
    {
        if (parameters is ImpactLandingAbilityParameters landing) impactLandingPlayerActor.SetExplosionType(landing.ImpactType, hasDefaultType: true);
    }

    public override bool IsCanUseAbility() => true;

    public override void Deactivate()
    {
        isTriggered = false;
        base.Deactivate();
    }

    public override void ProcessFixedUpdate()
    {
        if (isTriggered || Actor != freeFallPlayerActor) return;
        // Falling at 20 m/s he looks 7 m down (20 * 0.35); below about 14 m/s the minimum of 5 m
        // applies.
        float sight = MathF.Max(GroundDistanceMin, -Player.GetPlayerVelocity().Y * TimeToStrike);
        var start = Presenter.GetTransform().Position + Vector3.UnitY * RayLift;
        isTriggered = World.Physics.Ray(start, -Vector3.UnitY, sight, new(Player.GetGroundedLayerMask(), Except: Presenter.GetTransform().Object)).Found;
        if (isTriggered) freeFallPlayerActor.StartImpactLanding();
    }
}
