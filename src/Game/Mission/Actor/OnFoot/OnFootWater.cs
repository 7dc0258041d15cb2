using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>Handles a hero on foot in deep water: a man swims, a robot rusts on the sea bed, a monster holds its breath there.</summary>
internal sealed class OnFootWater(DefaultPlayerActor actor) : ISubBean
{
    /// <summary>
    /// Buoyancy of a robot, with which a charged jump takes him from the sea bed over the edge of a quay, and his sinking speed in metres a second.
    /// </summary>
    private const float Weightlessness = 4.5f, SinkSpeed = 5;

    /// <summary>Metres a second at which he splashes through the surface.</summary>
    private const float SplashSpeed = 4;

    /// <summary>Damage a second.</summary>
    private const float DamageByWater = 5;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private INotification notification = null!;
    [Inject] private ISwimmingPlayerActor swimmingPlayerActor = null!;

    private SituationType? notice;

    public bool IsUnder { get; private set; }

    /// <summary>Buoyancy in water compared with the shore.</summary>
    public float Buoyancy => IsUnder ? Weightlessness - actor.Traits.Weightlessness : 0;

    private bool IsHurt => actor.Traits.Deep == OnFootTraits.DeepWater.Rust
        ? !playerManager.HaveImmunityForDamage(DamageType.Water)
        : !playerManager.IsEnoughBreathForAction(BreathActionType.Underwater);

    /// <summary>Called once a physics step.</summary>
    /// <param name="isDeep">The water closes over him.</param>
    /// <param name="splash">Shows how he breaks the surface.</param>
    /// <param name="surface">Its height.</param>
    public void Process(bool isDeep, Splash splash, float surface)
    {
        bool wasDeep = IsUnder;
        IsUnder = isDeep;
        if (isDeep != wasDeep && actor.Traits.Deep != OnFootTraits.DeepWater.Swim)
        {
            actor.RefreshWeight();
            var speed = actor.Rigidbody.Velocity;
            if (MathF.Abs(speed.Y) > SplashSpeed) splash.Show(actor.Body.GetTransform().Position, surface, Splash.IsHard(speed));
        }
        if (!isDeep)
        {
            Tell(null);
            return;
        }
        if (actor.Traits.Deep == OnFootTraits.DeepWater.Swim)
        {
            actor.HandOver(swimmingPlayerActor);
            return;
        }
        var velocity = actor.Rigidbody.Velocity;
        if (velocity.Y < -SinkSpeed) actor.Rigidbody.Velocity = velocity.WithY(-SinkSpeed);
        bool rusts = actor.Traits.Deep == OnFootTraits.DeepWater.Rust, isHurt = IsHurt;
        Tell(!rusts ? SituationType.Drowning : isHurt ? SituationType.Rusting : null, isHurt);
        if (isHurt) PlayerActorUtils.Hurt(playerManager, DamageByWater * actor.Clock.Delta, DamageType.Water, Vector3.Zero, Vector3.Zero);
        else if (!rusts) playerManager.ConfirmBreathAction(BreathActionType.Underwater);
    }

    public void Stop()
    {
        IsUnder = false;
        Tell(null);
    }

    /// <summary>Says it again in every step, because the pause after another notice swallows it.</summary>
    private void Tell(SituationType? situation, bool isHurt = false)
    {
        if (notice is { } old && old != situation) notification.RemoveNotification(old);
        if (situation is { } type)
        {
            string key = type == SituationType.Rusting ? "PlayerRustingKey" : isHurt ? "PlayerChokingOnFootKey" : "PlayerDrowningKey";
            notification.CreateNotification(type, key, [], 0);
        }
        notice = situation;
    }
}
