using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.NPC.Arms;

/// <summary>
/// Tells those who fire at the hero when and where to. Their first volley goes beside him, as does one from outside the picture, so that he notices
/// them before he is hurt; after that they aim where he was a moment ago, so that it helps to run. The more of them fire, the longer each takes to find
/// his aim, and in the first seconds of a fight with several hardly a shot is meant to hit.
/// </summary>
[Singleton]
public sealed class Marksmanship : Component, IMarksmanship
{
    /// <summary>How many may fire before it makes them worse, and from how many on they shoot as in a large crowd.</summary>
    private const int Few = 1, Crowd = 6;

    /// <summary>
    /// Up to so many automatic guns, and of the police, pause between bursts, in which the hero can answer. At one who only stands there just the last one
    /// does.
    /// </summary>
    private const int Bursts = 8, BurstsOfPolice = 2;

    /// <summary>Seconds without a shot after which somebody has to find his aim again. In a crowd it helps to hide for a moment.</summary>
    private const float Calm = 8, CalmInCrowd = 4.5f;

    /// <summary>The same for rockets. It is longer than the time from one to the next, so that only the first goes beside him.</summary>
    private const float CalmWithRockets = RocketPause + Calm;

    /// <summary>
    /// Metres that the hero has to move for that, and seconds for which his own shots do as well in a crowd. Whoever only stands there is found at once,
    /// even if he fires.
    /// </summary>
    private const float Shift = 1.5f, UnderFire = 6;

    /// <summary>Metres a second from which on the hero moves, and seconds without after which he stands still.</summary>
    private const float Walk = 1, Settling = 3;

    /// <summary>Seconds for which somebody finds his aim.</summary>
    private const float Finding = 0.45f, FindingInCrowd = 1;

    /// <summary>Seconds after the hero has come out of hiding within which a volley at him takes as long as in a crowd to find him.</summary>
    private const double Surprise = 1.5;

    /// <summary>The part of that time where he comes out just where he went in: they wait for him there.</summary>
    private const float Expected = 0.4f;

    /// <summary>Metres that somebody has gone since his last volley for coming round, and the height at which shots meet the hero's cover.</summary>
    private const float Detour = 4, Shin = 0.4f;

    /// <summary>Share of the well aimed shots that the cover takes behind which he stands.</summary>
    private const float StoppedByCover = 0.75f;

    /// <summary>Metres above his head at which shots pass that are only to keep him down.</summary>
    private const float Hairbreadth = 0.2f;

    /// <summary>
    /// Share of them that go beside somebody who makes use of a cover, even if it does not stand between them, and the metres from which on they do so:
    /// whoever wants to hit him there has to come near.
    /// </summary>
    private const float BesideDucked = 0.7f, Near = 10;

    /// <summary>The same for whoever stands in the open before several of them. It is hard to see who fires from so far away.</summary>
    private const float BesideDistant = 0.6f, Far = 24;

    /// <summary>Seconds after he has come up to fire for which he makes use of his cover.</summary>
    private const double Peek = 2.5;

    /// <summary>Number of gunmen from which on a fight begins with warnings, its seconds, and the time from one shot at the hero to the next meanwhile.</summary>
    private const int Several = 3;

    private const double Warnings = 3.5, WarningPause = 0.7;

    /// <summary>Seconds after which somebody outside the picture begins with a volley beside the hero again.</summary>
    private const double UnseenCalm = 3;

    /// <summary>
    /// Share of the later shots from outside the picture that still go beside somebody who moves or fights, and the seconds without a step after which
    /// a fight no longer counts.
    /// </summary>
    private const float BesideBusy = 0.75f;

    private const double LongestStand = 10;

    /// <summary>Metres by which a bullet of the first volley misses, and by which a rocket goes wider, so that its blast only grazes him.</summary>
    private const float LeastMiss = 0.8f, MostMiss = 1.3f, WideOfBlast = 3;

