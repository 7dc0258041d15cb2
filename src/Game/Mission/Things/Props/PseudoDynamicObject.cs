using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Engine.Time;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Balloons;
using Halyard.Game.Mission.Contacts;

namespace Halyard.Game.Mission.Things.Props;

public enum RigidbodyState { Dynamic = 0, Static = 1 }

/// <summary>Interactions that knock a prop loose.</summary>
public enum PDOInteractionTypes { None = 0, Any = 1, Collision = 2, Explosion = 3, Pull = 4, Kick = 5, Aerostat = 6 }

/// <summary>
/// A prop. It has a scene object only while it is shown, which is in an active sector. It is static until something knocks it loose, a rigid body
/// from then on, and back in its place once it has been hidden and its sector has been left.
/// </summary>
public class PseudoDynamicObject : IInstancedID
{
    /// <summary>Seconds for which it lies after the hero, or his vehicle, last touched it.</summary>
    private const float PlayerCollisionLiveTime = 8, VehicleCollisionLiveTime = 4;

    /// <summary>Seconds for which it lies on once its time is over, as long as it is in view, and those in which it then fades.</summary>
    private const float SeenSeconds = 40, FadeSeconds = 0.7f;

    /// <summary>Mass in kilograms from which on any body also knocks it loose by leaning on it.</summary>
    private const float LeastLeaningMass = 700;

    /// <summary>
    /// Impulse from which on it counts as jammed between a vehicle and something that stands firm, and the metres a second that a vehicle may give it in
    /// a step against its friction.
    /// </summary>
    private const float JammedImpulse = 400, PushedSpeed = 0.4f;

    /// <summary>
    /// Seconds for which a vehicle leans on it at full throttle until it gives way, the acceleration in metres a second squared that counts as that, and
    /// seconds without it after which they begin anew.
    /// </summary>
    private const float LeaningSeconds = 0.3f, LeaningAcceleration = 2, LeaningPause = 0.5f;

    /// <summary>Seconds at full throttle after which also a post gives way that shares the push with a house.</summary>
    private const float StrainingSeconds = 1;

    /// <summary>Metres a second below which a vehicle that has knocked it loose does not get past, and gets through it after the same seconds.</summary>
    private const float JammedSpeed = 1;

    /// <summary>Seconds in which all contacts with it are one blow. Those of a crash take two steps or three.</summary>
    private const float BlowSeconds = 0.1f;

    private const string SmashSound = "Environment/LootableCrate";

    private readonly Vector3 initialPosition;
    private ParentedVFXParameters? burning;
    private SimpleDirectedVFXParameters? leak;
    private int leakSoundID = -1;
    private double dieTime;

    /// <summary>What touches it; null while nothing has since it was last hidden. The city has sixty thousand props, and hardly any is ever touched.</summary>
    private Touches? touches;

    private bool isCopyShown = true;

    /// <param name="place">Position, rotation and scale in the world. A shear, by which a wide thing follows a slope, becomes a tilt.</param>
    public PseudoDynamicObject(PDOInfo info, Matrix4x4 place)
    {
        Vector3 right = place.X.AsVector3(), up = place.Y.AsVector3(), ahead = place.Z.AsVector3();
        (Info, initialPosition, InitialScale) = (info, place.Translation, new(right.Length(), up.Length(), ahead.Length()));
        InitialRotation = Rotations.Look(ahead, Vector3.Cross(ahead, right));
    }

    public PDOInfo Info { get; }
    public int ID { get; private set; } = RuntimeIDUtils.UndefinedID;
    public RigidbodyState PhysicsState { get; private set; } = RigidbodyState.Static;

    /// <summary>Presenter that shows it, or null while it is hidden.</summary>
    public PDOPresenter? Presenter { get; private set; }

    public bool IsShown => Presenter != null;
    public bool IsDynamic => PhysicsState == RigidbodyState.Dynamic;
    public Vector3 Centre => Presenter?.Transform.ToWorld(Presenter.Collider.Centre) ?? initialPosition;

    /// <summary>The balloon that it hangs on, if any.</summary>
    public AerostatController? AerostatController { get; internal set; }

    /// <summary>Its picture in the location. Without one the prop always draws itself.</summary>
    internal PDOCopy? Copy { get; set; }

