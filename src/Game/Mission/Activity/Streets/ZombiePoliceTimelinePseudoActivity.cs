namespace Halyard.Game.Mission.Activity.Streets;

/// <summary>The siege of a police post, which is over when its timeline has stopped, for whatever reason.</summary>
public sealed class ZombiePoliceTimelinePseudoActivity : TimelinePseudoActivity
{
    private bool wasActivated;

    public override bool IsDeactivated() => wasActivated && !Player.IsPlaying;

    public override void Rearm() => wasActivated = false;

    public override void Activate()
    {
        base.Activate();
        wasActivated = true;
    }
}
