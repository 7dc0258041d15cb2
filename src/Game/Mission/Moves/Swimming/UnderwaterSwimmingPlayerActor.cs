using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Moves.Swimming;

/// <summary>The control mode for diving. It costs breath, and without breath it costs health.</summary>
[Singleton]
public sealed class UnderwaterSwimmingPlayerActor : SwimActor, IUnderwaterSwimmingPlayerActor
{
    /// <summary>Damage a second without breath.</summary>
    private const float ZeroStaminaDamage = 5;

    /// <summary>Pitch and volume of a stroke under water: dull, and softer than one that breaks the surface.</summary>
    private const float StrokePitch = 0.62f, StrokeVolume = 0.5f;

    private readonly SimplePointVFXParameters bubbles = new(VisualEffectType.Bubbles);

    [Inject] private ISwimmingPlayerActor swimmingActor = null!;

    private UnderwaterSwimmingMovementController movementController = null!;
    private int chokeSoundID = -1;

    public override void Play()
    {
        BeginSwimming(ThirdPersonConfigType.UnderwaterSwimming, RightControlPanelType.Underwater);
        movementController = new(Rigidbody, Animator);
        Inputs.FollowButton(InputType.Dive, evenIfDownAlready: true);
        Inputs.FollowButton(InputType.Jump);
        Panel.ToggleCrosshair(false);
    }

    public override void ProcessUpdate()
    {
        base.ProcessUpdate();
        Notices.CreateNotification(SituationType.Drowning, "PlayerDrowningKey", [], 0);
    }

    public override void ProcessFixedUpdate()
    {
        if (Water.GetWaterInteractionType(Feet) != WaterInteractionType.Underwater)
        {
            HandOver(swimmingActor);
            return;
        }
        movementController.MoveProcess(TakeWish((Inputs.IsHeld(InputType.Jump) ? 1 : 0) - (Inputs.IsHeld(InputType.Dive) ? 1 : 0)));
        Breathe();
    }

    /// <summary>Always false: breath does not come back under water, not even between the chokes.</summary>
    public override bool IsCanRegenBreath() => false;

    protected override void ShowStroke()
    {
        bubbles.Set(Animator.FindHead() ?? Feet);
        Effects.EmitEffect(bubbles);
        Sounds.SetParams(Sounds.Play(SoundType.Swim, Hero.Transform, 0), StrokeVolume, StrokePitch);
    }

    protected override void Stop()
    {
        Sounds.Stop(chokeSoundID);
        chokeSoundID = -1;
        base.Stop();
    }

    private void Breathe()
    {
        if (Player.IsEnoughBreathForAction(BreathActionType.Underwater))
        {
            Player.ConfirmBreathAction(BreathActionType.Underwater);
            return;
        }
        if (chokeSoundID == -1) chokeSoundID = Sounds.Play(SoundType.BreathLow, Hero.Transform, 0);
        PlayerActorUtils.Hurt(Player, ZeroStaminaDamage * Clock.Delta, DamageType.Water, Vector3.Zero, Vector3.Zero);
    }
}