    /// <summary>See <see cref="PDOPlace.BlocksWays"/>.</summary>
    internal bool BlocksWays { get; set; } = true;

    internal int Sector { get; set; }

    /// <summary>Whether it is to be shown when its turn in the queue comes.</summary>
    internal bool WaitActive { get; set; }

    private protected PDOLinks Links { get; private set; } = null!;
    private protected Quaternion InitialRotation { get; }
    private protected Vector3 InitialScale { get; }
    private protected double Now => Links.Receiver.Clock.Now;

    private Touches Felt => touches ??= new();

    public int GetInstanceID() => ID;

    public Vector3 GetInstancePosition() => Presenter?.Transform.Position ?? initialPosition;

    /// <summary>Shows it at rest in its place, or hides and resets it.</summary>
    public virtual void TogglePDO(bool status)
    {
        WaitActive = status;
        if (status == IsShown) return;
        Links.Receiver.OnTogglePDO(this, status);
        if (!status)
        {
            ResetPDO();
            Links.Return(Presenter!);
            Presenter = null;
            return;
        }
        Presenter = Links.Take();
        Presenter.Setup(this, initialPosition, InitialRotation, InitialScale, BlocksWays);
        if (Copy == null) ShowOwnModel(Info.Model);
        else ShowCopy(true);
    }

    public virtual void MakeDynamic(PDOInteractionTypes interactionType)
    {
        if (IsDynamic || Presenter == null || (Info.LeastMass > 0 && interactionType != PDOInteractionTypes.Collision)) return;
        PhysicsState = RigidbodyState.Dynamic;
        Felt.Lean.Seconds = Felt.Strain.Seconds = 0;
        if (Info.BrokenMeshVariables.Length > 1) ShowOwnModel(Links.Random.Pick(Info.BrokenMeshVariables));
        else if (!Presenter.Renderer.IsEnabled) ShowOwnModel(Info.Model);
        Presenter.MakeDynamic();
        LieFor(Links.Player.IsPlayerCarDrive() ? VehicleCollisionLiveTime : PlayerCollisionLiveTime);
        foreach (var effect in Info.OnTurnDynamicEffects) Play(effect);
        StartLeak();
        if (Info.Lift > 0) Links.Receiver.StartStepping(this);
        Links.Receiver.OnPDOBecomeDynamic(this);
    }

    public virtual void Hit(in HitParams hitParams)
    {
        InteractedWith(hitParams.OtherId);
        if (Info.DynamicOnHit) MakeDynamic(PDOInteractionTypes.Any);
    }

    /// <summary>Notes a touch. The hero's starts its time anew.</summary>
    public void InteractedWith(int id)
    {
        if (id == RuntimeIDUtils.UndefinedID) return;
        if (id == Links.Player.GetPlayerID()) LieFor(PlayerCollisionLiveTime);
        if (Links.Player.IsCarIDPlayer(id)) LieFor(VehicleCollisionLiveTime);
    }

    /// <summary>Whether no other bullet has hit it in this step. The pellets of a shot push it together, or it would fly over the roofs.</summary>
    internal bool IsFirstBullet()
    {
        bool isFirst = Felt.LastBullet != Now;
        Felt.LastBullet = Now;
        return isFirst;
    }

    /// <summary>Whether its time is over.</summary>
    internal bool IsDie() => Info.DieTimer && AerostatController == null && dieTime < Now;

    /// <summary>Whether it is gone, once its time is over, though it is in view all the while.</summary>
    /// <param name="isInTheWay">Whether so much lies about that it fades at once.</param>
    internal bool HasFaded(bool isInTheWay)
    {
        if (isInTheWay) dieTime = Math.Min(dieTime, Now - SeenSeconds);
        float faded = (float)(Now - dieTime - SeenSeconds) / FadeSeconds;
        if (faded > 0) Presenter!.Renderer.Values.Set(LookNames.Colour, new Vector4(1, 1, 1, MathF.Max(1 - faded, 0)));
        return faded > 1;
    }

    internal void SetUpPDO(PDOLinks links, int id) => (Links, ID) = (links, id);

    /// <summary>Shows or hides the location's picture of it.</summary>
    internal void ShowCopy(bool isShown)
    {
        if (isCopyShown == isShown) return;
        isCopyShown = isShown;
        Copy?.Show(isShown);
    }

