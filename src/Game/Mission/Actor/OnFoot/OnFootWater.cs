using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>What becomes of a hero on foot in deep water: a man swims, a robot rusts on the sea bed, a monster holds its breath there.</summary>
internal sealed class OnFootWater(DefaultPlayerActor actor) : ISubBean
{
    /// <summary>Health a second.</summary>
    private const float DamageByWater = 5;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private INotification notification = null!;
    [Inject] private ISwimmingPlayerActor swimmingPlayerActor = null!;

    private SituationType? notice;

    public bool IsUnder { get; private set; }

    private bool IsHurt => actor.Traits.Deep == OnFootTraits.DeepWater.Rust
        ? !playerManager.HaveImmunityForDamage(DamageType.Water)
        : !playerManager.IsEnoughBreathForAction(BreathActionType.Underwater);

    /// <summary>Once a physics step.</summary>
    public void Process(bool isDeep)
    {
        IsUnder = isDeep;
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
        bool rusts = actor.Traits.Deep == OnFootTraits.DeepWater.Rust, isHurt = IsHurt;
        Tell(!rusts ? SituationType.Drowning : isHurt ? SituationType.Rusting : null);
        if (isHurt) PlayerActorUtils.Hurt(playerManager, DamageByWater * actor.Clock.Delta, DamageType.Water, Vector3.Zero, Vector3.Zero);
        else if (!rusts) playerManager.ConfirmBreathAction(BreathActionType.Underwater);
    }

    public void Stop()
    {
        IsUnder = false;
        Tell(null);
    }

    private void Tell(SituationType? situation)
    {
        if (situation == notice) return;
        if (notice is { } old) notification.RemoveNotification(old);
        if (situation is { } type) notification.CreateNotification(type, type == SituationType.Rusting ? "PlayerRustingKey" : "PlayerDrowningKey", [], 0);
        notice = situation;
    }
}
