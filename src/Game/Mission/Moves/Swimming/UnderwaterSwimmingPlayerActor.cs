using System.Numerics;
using Halyard.Engine.Maths;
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

    /// <summary>Strength from which a stroke leaves a trail of bubbles.</summary>
    private const float LeastTrail = 0.5f;

    /// <summary>Pitch of the water that closes above him.</summary>
    private const float DivePitch = 0.8f;

    /// <summary>Metres from his feet up to a surface through which he has just come.</summary>
    private const float JustBelow = 2.5f;

    /// <summary>Breath below which he gasps when he comes up, and below which he struggles for air.</summary>
    private const float BreathForGasp = 75, ShortBreath = 50;

    /// <summary>Seconds from one struggle for air to the next, at the end of his breath and at the beginning.</summary>
    private const float ShortestHold = 1.4f, LongestHold = 3.5f;

    /// <summary>Metres that he keeps from the sea bed, and the share of what is missing that he rises in a second.</summary>
    private const float LeastClearance = 0.7f, LiftPace = 4;

    /// <summary>Metres below the depth at which he comes up that he keeps in the shallows, where that clearance would lift him through the surface.</summary>
    private const float BelowSurface = 0.12f;

    /// <summary>Speed in metres a second at which he swims up on purpose, also there.</summary>
    private const float MeantRise = 0.3f;

    /// <summary>Metres above that from which on the key for down takes him no deeper. He would stand on his head there.</summary>
    private const float DeepEnough = 0.25f;

    /// <summary>Metres from his feet up to the surface from which on he comes up as he swims ahead, and the view downwards that keeps him from it.</summary>
    private const float NearSurface = 4, LookDown = -0.5f;

    private readonly SimplePointVFXParameters bubbles = new(VisualEffectType.Bubbles), trail = new(VisualEffectType.StrokeBubbles);

    [Inject] private ISwimmingPlayerActor swimmingActor = null!;

    private UnderwaterSwimmingMovementController movementController = null!;
    private bool isAtBed, wantsUp;
    private int chokeSoundID = -1;
    private double nextStruggle;

    /// <summary>Whether he has choked as far as a quest lets him: he can't drown there, and would choke for ever.</summary>
    private bool IsBuoyedUp => Player.Immortal() && !Player.IsEnoughBreathForAction(BreathActionType.Underwater)
        && Player.GetPlayerHP() <= Player.GetKeptHealth() * Player.GetPlayerMaxHP();

    public override void Play()
    {
        BeginSwimming(ThirdPersonConfigType.UnderwaterSwimming, RightControlPanelType.Underwater);
        movementController = new(Rigidbody, Animator);
        wantsUp = false;
        Inputs.FollowButton(InputType.Dive, evenIfDownAlready: true);
        Inputs.FollowButton(InputType.Jump);
        Panel.ToggleCrosshair(false);
        if (Water.IsInWater(Feet, out float surface) && surface - Feet.Y < JustBelow)
            Sounds.SetPitch(Sounds.Play(SoundType.Splash, Hero.Transform, 0), DivePitch);
    }

    public override void ProcessUpdate()
    {
        base.ProcessUpdate();
        bool drowns = !Player.IsEnoughBreathForAction(BreathActionType.Underwater);
        Notices.CreateNotification(SituationType.Drowning, drowns ? "PlayerChokingKey" : "PlayerDrowningKey", [], 0);
    }

    public override void ProcessFixedUpdate()
    {
        if (Water.GetWaterInteractionType(Feet) != WaterInteractionType.Underwater)
        {
            Sounds.Play(SoundType.Splash, Hero.Transform, 0);
            if (Player.GetPlayerBreath() < BreathForGasp) Sounds.Play(SoundType.Gasp, Hero.Transform, 0);
            HandOver(swimmingActor);
            return;
        }
        movementController.MoveProcess(TakeWish(FindRise()));
        KeepOffBed();
        Breathe();
    }

    /// <summary>Always false: breath does not come back under water, not even between the chokes.</summary>
    public override bool IsCanRegenBreath() => false;

    protected override void ShowStroke(float strength)
    {
        var effect = strength > LeastTrail ? trail : bubbles;
        effect.Set(Animator.FindHead() ?? Feet);
        Effects.EmitEffect(effect);
        Sounds.SetParams(Sounds.Play(SoundType.Swim, Hero.Transform, 0), float.Lerp(StrokeVolume, 1, strength), StrokePitch);
    }

    protected override void Stop()
    {
        Sounds.Stop(chokeSoundID);
        chokeSoundID = -1;
        base.Stop();
    }

    /// <summary>
    /// Finds which way the keys take him: 1 up, -1 down. Whoever was on his way up, or is short of breath, gets there also by swimming ahead, although the
    /// view from behind him points a little downwards. Whoever can't drown is taken up whatever the keys say.
    /// </summary>
    private float FindRise()
    {
        if (IsBuoyedUp) return 1;
        bool rises = Inputs.IsHeld(InputType.Jump), dives = Inputs.IsHeld(InputType.Dive);
        if (rises || dives) wantsUp = rises;
        if (rises != dives) return rises ? 1 : isAtBed ? 0 : -1;
        bool isNear = Water.IsInWater(Feet, out float surface) && surface - Feet.Y < NearSurface;
        return isNear && (wantsUp || Player.GetPlayerBreath() < ShortBreath) && Inputs.Move.Y > 0 && Camera.GetLookDirection().Y > LookDown ? 1 : 0;
    }

    /// <summary>Lifts him until his legs, which hang below his feet's place while he rests, are clear of the sand.</summary>
    private void KeepOffBed()
    {
        var bed = World.Physics.Ray(Feet + Vector3.UnitY, -Vector3.UnitY, 1 + LeastClearance + DeepEnough, Ground);
        isAtBed = bed.Found;
        float missing = 1 + LeastClearance - bed.Distance;
        if (!isAtBed || missing < 0) return;
        float speed = Rigidbody.Velocity.Y;
        if (Water.IsInWater(Feet, out float surface)) missing = MathF.Min(missing, surface - Water.GetDivingOffset() - BelowSurface - Feet.Y);
        if (missing > 0) Rigidbody.Velocity = Rigidbody.Velocity.WithY(MathF.Max(speed, missing * LiftPace));
        else if (speed < MeantRise) Rigidbody.Velocity = Rigidbody.Velocity.WithY(missing * LiftPace);
    }

    private void Breathe()
    {
        if (Player.IsEnoughBreathForAction(BreathActionType.Underwater))
        {
            Player.ConfirmBreathAction(BreathActionType.Underwater);
            Struggle(Player.GetPlayerBreath());
            return;
        }
        if (chokeSoundID == -1) chokeSoundID = Sounds.Play(SoundType.BreathLow, Hero.Transform, 0);
        Struggle(0);
        PlayerActorUtils.Hurt(Player, ZeroStaminaDamage * Clock.Delta, DamageType.Water, Vector3.Zero, Vector3.Zero);
    }

    /// <summary>Lets the player hear and see that his air runs out, ever more often.</summary>
    private void Struggle(float breath)
    {
        if (breath >= ShortBreath || Clock.Now < nextStruggle) return;
        nextStruggle = Clock.Now + float.Lerp(ShortestHold, LongestHold, breath / ShortBreath);
        // Choking has a sound of its own, which goes on.
        if (chokeSoundID == -1) Sounds.Play(SoundType.BreathShort, Hero.Transform, 0);
        trail.Set(Animator.FindHead() ?? Feet);
        Effects.EmitEffect(trail);
    }
}
