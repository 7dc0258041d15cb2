using Halyard.Game.Mission.Hud.Controls;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>The strength of the next jump, which grows while the key is held.</summary>
internal sealed class JumpCharge(DefaultPlayerActor actor, IDefaultView view)
{
    /// <summary>Seconds until the jump is fully charged.</summary>
    private const float FullSeconds = 1.2f;

    /// <summary>Speed gain per second of charging, as a fraction.</summary>
    private const float ForceASecond = 0.6f;

    private float seconds;

    /// <summary>Charge from 0 to 1.</summary>
    public float Share => seconds / FullSeconds;

    /// <summary>Updates the charge, once a physics step. True if he jumps in this one.</summary>
    public bool Process(bool isHeld)
    {
        if (isHeld)
        {
            seconds = MathF.Min(seconds + actor.Clock.Delta, FullSeconds);
            actor.Movement.IsCharging = true;
            view.SetJumpCooldownCircle(Share);
            return false;
        }
        if (seconds == 0) return false;
        actor.Movement.ApplyAdditionalForceJump(seconds * ForceASecond);
        Reset();
        return true;
    }

    public void Reset()
    {
        if (seconds == 0) return;
        seconds = 0;
        actor.Movement.IsCharging = false;
        view.SetJumpCooldownCircle(0);
    }
}