    /// <summary>The longest time in seconds by which an aim is late, and the shortest in a crowd, which a hero who keeps moving so outruns.</summary>
    private const float SlowestEye = 0.1f, SlowestEyeInCrowd = 0.26f, QuickestEyeInCrowd = 0.04f;

    /// <summary>
    /// Factors for the best police on the seconds in which they find their aim, and on those by which it is late, as long as the hero can see who fires.
    /// </summary>
    private const float TrainedFinding = 0.4f, TrainedEye = 0.5f;

    /// <summary>Shares of their shots that go beside somebody in the open from afar, and from outside the picture.</summary>
    private const float TrainedBesideDistant = 0.2f, TrainedBesideBusy = 0.5f;

    /// <summary>Seconds from any rocket or shell at the hero to the next rocket of somebody on foot: he can only run from one at a time.</summary>
    private const float RocketPause = 8;

    /// <summary>Metres, and metres up or down, within which a policeman walks up to somebody who gives up, instead of firing.</summary>
    private const float ArrestReach = 25, ArrestHeight = 3;

    [Inject] private FightTurns fightTurns = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IDefaultPlayerActor heroOnFoot = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    private readonly List<Gunner> gunners = [];
    private double heroFiredAt = double.NegativeInfinity, heroWalkedAt, heroMovedAt, heroActedAt, nextRocket;
    private double firedAt = double.NegativeInfinity, fightAt, hurtsAt;

    /// <summary>Whether somebody with an automatic gun fires at the hero in bursts.</summary>
    public bool IsForBursts(int shooter)
        => fightTurns.CountGunmen(playerManager.GetPlayerID()) <= (IsStill ? 1 : policeManager.IsIDCop(shooter) ? BurstsOfPolice : Bursts);

    /// <summary>Whether the hero has fired lately.</summary>
    public bool HeroFires => Clock.Now - heroFiredAt < UnderFire;

    /// <summary>Whether the hero has only stood there for some seconds, in the open.</summary>
    public bool IsStill => Clock.Now - heroMovedAt > Settling;

    public bool IsEasyPrey => Clock.Now - heroActedAt > Settling && policeManager.Training() > 0 && !playerManager.IsPlayerCarDrive();

    /// <summary>Time until which they only threaten a hero who has no gun in his hand.</summary>
    public double SparesUnarmedUntil { get; set; }

    /// <summary>Whether the hero can't be expected to look round for somebody behind him.</summary>
    private bool IsBusy => Clock.Now - heroWalkedAt < Settling
        || (Clock.Now - heroWalkedAt < LongestStand && (Clock.Now - heroFiredAt < Settling || fightTurns.IsBusy(playerManager.GetPlayerID())));

    /// <summary>Whether he ducks behind something, or has just come up to fire.</summary>
    private bool UsesCover => Clock.Now < heroOnFoot.DuckedAt + Peek;

    private bool IsSpared => Clock.Now < SparesUnarmedUntil && !playerWeaponManager.HoldsGun;
    private RandomSource Random => World.RandomFor("Marksmanship");

    /// <summary>
    /// Asks whether it is somebody's turn. He asks in each step in which he could fire. Nobody fires at a hero who is down, and no policeman at one who
    /// gives up and whom he can arrest.
    /// </summary>
    public bool MayFire(int shooter, Vector3 place, bool isRocket = false, bool isBlind = false)
        => !playerManager.isPlayerRagDoll() && !IsSpared && (!isRocket || Clock.Now >= nextRocket) && !WouldArrest(shooter, place)
            && fightTurns.MayFire(shooter, place, playerManager.GetPlayerID(), IsKnown(shooter, place + Vector3.UnitY), IsStill || IsEasyPrey, isBlind,
                IsEasyPrey && policeManager.IsIDCop(shooter), policeManager.Training() == 1 && !UsesCover && policeManager.IsIDCop(shooter));