    /// <summary>
    /// Notes that something goes on pressing against it. A vehicle that stood at it when it set off would never get past. What is rooted takes a blow.
    /// </summary>
    internal void OnPressed(in Contact contact)
    {
        if (IsDynamic) FeelJam(contact);
        else if (contact.OtherBody is { } other && CanLean(other))
        {
            FeelLeaning(contact, other);
            KnockLoose(contact);
        }
    }

    internal virtual void OnContact(in Contact contact)
    {
        InteractedWith(RuntimeIDUtils.OwnerOf(contact.Other));
        if (IsDynamic) FeelJam(contact);
        if (Now - Felt.Blow.Since > BlowSeconds) Felt.Blow = (Now, 0);
        Felt.Blow.Impulse += contact.Impulse.Length();
        KnockLoose(contact);
    }

    /// <summary>Whether a body knocks it loose by leaning on it. Who rides is light, but gets past what is made of a few boards.</summary>
    private bool CanLean(Body other)
        => other.Mass >= LeastLeaningMass || (Info.Splinters && other.Object.Layer == other.World.Layers[MissionLayers.Vehicle]);

    private void FeelLeaning(in Contact contact, Body other)
    {
        ref var press = ref Felt.Press;
        press = (Now, (press.Time == Now ? press.Impulse : 0) + contact.Impulse.Length());
        if (press.Impulse > other.Mass * LeaningAcceleration * Clock.Step) Count(ref Felt.Lean);
        if (other.Object.Find<IStraining>()?.StrainsAgainst(contact.Point) == true) Count(ref Felt.Strain);

        void Count(ref (double Last, float Seconds) time)
        {
            if (time.Last != Now) time = (Now, (Now - time.Last < LeaningPause ? time.Seconds : 0) + Clock.Step);
        }
    }

    private void LieFor(float seconds)
    {
        dieTime = Now + seconds;
        Presenter?.Renderer.Values.Clear();
    }

    /// <summary>
    /// Lets a vehicle through that has knocked it loose and now jams it against a wall or the next hedge: a thing that gave way must not stop it after all.
    /// </summary>
    private void FeelJam(in Contact contact)
    {
        if (!Presenter!.IsRunOver || contact.OtherBody is not { } other || !CanLean(other)) return;
        var felt = Felt;
        felt.Jam = MathF.Max(0, felt.Jam + contact.Impulse.Length() - Info.BodyMass * (contact.RelativeVelocity.Length() + PushedSpeed));
        // A trunk is so heavy that the throttle alone never tells it from one that is pushed along.
        if (other.Velocity.Length() < JammedSpeed) FeelLeaning(contact, other);
        else felt.Lean.Seconds = felt.Strain.Seconds = 0;
        if (felt.Jam < JammedImpulse && felt.Lean.Seconds < LeaningSeconds && felt.Strain.Seconds < StrainingSeconds) return;
        felt.Jam = felt.Lean.Seconds = felt.Strain.Seconds = 0;
        Presenter.LetPass(other);
        other.Velocity = contact.Velocity + contact.RelativeVelocity * (other.Mass / (other.Mass + Info.BodyMass));
    }

    private void KnockLoose(in Contact contact)
    {
        if (IsDynamic || !IsShown) return;
        float impulse = Felt.Blow.Impulse;
        bool isOvercome = impulse >= Info.StayImpulse || Felt.Lean.Seconds >= LeaningSeconds || Felt.Strain.Seconds >= StrainingSeconds;
        if (isOvercome && Info.YieldsTo(contact.OtherBody?.Mass ?? 0, impulse))
            Felt.Filter.Send(ID, contact, Links.Dialer);
    }

    /// <summary>Gives way to a very heavy body: in pieces, or whole.</summary>
    internal void RollOver(Body body)
    {
        if (!Info.Splinters)
        {
            Presenter!.LetPass(body);
            return;
        }
        Links.Play(VisualEffectType.Smashed, SmashSound, Centre, Vector3.UnitY);
        ShowCopy(false);
        TogglePDO(false);
    }

    internal void StartBurning(string effect, Vector3 position)
    {
        if (burning != null || Presenter == null) return;
        Links.Effects.PlayEffect(burning = new(effect, Presenter.Transform, Presenter.Transform.ToLocal(position)));
    }

