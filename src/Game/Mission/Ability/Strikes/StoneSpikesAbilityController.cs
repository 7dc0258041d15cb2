/*
 * Casts a line of stone spikes as a small state machine driven by ProcessFixedUpdate. A press
 * enters PrepareCast, in which he turns with the camera for two seconds; Cast then takes the
 * stamina, fixes the line and raises the first row, and SpikeCast adds a row at each pause until
 * Parameters.Sections is reached. Each row finds the ground by a ray, shows its stones and strikes
 * what stands there. Leaving the ground or deactivation breaks the cast off, and both ways out
 * pass through End, which returns to Waiting.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Ability.Strikes;

/// <summary>Raises stone spikes, one row after the other, which throw up whatever stands there.</summary>
public sealed class StoneSpikesAbilityController : ParameterisedAbility<StoneSpikesAbilityParameters>
{
    private enum Status { Waiting, PrepareCast, SpikeCast }

    private const float CastTime = 2, PauseBetweenSpikes = 0.1f;

    /// <summary>Angular speed in degrees a second with which he turns to where the player looks.</summary>
    private const float TurnSpeed = 360;

    /// <summary>Half of the room in which a row strikes, sideways and ahead, and upward.</summary>
    private const float CastAreaX = 2, CastAreaY = 1;

    /// <summary>Metres from one row to the next, and from him to the middle of the first.</summary>
    private const float EarthSpikeStep = 4, FirstSpike = 1 + EarthSpikeStep / 2;

    /// <summary>The ground is looked for from so many metres above him, for so many.</summary>
    private const float HeightShift = 10, RayMaxDistance = 20;

    private const float RandomKickAngle = 30;

    private readonly SimpleDirectedVFXParameters burst = new(VisualEffectType.EarthExplosion), spikes = new(VisualEffectType.EarthSpikes);
    /// <summary>
    /// Buffers that the physics queries refill for each row; only the first count entries belong to
    /// the latest query.
    /// </summary>
    private readonly Hit[] grounds = new Hit[8];
    private readonly Collider[] struck = new Collider[40];
    private readonly List<int> struckIds = [];
    private readonly ParentedVFXParameters handEffect = new();

    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private ITransformerManager transformerManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ICameraManager cameraManager = null!;

    private StoneSpikes stones = null!;
    private AbilityKey key;
    private Status status;
    /// <summary>
    /// Holds the time of the latest change of status, so it measures the preparation during
    /// PrepareCast and the cooldown during Waiting.
    /// </summary>
    private double abilityStartTime = double.NegativeInfinity;
    private float nextSpikesTimer;
    private int currentItem;
    private Vector3 playerStartPosition, playerForward;

    public override void Deactivate()
    {
        // Comes first so that no animation flag or hand effect outlives the ability. While Waiting
        // it does nothing, so a running cooldown is kept.
        Break();
        base.Deactivate();
    }

    public override void SetInput(float value) => key.Set(value);

    /// <summary>Time from which the cooldown counts: the end of the last row.</summary>
    public override double GetStartTime() => status == Status.Waiting ? abilityStartTime : Clock.Now;

    public override bool IsCanUseAbility() => status == Status.Waiting && Clock.Now - abilityStartTime > Cooldown && CanStrike
        && Player.IsEnoughStaminaForAction(StaminaActionType.StoneSpikesCast, 1);

    public override void ProcessFixedUpdate()
    {
        if (key.TakePress(IsFree) && IsCanUseAbility()) Begin();
        // Tested before the phases, so a step in which he is off the ground neither casts nor
        // raises a row.
        if (status != Status.Waiting && !Actor!.IsOnGround()) Break();
        else if (status == Status.PrepareCast)
        {
            var body = Presenter.GetTransform();
            // Flattened, so he turns only about the upright axis and doesn't lean when the camera
            // looks up or down.
            body.Rotation = Rotations.Toward(body.Rotation, Rotations.Look(cameraManager.GetLookDirection().Flat()), TurnSpeed * Clock.Delta);
            if (Clock.Now - abilityStartTime >= CastTime) Cast();
        }
        else if (status == Status.SpikeCast && (nextSpikesTimer -= Clock.Delta) <= 0) RaiseNext();
    }

    protected override void SetUp() => stones = new(Player.GetPlayerTransform().Object.Scene);

    private void Begin()
    {
        Enter(Status.PrepareCast);
        // Cast sets this flag and End leaves it set, so it has to be cleared before the next cast
        // starts.
        Animator.Set(PlayerAnimationsContainer.PlayerEndCastHash, false);
        Animator.Set(PlayerAnimationsContainer.PlayerStartCastHash, true);
        handEffect.Set(VisualEffectType.HandEffectForEarthSpikes, Animator.GetBone(HumanBone.RightHand).Transform);
        vfxManager.PlayEffect(handEffect);
    }

    /// <summary>Breaks the cast off, which then costs nothing.</summary>
    private void Break()
    {
        if (status == Status.Waiting) return;
        Animator.Pull(PlayerAnimationsContainer.PlayerBreakCastHash);
        // Has to come before the reset below, because End stamps the current time through Enter.
        End();
        // He may begin anew at once.
        abilityStartTime = double.NegativeInfinity;
    }

    private void End()
    {
        Animator.Set(PlayerAnimationsContainer.PlayerStartCastHash, false);
        vfxManager.StopEffect(handEffect);
        Enter(Status.Waiting);
    }

    private void Enter(Status next) => (status, abilityStartTime) = (next, Clock.Now);

    private void Cast()
    {
        // The crime and the stamina both wait until the preparation is complete, so a cast broken
        // off before this causes neither.
        policeManager.PlayerCreateCriminal(Criminal.StoneSpikesHit, RuntimeIDUtils.UndefinedID, Player.GetPlayerPosition());
        Player.ConfirmStaminaAction(StaminaActionType.StoneSpikesCast, 1);
        Animator.Set(PlayerAnimationsContainer.PlayerEndCastHash, true);
        // Position and direction are kept from this moment, so the rows run in a straight line
        // even if he moves or turns while they rise.
        var body = Presenter.GetTransform();
        (playerStartPosition, playerForward, currentItem) = (body.Position, body.Forward.Flat().Unit(), 0);
        burst.Set(playerStartPosition, Vector3.UnitY);
        vfxManager.EmitEffect(burst);
        soundManager.Play(SoundType.GravigunShot, playerStartPosition, 0);
        soundManager.Play(SoundType.SmallExplosion, playerStartPosition, 0);
        Enter(Status.SpikeCast);
        RaiseNext();
    }

    private void RaiseNext()
    {
        // Tested before a row is raised, so the end comes one pause after the last row. With 3
        // sections, rows rise at about 0, 0.1 and 0.2 seconds, and End follows at about 0.3.
        if (currentItem == Parameters.Sections)
        {
            End();
            return;
        }
        // Rows stand 3, 7, 11 metres ahead and so on. The ray reaches from 10 metres above his
        // starting height to 10 below it, which allows for slopes and steps.
        var above = playerStartPosition + playerForward * (FirstSpike + EarthSpikeStep * currentItem) + Vector3.UnitY * HeightShift;
        int count = World.Physics.RayAll(above, -Vector3.UnitY, RayMaxDistance, MissionLayers.Ground(World.Layers), grounds);
        for (int i = 0; i < count; i++)
        {
            // Skips colliders that belong to an owner, so spikes rise only from ground that is
            // nobody's. If no hit is left, this row is missing, but it still counts and the pause
            // still runs.
            if (RuntimeIDUtils.OwnerOf(grounds[i].Collider) != RuntimeIDUtils.UndefinedID) continue;
            var (place, turn) = (grounds[i].Point, Rotations.Look(playerForward));
            stones.Raise(place, turn);
            spikes.Set(place, grounds[i].Normal);
            vfxManager.EmitEffect(spikes);
            Strike(place, turn);
            break;
        }
        nextSpikesTimer = PauseBetweenSpikes;
        currentItem++;
    }

    /// <summary>Hits everything in a row of spikes once, however many colliders it has.</summary>
    private void Strike(Vector3 centre, Quaternion rotation)
    {
        struckIds.Clear();
        // Doubling the halves gives a box 4 metres wide, 2 high and 4 deep, centred on the ground
        // point. Its depth equals the step between rows, so on level ground the boxes adjoin
        // without a gap.
        int count = World.Physics.Overlap(Probe.Box(centre, new Vector3(CastAreaX, CastAreaY, CastAreaX) * 2, rotation),
            MissionLayers.Kickable(World.Layers), struck);
        for (int i = 0; i < count; i++)
        {
            int id = RuntimeIDUtils.OwnerOf(struck[i]);
            // The list is cleared for each row, so an owner who reaches into two boxes can be
            // struck by both rows.
            if (id == RuntimeIDUtils.UndefinedID || struckIds.Contains(id)) continue;
            struckIds.Add(id);
            ThrowUp(id, struck[i].ClosestPoint(centre));
        }
    }

    private void ThrowUp(int id, Vector3 point)
    {
        float Tilt() => World.Random.Range(-RandomKickAngle, RandomKickAngle);
        // Upward, tilted by up to 30 degrees about each of two level axes. With both at 30 the
        // upward part is 0.87 * 0.87 = 0.75, about 41 degrees from upright.
        var direction = Vector3.Transform(Vector3.UnitY, Rotations.Euler(Tilt(), 0, Tilt()));
        // Transformers take damage as an explosion hit; everybody else is kicked, with parameters
        // chosen by the kind of target.
        if (transformerManager.IsTransformer(id))
        {
            Dialer.Dial<IHitReceiverManager>(id).Hit(new()
            {
                OwnerId = id, OtherId = Player.GetPlayerID(), Damage = Parameters.ImpactDamage, EquilibriumDamage = Parameters.EquilibriumDamage,
                DamageType = DamageType.Explosion, HitPos = point, HitDir = direction,
            });
            return;
        }
        var owner = Dialer.Dial<IKickableManager>(id);
        owner.Kick(id, KickParameters.For(Parameters.KickParameters, owner.GetTargetType()), point, direction);
    }
}