    /// <summary>Finds the point at which somebody fires now.</summary>
    /// <param name="shooter">Who fires.</param>
    /// <param name="from">From where.</param>
    /// <param name="target">The middle of the hero.</param>
    /// <param name="sightedAt">When the hero last came out of his hiding before the shooter's eyes, who then begins beside him again.</param>
    /// <param name="isRocket">Whether it flies slowly and bursts. Whoever fires one allows for the hero's way himself.</param>
    public Vector3 Aim(int shooter, Vector3 from, Vector3 target, double sightedAt = double.NegativeInfinity, bool isRocket = false)
    {
        var own = Find(shooter);
        bool isShown = cameraManager.IsInCameraFrustum(from), isSeen = IsKnown(shooter, from), isCop = policeManager.IsIDCop(shooter);
        // Those who still wait for their turn disturb each other as well, or the first ones would aim as if they were alone.
        int all = Math.Max(CountFiring(), fightTurns.CountGunmen(playerManager.GetPlayerID()));
        float crowd = Math.Clamp((all - Few) / (float)(Crowd - Few), 0, 1);
        float drill = isCop ? policeManager.Training() : 0, training = isSeen ? drill : 0;
        // The best police don't forget where somebody in the open is while others fire.
        bool isLost = Clock.Now - own.ShotAt > (isRocket ? CalmWithRockets : Numbers.Lerp(Calm, CalmInCrowd, UsesCover ? crowd : crowd * (1 - training)))
            || (!isSeen && Clock.Now - own.VolleyAt > UnseenCalm);
        float shift = Vector3.Distance(target, own.Target);
        bool isDisturbed = float.IsInfinity(shift) || (!IsStill && !(isCop && IsEasyPrey) && (shift > Shift || (crowd > 0 && HeroFires)));
        bool isSighted = sightedAt > own.SightedAt;
        if (isSighted || (isLost && isDisturbed))
        {
            // Whoever has come round to him does not know yet where he looks out.
            bool isExpected = isSighted && shift < Shift && Vector3.Distance(from, own.Place) < Detour;
            (own.VolleyAt, own.IsExpected, own.Target, own.Place, own.SightedAt) = (Clock.Now, isExpected, target, from, sightedAt);
        }
        (own.ShotAt, own.CalmAt) = (Clock.Now, Clock.Now + (isRocket ? CalmWithRockets : Calm));
        if (isRocket) nextRocket = Clock.Now + RocketPause;
        if (Clock.Now - firedAt > Calm) fightAt = Clock.Now;
        firedAt = Clock.Now;
        // Whoever does nothing about the first ones gets no more of them, and the best police no longer warn at all.
        double warnings = drill > 0 ? 0 : IsStill ? Settling : Warnings;
        bool isWarning = all >= Several && Clock.Now - fightAt < warnings && Clock.Now < hurtsAt;
        bool hasHidden = own.VolleyAt - own.SightedAt < Surprise;
        float finding = Numbers.Lerp(Finding, FindingInCrowd, hasHidden ? own.IsExpected ? Expected : 1 : crowd) * Numbers.Lerp(1, TrainedFinding, training);
        if (!isWarning && Clock.Now - own.VolleyAt > finding)
        {
            hurtsAt = Clock.Now + WarningPause;
            float late = Random.Range(QuickestEyeInCrowd * crowd, Numbers.Lerp(SlowestEye, SlowestEyeInCrowd, crowd)) * Numbers.Lerp(1, TrainedEye, training);
            // What shows above a cover is small: most of the shots at it meet the cover.
            bool isCovered = !isRocket && heroOnFoot.IsBehindCover(from);
            if (isCovered && Random.Chance(StoppedByCover))
                return playerManager.GetPlayerPosition() + Vector3.UnitY * Shin;
            // Fewer rockets come than bullets, and each does much: only a crowd of their friends disturbs those who fire them.
            if (isRocket || isCovered || !Random.Chance(ShareBeside(Vector3.Distance(from, target), all, isSeen, drill)))
                return target - playerManager.GetPlayerVelocity() * (isRocket ? late * 2 * crowd : late);
        }

        if (!isShown) commonGameUIController.EmitUIBlood(Palette.AmberPale, from - target);
        var aside = Vector3.Cross(Vector3.UnitY, target - from).Unit() * (Random.Range(LeastMiss, MostMiss) + (isRocket ? WideOfBlast : 0));
        return target + (Random.Chance(0.5f) ? aside : -aside);
    }

