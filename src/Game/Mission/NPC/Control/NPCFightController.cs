using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Animation;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Looks;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.NPC.Control;

/// <summary>
/// How somebody fights who attacks the hero together with others, so that each of them asks for another answer: he strikes twice in a row, waits behind his
/// guard, or comes running with his boot ahead, which drives the hero back.
/// </summary>
internal enum FightingStyle { Plain, Hasty, Guarded, Booted }

/// <summary>
/// A person's melee attacks, one after the other at the rate of his weapon. Between them he keeps his guard up and faces his enemy.
/// </summary>
internal sealed class NPCFightController(IUniversalDialer dialer, LayerMask groundLayerMask, ISoundManager soundManager,
    IExplosionManager explosionManager, IPlayerManager playerManager, IDatabaseManager databaseManager, INPCManager npcManager, FightTurns turns,
    StreetVoices voices)
    : HumanoidFightController(dialer, groundLayerMask, soundManager, explosionManager, playerManager, turns)
{
    /// <summary>Degrees a second by which he follows his enemy between two blows.</summary>
    private const float TurnSpeed = 360;

    /// <summary>Seconds in which a run dies away into the last steps before a blow.</summary>
    private const float SlowDownTime = 0.15f;

    /// <summary>Metres from a target that several attack, between which those wait whose turn it is not, and how fast they step; 1 is a run.</summary>
    private const float NearestWait = 1.9f, FarthestWait = 2.5f, WaitPace = 0.7f;

    /// <summary>
    /// Metres by which the second row stands behind the first, and by which every other one of it stands further back; the distance from which on somebody
    /// runs in for his blow.
    /// </summary>
    private const float SecondRow = 1.3f, Stagger = 0.6f, RunIn = 2.8f;

    /// <summary>Metres before his feet within which he minds a body on the ground.</summary>
    private const float Stride = 0.3f;

    /// <summary>Push by his neighbours from which on he runs to where he has room.</summary>
    private const float Hustle = 0.4f;

    /// <summary>The same distance for the one who comes next.</summary>
    private const float StepIn = 1.7f;

    /// <summary>Seconds for which he only keeps his guard up as a fight begins, or as he joins one, and after which without one the next counts as new.</summary>
    private const double Meeting = 0.3, Joining = 0.2, Parting = 5;

    /// <summary>Seconds after a blow that has driven him back from which on he covers himself, and for which he does so.</summary>
    private const double CoverDelay = 0.4, CoverSeconds = 1.5;

    /// <summary>Seconds for which he covers himself against a blow that he has seen coming.</summary>
    private const double ParrySeconds = 0.5;

    /// <summary>Seconds for which he slips aside from one that no guard stops, and metres a second.</summary>
    private const double SlipSeconds = 0.25;
    private const float SlipSpeed = 4;

    /// <summary>Seconds for which he stays behind his weapon before he comes at a blade, as a fight begins and between two blows.</summary>
    private const double Caution = 0.8;

    /// <summary>Metres from a blade within which he runs up behind his weapon.</summary>
    private const float BladeDistance = 7;

    /// <summary>Degrees a second by which he turns behind his guard: one can get round it.</summary>
    private const float GuardTurnSpeed = 80;

    /// <summary>As <see cref="ShortestWindUp"/>, when he strikes back at once. Of several nobody is that quick: one has to see whose blow it is.</summary>
    private const float Answer = 0.6f;

    /// <summary>Seconds for which he gives way to a blow that has not shaken him.</summary>
    private const double GiveWaySeconds = 0.35;

    /// <summary>Metres a second at which he is shouldered aside by whoever breaks out.</summary>
    private const float JostledSpeed = 3.5f;

    /// <summary>As <see cref="ShortestWindUp"/>, for the second blow of somebody hasty, and the seconds for which he then only catches his breath.</summary>
    private const float SecondWindUp = 0.6f;
    private const double Breather = 1.5;

    /// <summary>Metres from the hero within which somebody waits behind his guard, and the seconds for which he does so and drops it again.</summary>
    private const float GuardDistance = 3.2f;
    private const double GuardSeconds = 2.2, DropSeconds = 1.3;

    /// <summary>Metres from which somebody takes his run-up, and the same seconds for the boot at its end: it is the run that one sees coming.</summary>
    private const float RunUpDistance = 2.7f, BootWindUp = 0.5f;

    private const string Boot = "MeleeMove/Boot/KickPush";

    private const string Effort = "NPC/Vocalize/Effort/Man";

    /// <summary>How many of his blows one hears from his mouth.</summary>
    private const float EffortChance = 0.45f;

    /// <summary>How many of his gestures go with a call to his enemy as he waits.</summary>
    private const float TauntChance = 0.35f;

    /// <summary>Seconds in which he puts his other foot ahead.</summary>
    private const float ShiftTime = 0.08f;

    private readonly WaitingGame game = new();
    private NPCMeleeWeaponInfo? weapon;
    private double nextBlowAt, foughtAt = double.NegativeInfinity;
    private double backsUntil = double.NegativeInfinity, slipsUntil = double.NegativeInfinity;
    private bool isFighting, answers;

    /// <summary>Whether this is the second of two blows in a row, and whether he strikes with his boot.</summary>
    private bool isSecond, isBooted;

    /// <summary>Whether he has stood in the second row as his turn came.</summary>
    private bool runsIn;

    /// <summary>Whether he faces a blade, or as a lone constable the hero, with a weapon of his own, which stops blows unless he draws back for one.</summary>
    private bool isWary;

    /// <summary>The voice in which he strains; none for monsters and robots.</summary>
    public PersonVoice? Voice { private get; init; }

    /// <summary>Whether he has been taught to keep his truncheon before him where no other one helps him.</summary>
    public bool IsConstable { private get; init; }

    /// <summary>How he fights the hero in company with bare hands. Alone, with a weapon or against others he fights plainly.</summary>
    public FightingStyle OwnStyle { private get; init; }

    private FightingStyle Style
        => IsAfterHero && Voice != null && weapon is { IsShield: false, GameplayModel: null } && HasCompany ? OwnStyle : FightingStyle.Plain;

    /// <summary>Whether others come to blows with the same one.</summary>
    public bool HasCompany => Turns.HasCompany(Id);

    /// <summary>Whether he strikes next or draws back already, which is when his target sees the sign over his head.</summary>
    public bool IsAboutToStrike => IsDrawingBack || (!IsRecovering && Turns.MenaceTo(Id, CurrentTarget) == Menace.IsNext);

    /// <summary>Updates the fight for one physics step. False when he has nothing more to do; a blow that has begun is completed.</summary>
    public bool Step(NPCMeleeWeaponInfo inHand, (int Id, Vector3 Position) target, bool wants)
    {
        if (inHand != weapon) Take(inHand);
        ShowGuard();
        if (!IsReadyToWork || (!wants && (!IsProcessed || IsChase))) return false;
        isFighting = true;
        SetTarget(target.Id, target.Position);
        double now = Body.Clock.Now;
        isWary = IsWaryOf(target.Id, inHand);
        if (now - foughtAt > Parting) nextBlowAt = now + (isWary ? Caution : HasCompany ? Joining : Meeting);
        foughtAt = now;
        if (!Turns.MayStrike(Id, Place.Position, target.Id, isReady: now >= nextBlowAt && now >= backsUntil) && !IsProcessed)
        {
            // Who stands on the ground has no weight. Without this look, a push from below would let him float away.
            CheckGround();
            if (OnGround) Wait(target.Position);
            return OnGround;
        }

        EndWait();
        float pace = ControlledAnimator.GetNumber(HumanoidAnimationsContainer.ForwardHash);
        bool wasChase = IsChase;
        MoveAndAttackProcess();
        if (wasChase && !IsChase) nextBlowAt = now + 1 / inHand.FireRate + (isWary ? Caution : 0);
        if (wasChase && IsChase)
        {
            float step = ControlledAnimator.GetNumber(HumanoidAnimationsContainer.ForwardHash);
            ControlledAnimator.Set(HumanoidAnimationsContainer.ForwardHash,
                Numbers.Lerp(pace, step, Numbers.Approach(SlowDownTime, Body.Clock.Delta)));
            ControlledAnimator.Set(HumanoidAnimationsContainer.FightHash, false);
        }

        if (!IsToReleaseController) return OnGround;
        answers = false;
        Release();
        bool isWinded = isSecond;
        isSecond = !isSecond && Style == FightingStyle.Hasty;
        if (isSecond)
        {
            nextBlowAt = now;
            Turns.Answer(Id);
        }
        else Turns.End(Id);
        if (isWinded) nextBlowAt = now + Breather;
        ControlledAnimator.Set(HumanoidAnimationsContainer.FightHash, wants);
        return true;
    }

    /// <summary>Runs up to somebody who holds a blade with his own weapon before him. Call it in each step in which he does not fight yet.</summary>
    public void Approach(NPCMeleeWeaponInfo inHand, (int Id, Vector3 Position) target)
    {
        isWary = IsWaryOf(target.Id, inHand) && Vector3.Distance(Place.Position, target.Position) < BladeDistance;
        if (isWary) Turns.KeepGuard(Id, Place);
        ControlledAnimator.Set(HumanoidAnimationsContainer.WaitsHash, isWary);
        if (Body.Clock.Now < slipsUntil) Slip(1);
    }

    public void Stop()
    {
        ShowGuard();
        if (!isFighting) return;
        isFighting = answers = isSecond = false;
        EndWait();
        Release();
        Reset();
    }

    /// <summary>Covers himself for a while after a blow that has driven him back. Only people know how.</summary>
    public void Cover()
    {
        if (Voice == null) return;
        Turns.End(Id);
        double from = Body.Clock.Now + CoverDelay;
        Turns.RaiseGuard(Id, Place, from, nextBlowAt = from + CoverSeconds);
    }

    /// <summary>Strikes back at once at somebody whose blow his guard has taken.</summary>
    public void StrikeBack()
    {
        Turns.LowerGuard(Id);
        Turns.Answer(Id);
        (nextBlowAt, answers) = (Body.Clock.Now, true);
    }

    /// <summary>Covers himself against a blow that he has seen coming, or slips aside from one that no guard stops, and strikes back then.</summary>
    private void Foil(bool breaksGuards)
    {
        double now = Body.Clock.Now;
        if (!breaksGuards) Turns.RaiseGuard(Id, Place, now, now + ParrySeconds);
        else
        {
            Turns.NoteSlip(Id);
            Turns.Answer(Id, SlipSeconds);
            (nextBlowAt, answers, slipsUntil) = (now, true, now + SlipSeconds);
        }
    }

    /// <summary>
    /// Slips aside from a kick that he has seen coming, and strikes back. Only people know how, and nobody does who draws back for a blow.
    /// </summary>
    /// <returns>Whether he does.</returns>
    public bool AvoidKick()
    {
        if (Voice == null || IsDrawingBack) return false;
        Foil(breaksGuards: true);
        return true;
    }

    /// <summary>Steps back from a blow.</summary>
    public void GiveWay() => backsUntil = Body.Clock.Now + GiveWaySeconds;

    /// <summary>One sees it coming, and can step away, or strike first even with a bat.</summary>
    protected override float ShortestWindUp => isBooted ? BootWindUp : isSecond ? SecondWindUp : answers && !HasCompany ? Answer : 0.78f;

    /// <summary>Nor does anybody overlook one who comes running.</summary>
    protected override bool IsAnswer => answers || isBooted;

    protected override bool RunsUp => isBooted || runsIn;

    /// <summary>A boot drives whoever it meets back, which is harm enough.</summary>
    protected override bool Staggers => isBooted;

    protected override float StaggeringShare => 1;

    protected override MeleeFightMoveInfo ChooseUsualMove()
    {
        isBooted = Style == FightingStyle.Booted;
        runsIn = HasCompany && Vector3.Distance(Place.Position, TargetPosition) > RunIn;
        return isBooted ? databaseManager.GetInfo<MeleeFightMoveInfo>(Boot) : base.ChooseUsualMove();
    }

    protected override void Swing()
    {
        base.Swing();
        if (Voice is { } voice && Body.World.RandomFor("Efforts").Chance(EffortChance))
            voices.Play(voice, Effort, Presenter.GetBoneTransform(HumanBone.Head));
    }

    /// <summary>
    /// Keeps his guard up and faces his enemy. Where others attack the same one, he steps out of their way, circles him and dares him, until he comes next
    /// and steps in.
    /// </summary>
    private void Wait(Vector3 enemy)
    {
        float delta = Body.Clock.Delta;
        var way = (enemy - Place.Position).Flat();
        bool isCrowded = Turns.IsCrowded(Id, enemy, out float push), isNext = Turns.MenaceTo(Id, CurrentTarget) == Menace.IsNext;
        int side = MathF.Sign(push);
        bool slips = Body.Clock.Now < slipsUntil, backs = Body.Clock.Now < backsUntil;
        bool isBehindGuard = Style == FightingStyle.Guarded && way.Length() < GuardDistance && (Body.Clock.Now + Id) % (GuardSeconds + DropSeconds) < GuardSeconds;
        if ((isWary || isBehindGuard) && !isNext && !backs) Turns.KeepGuard(Id, Place);
        else if (!slips && Voice != null && weapon is { IsShield: false } && Turns.IsForeseen(CurrentTarget, Id, out bool breaksGuards))
            Foil(breaksGuards);
        bool isGuarded = Turns.IsGuarded(Id) && !(isWary && isCrowded);
        Place.Rotation = Rotations.Toward(Place.Rotation, Rotations.Look(way), (isGuarded ? GuardTurnSpeed : TurnSpeed) * delta);
        float ahead = 0, aside = 0;
        if (isCrowded && !isNext && !isGuarded && !backs && Voice is { } voice)
        {
            var looks = Body.World.RandomFor("Taunts");
            bool hasFists = weapon is { IsShield: false, GameplayModel: null };
            bool taunts = game.Play(Body.Clock.Now, Body.World.RandomFor("Waiting"), looks, side, hasFists);
            if (taunts && looks.Chance(TauntChance) && !voices.IsHeard(voice)) npcManager.CallOut(Id);
        }
        else game.End();
        ControlledAnimator.Set(HumanoidAnimationsContainer.StanceHash, game.IsShifted ? 1 : 0, ShiftTime, delta);
        // Of several only the one who strikes raises his weapon; the others hold theirs before them, as does whoever stops a blade.
        ControlledAnimator.Set(HumanoidAnimationsContainer.WaitsHash,
            (isCrowded || isWary) && !isNext && weapon is { IsShield: false, GameplayModel: not null });
        if (game.Gesture is { } gesture) ControlledAnimator.SetClip(HumanoidAnimationsContainer.GestureAnimationName, gesture);
        ControlledAnimator.Set(HumanoidAnimationsContainer.GesturesHash, game.Gesture != null);
        if (backs) ahead = -1;
        else if (isCrowded && !isGuarded)
        {
            float distance = way.Length();
            bool takesRunUp = isNext && Style == FightingStyle.Booted;
            float back = !Turns.StandsBehind(Id, Place.Position, CurrentTarget, enemy) ? 0 : Id % 2 == 0 ? SecondRow : SecondRow + Stagger;
            ahead = takesRunUp ? (distance < RunUpDistance ? -1 : 0)
                : distance < (isNext ? StepIn : NearestWait + back) ? -1 : distance > (isNext ? StepIn : FarthestWait + back) ? 1 : game.Ahead;
            aside = side != 0 ? side : game.Aside;
        }

        if (!isNext && !backs)
        {
            var step = (Place.Forward * ahead + Place.Right * aside).Unit() * Stride;
            int off = Turns.SideOffBodies(Id, Place.Position, Place.Right);
            if (off == 0 && step != Vector3.Zero) off = Turns.SideOffBodies(Id, Place.Position + step, Place.Right);
            if (off != 0)
            {
                (ahead, aside) = (0, off);
                game.GoTo(off);
            }
        }

        if (Turns.FindWayAside(Place.Position, CurrentTarget, enemy) is { } room && HasGround(room))
        {
            ControlledAnimator.Slide = room * JostledSpeed;
            (ahead, aside) = (0, MathF.Sign(Vector3.Dot(room, Place.Right)));
        }

        if (slips)
        {
            (ahead, aside) = (0, side < 0 ? -1 : 1);
            Slip(aside);
        }

        if (ahead != 0 && !HasGround(Place.Forward * ahead)) ahead = 0;
        if (aside != 0 && !HasGround(Place.Right * aside)) aside = 0;
        bool steps = ahead != 0 || aside != 0;
        ControlledAnimator.Set(HumanoidAnimationsContainer.ForwardHash, ahead * (backs ? 1 : WaitPace), backs ? 0 : SlowDownTime, delta);
        ControlledAnimator.Set(HumanoidAnimationsContainer.SideHash, aside * (MathF.Abs(push) > Hustle ? 1 : WaitPace), SlowDownTime, delta);
        ControlledAnimator.Set(HumanoidAnimationsContainer.CirclingHash, steps);
        ControlledAnimator.Set(HumanoidAnimationsContainer.FightHash, !steps);
    }

    private void Slip(float aside)
    {
        if (HasGround(Place.Right * aside)) ControlledAnimator.Slide = Place.Right * (aside * SlipSpeed);
    }

    private bool IsWaryOf(int target, NPCMeleeWeaponInfo inHand)
        => Voice != null && inHand is { IsShield: false, GameplayModel: not null }
            && (Turns.HoldsBlade(target) || (IsConstable && IsAfterHero && !HasCompany));

    private void ShowGuard() => ControlledAnimator.Set(HumanoidAnimationsContainer.CoversHash, !isWary && Turns.IsGuarded(Id));

    private void EndWait()
    {
        game.End();
        ControlledAnimator.Set(HumanoidAnimationsContainer.StanceHash, 0, ShiftTime, Body.Clock.Delta);
        ControlledAnimator.Set(HumanoidAnimationsContainer.GesturesHash, false);
        ControlledAnimator.Set(HumanoidAnimationsContainer.CirclingHash, false);
        ControlledAnimator.Set(HumanoidAnimationsContainer.WaitsHash, false);
    }

    private void Take(NPCMeleeWeaponInfo inHand)
    {
        Stop();
        weapon = inHand;
        SetMeleeFightMoveInfos(inHand.MeleeFightMoveInfos.Select(databaseManager.GetInfo));
        SetWeapon(inHand, muzzle: null);
    }
}