    internal void StopBurning() => Stop(ref burning);

    /// <summary>Advances by one physics step, from <see cref="PDOManager.StartStepping"/> until it answers false.</summary>
    internal virtual bool Step()
    {
        if (!IsDynamic || Info.Lift == 0) return false;
        Presenter!.Body.Push(Vector3.UnitY * Info.Lift, ForceMode.Acceleration);
        return true;
    }

    /// <summary>Undoes what happened to it, right before it is hidden.</summary>
    private protected virtual void ResetPDO()
    {
        PhysicsState = RigidbodyState.Static;
        touches = null;
        StopBurning();
        if (leak != null) Links.Effects.StopEffect(leak);
        Links.Sounds.Stop(leakSoundID);
        (leak, leakSoundID) = (null, -1);
    }

    /// <summary>Makes it draw itself from now on, in place of its copy.</summary>
    private protected void ShowOwnModel(string model)
    {
        var shown = Presenter!.World.Models.Get(model);
        (Presenter.Renderer.Model, Presenter.Renderer.Hull, Presenter.Renderer.IsEnabled) = (shown, CrownOf(shown.Bounds), true);
        ShowCopy(false);
    }

    /// <summary>What of a tree can hide somebody. The box of the whole would reach down to the ground round its trunk, and so over the car that fells it.</summary>
    private Box? CrownOf(Box whole)
    {
        const float leastShare = 0.3f;
        return Info.LeastMass > 0 && Info.Size.Y < whole.Max.Y * (1 - leastShare) ? new(whole.Min.WithY(Info.Size.Y), whole.Max) : null;
    }

    private protected void Play(PDOEffect effect)
        => Links.Play(effect.Effect, effect.Sound, Presenter!.Transform.ToWorld(Vector3.UnitY * effect.Height), Vector3.UnitY);

    private protected void Stop(ref ParentedVFXParameters? effect)
    {
        if (effect != null) Links.Effects.StopEffect(effect);
        effect = null;
    }

    private void StartLeak()
    {
        var (effect, sound, height) = Info.LeakEffect;
        var place = initialPosition + Vector3.UnitY * height;
        leak = new();
        leak.Set(effect, ID);
        leak.Set(place, Vector3.UnitY);
        Links.Effects.PlayEffect(leak);
        leakSoundID = Links.Sounds.Play(sound, place, 0);
    }

    private sealed class Touches
    {
        /// <summary>Time at which something began to touch it, and the impulse of all contacts since then.</summary>
        public (double Since, float Impulse) Blow = (double.NegativeInfinity, 0);

        /// <summary>Time at which a vehicle last leant on it at full throttle, and the seconds for which it has.</summary>
        public (double Last, float Seconds) Lean = (double.NegativeInfinity, 0);

        /// <summary>The same for a vehicle that its engine can't move, however little of that push arrives here.</summary>
        public (double Last, float Seconds) Strain = (double.NegativeInfinity, 0);

        /// <summary>Time of the last step in which a vehicle has pressed on it, and the impulse of all parts of its hull together.</summary>
        public (double Time, float Impulse) Press = (double.NegativeInfinity, 0);

        /// <summary>Impulse that a vehicle has lately lost to it while it lay loose, beyond that of pushing it along.</summary>
        public float Jam;

        public double LastBullet = double.NegativeInfinity;

        public CollisionEnterFilter Filter => field ??= new();
    }
}

/// <summary>A prop of a quest that only one kind of interaction may knock loose.</summary>
public sealed class QuestPseudoDynamicObject(PDOInfo info, Vector3 position, Quaternion rotation)
    : PseudoDynamicObject(info, Rotations.Compose(position, rotation, Vector3.One))
{
    public PDOInteractionTypes MeansOfActivation { get; init; } = PDOInteractionTypes.Any;

    /// <summary>Whether it may be put down again once it is destroyed, for its quest to read.</summary>
    public bool AbleToSpawnAfterDestroy { get; init; }

    /// <summary>Whether the hero has taken it apart.</summary>
    public bool WasLooted { get; internal set; }

    public override void MakeDynamic(PDOInteractionTypes interactionType)
    {
        if (MeansOfActivation == PDOInteractionTypes.Any || MeansOfActivation == interactionType) base.MakeDynamic(interactionType);
    }
}