    /// <summary>Lifts the goal of a shot that is only to keep the hero down above his head: he may stand up behind his cover.</summary>
    public Vector3 PassOver(Vector3 goal)
    {
        float height = playerManager.GetModelHeight() * (heroOnFoot.IsDucking ? OnFootCover.DuckedShare : 1);
        return goal with { Y = MathF.Max(goal.Y, playerManager.GetPlayerPosition().Y + height + Hairbreadth) };
    }

    protected override void OnStep()
    {
        if (playerWeaponManager.IsShooting()) heroFiredAt = Clock.Now;
        // Whoever is only thrown about by blasts stands still. Whoever ducks has to be found again.
        bool moves = !playerManager.isPlayerRagDoll() && playerManager.GetPlayerVelocity().Length() > Walk;
        if (moves) heroWalkedAt = Clock.Now;
        if (moves || heroOnFoot.IsDucking) heroMovedAt = Clock.Now;
        if ((moves && (!heroOnFoot.IsStanding || heroOnFoot.IsAttacking)) || heroOnFoot.IsDucking) heroActedAt = Clock.Now;
        // As long as the hero only stands there, even somebody who has long stopped firing remembers where.
        for (int i = gunners.Count - 1; i >= 0; i--)
            if (Clock.Now > gunners[i].CalmAt && heroMovedAt > gunners[i].ShotAt) gunners.RemoveAt(i);
    }

    /// <summary>The share of well aimed shots that still go beside him from a distance, where no cover stands between.</summary>
    private float ShareBeside(float distance, int gunmen, bool isSeen, float drill)
    {
        if (drill > 0 && IsEasyPrey) return 0;
        if (!isSeen && IsBusy) return UsesCover ? BesideBusy : Numbers.Lerp(BesideBusy, TrainedBesideBusy, drill);
        return distance > Near && UsesCover ? BesideDucked : distance > Far && gunmen >= Several ? Numbers.Lerp(BesideDistant, TrainedBesideDistant, drill) : 0;
    }

    /// <summary>Whether the hero sees somebody, or runs from the police and so knows what comes from behind.</summary>
    private bool IsKnown(int shooter, Vector3 place)
        => cameraManager.IsInCameraFrustum(place) || (policeManager.IsPlayerFleeing() && policeManager.IsIDCop(shooter));

    private int CountFiring()
    {
        int count = 0;
        foreach (var gunner in gunners)
            if (Clock.Now <= gunner.CalmAt) count++;
        return count;
    }

    private bool WouldArrest(int shooter, Vector3 place)
    {
        var way = playerManager.GetPlayerPosition() - place;
        return policeManager.IsPlayerGivingUp() && way.Length() < ArrestReach && MathF.Abs(way.Y) < ArrestHeight && policeManager.WouldArrest(shooter);
    }

    private Gunner Find(int shooter)
    {
        foreach (var gunner in gunners)
            if (gunner.Shooter == shooter) return gunner;
        var one = new Gunner { Shooter = shooter };
        gunners.Add(one);
        return one;
    }

    private sealed class Gunner
    {
        public required int Shooter { get; init; }
        public double ShotAt { get; set; } = double.NegativeInfinity;

        /// <summary>Time from which on he counts no longer as one of those who fire.</summary>
        public double CalmAt { get; set; } = double.PositiveInfinity;

        /// <summary>Time at which his last volley beside the hero has begun.</summary>
        public double VolleyAt { get; set; } = double.NegativeInfinity;

        public double SightedAt { get; set; } = double.NegativeInfinity;

        /// <summary>Whether the hero had come out of hiding where he had been seen before.</summary>
        public bool IsExpected { get; set; }

        /// <summary>Where he fired from then.</summary>
        public Vector3 Place { get; set; }

        /// <summary>Where the hero was then.</summary>
        public Vector3 Target { get; set; } = new(float.PositiveInfinity);
    }
}
