using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Experience;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.NPC.Melee;

/// <summary>
/// What an attacker does to his target at the moment: he waits for his turn, strikes or aims, has just hit it with a shot, or is about to burst beside it.
/// </summary>
public enum Menace { None, Waits, IsNext, HasHit, Bursts }

/// <summary>
/// Lets several attackers of one person strike in turn, so that he can face each blow. While he strikes one of them the turns belong to the others.
/// Of those with guns half fire at a time, at most two (three of a crowd) and fewer while others strike him, and somebody whom he cannot know of only
/// while nobody else does. Who has waited longest comes next, and all spread around him. It also settles which of two who strike each other closes in.
/// </summary>
[Singleton]
public sealed class FightTurns : Component, IAttackers
{
    /// <summary>Seconds between two turns, the same where some stand in the second row, and those after which a turn lapses that has led to no blow.</summary>
    private const double Pause = 0.05, PauseOfMany = 0.2, LongestTurn = 2.4;

    /// <summary>
    /// The level from which on the hero is no beginner. Before that one strikes him at a time, and from one blow to the next he has up to so many seconds
    /// more to see whose it will be: with all his health, and without any.
    /// </summary>
    private const int Grown = 12;
    private const float Mercy = 0.45f, MostMercy = 2.6f;

    /// <summary>
    /// Times as much a blow hurts somebody who is taken up with another one and has no guard up against it. A beginner is spared that, too.
    /// </summary>
    private const float OpenFlank = 1.7f;

    /// <summary>Share of his health above which, and the level from which on, a beginner, too, is struck from two sides now and then.</summary>
    private const float HaleShare = 0.7f;
    private const int PairLevel = 3;

    /// <summary>
    /// Seconds without a step out of anybody's reach after which he only stands and strikes, and how much those count in which he at least turns to somebody.
    /// </summary>
    private const double Stubbornness = 4, TurningShare = 0.6;

    /// <summary>
    /// How much of what a beginner is spared remains for one who only stands and strikes, and the share of his health above which he is struck from two sides.
    /// </summary>
    private const float StubbornGreenness = 0.4f, StubbornHaleShare = 0.3f;

    /// <summary>
    /// Number of those who come to blows with the hero from which on they are many. After his first level they spare nothing to one who only stands and
    /// strikes, and merely turning to somebody is no help against them.
    /// </summary>
    private const int Outnumbering = 4;

    /// <summary>Number of stars from which on the police, too, take nobody for a beginner.</summary>
    private const int SeriousStars = 2;

    /// <summary>Seconds for which one of several only shows that he comes next: his target may be in the middle of a blow at another.</summary>
    private const double Notice = 0.25;

    /// <summary>Seconds after a talk or a film in which nobody attacks the hero, who has to see first where they stand. His own first blow ends them.</summary>
    private const double LookRound = 2.2;

    /// <summary>
    /// The same once the first of those comes near whom the talk or film was about: the view turns to them meanwhile, and no blow ends it. The seconds after
    /// the scene, and the metres from the hero, within which he does; and the seconds for which the view may turn.
    /// </summary>
    private const double Opening = 1.2, SceneMemory = 30, Introduction = 2.5;
    private const float OpeningDistance = 12;

    /// <summary>Number of attackers at arm's length from which one more may strike at the same time.</summary>
    private const int AttackersPerTurn = 3, AttackersPerTurnInRush = 2;

    /// <summary>Degrees from one who strikes the hero, as that one sees both, within which nobody else begins to.</summary>
    private const float BesideStriker = 70;

    /// <summary>Seconds from one rush before an audience to the next, and those that it lasts.</summary>
    private const double RushPause = 5, RushSeconds = 2;

    /// <summary>
    /// Number of others from which on somebody joins in a blow at the hero from his other side, the degrees between both, the seconds after which he
    /// begins, so that one can answer each, those from one such pair to the next, and those until the first one of a fight.
    /// </summary>
    private const int OthersForPair = 2;
    private const float OtherSide = 100;
    private const double PairDelay = 0.5, PairPause = 7, FirstPair = 3;

    /// <summary>Seconds from one such pair to the next at a hero who only stands and strikes.</summary>
    private const double StubbornPairPause = 2.5;

    /// <summary>While so many come to blows with one person, nobody else leaves his gun to join them.</summary>
    private const int MostBrawling = 2;

    /// <summary>Seconds for which the turn stays with somebody who reels or has fallen: stopping a blow gains time against all of them.</summary>
    private const double BrokenTurn = 0.5;

    /// <summary>Seconds for which somebody fires before another one's turn comes.</summary>
    private const double FireTurn = 2.4;

    /// <summary>However many aim at one person, no more fire at the same time, and of a crowd from so many on one more.</summary>
    private const int MostFiring = 2, Crowd = 6;

    /// <summary>Seconds from one who raises his gun to the next, for his first turn and for later ones: one sees who begins.</summary>
    private const double FirstFireGap = 0.8, FireGap = 0.3;

    /// <summary>Seconds after a hit by the hero for which somebody's turn to fire belongs to another one as well: the hero is busy with him.</summary>
    private const double PinnedMemory = 0.8;

    /// <summary>Seconds for which somebody who has hit his target stands out, and for which it knows where he is, so that it can turn to him.</summary>
    private const double HitMemory = 0.7, PlaceMemory = 3;

    /// <summary>Seconds for which the player knows of somebody who has left the picture.</summary>
    private const double PictureMemory = 3;

    /// <summary>Seconds for which somebody counts as an attacker, as ready and as striking, unless he says so again.</summary>
    private const double AttackMemory = 2.2, StepMemory = 0.05;

    /// <summary>Seconds after a blow at one attacker for which the turns belong to the others: his target is busy with him.</summary>
    private const double HoundedMemory = 1.2;

    /// <summary>Gunmen who hold their fire while their target boxes with others, and the seconds for which he does so after a blow of his.</summary>
    private const int FewGunmen = 2;
    private const double BoxingMemory = 2.5;

    /// <summary>Seconds from one blow of somebody to the next, between which he is still taken up with them.</summary>
    private const double BusyMemory = 0.7;

    /// <summary>
    /// The least angle in degrees between two attackers, as seen from their target, and between one who waits and the player's camera. Many share the
    /// circle, of which they use so much.
    /// </summary>
    private const float Spread = 60, LensSpread = 50, Circle = 260;

    /// <summary>Degrees from the line between the hero and the camera within which somebody is drawn thin. Nobody of several strikes from there.</summary>
    private const float BeforeLens = 35;

    /// <summary>The angle to the camera that the second row likes to keep, and its push.</summary>
    private const float CornerSpread = 100, CornerPush = 0.35f;

    /// <summary>Push by his neighbours, as a share of the greatest by one of them, below which somebody stays where he is.</summary>
    private const float LeastPush = 0.25f;

    /// <summary>
    /// Number of those who come to blows with one person who stand in the first row, the metres by which another one has to be nearer to take the place of
    /// one of them, and the seconds after which somebody who has fallen leaves it.
    /// </summary>
    private const int FirstRow = 3;
    private const float RowLoyalty = 0.8f;
    private const double RowMemory = 0.5;

    /// <summary>
    /// Metres from the middle of a limb on the ground within which a foot would stand on it, the greatest height of one that lies, and the farthest that one
    /// is from the hips.
    /// </summary>
    private const float FootRoom = 0.45f, LyingHeight = 0.5f, BodyLength = 1.6f;

    /// <summary>Degrees to either side of his front from which a guard takes blows.</summary>
    private const float GuardWidth = 65;

    /// <summary>Metres ahead of somebody who breaks out, and beside his way, within which others make room for him.</summary>
    private const float Elbow = 1.5f, Shoulders = 0.9f;

    /// <summary>
    /// Number of blows that the hero can strike without a look round before those who face him foresee the next one: with a light weapon, with one that
    /// breaks guards, and how many more a beginner has; and the seconds for which they remember the last one.
    /// </summary>
    private const int MostInRow = 3, MostHeavyInRow = 1, BeginnersBonus = 3;
    private const double RashMemory = 1;

    /// <summary>Seconds for which a blow misses somebody who has slipped aside from it.</summary>
    private const double SlipMemory = 0.5;

    /// <summary>
    /// Which kick in a row whoever faces the hero sees coming, how many more a beginner has, and the seconds from one to the next within which they are a row.
    /// </summary>
    private const int ForeseenKick = 2, BeginnersKicks = 1;
    private const double KickMemory = 2.5;

    /// <summary>Seconds after the drawn back part of a long blow for which others make use of it.</summary>
    private const double SwingMemory = 0.3;

    private readonly List<Attacker> attackers = [];
    private readonly List<(int Fighter, int Target, double At, bool IsLong)> strikes = [];
    private readonly List<(int Fighter, Transform Body, double From, double Until)> guards = [];
    private readonly List<(int Fighter, double At)> openings = [];
    private double sceneEndedAt = double.NegativeInfinity, openedAt = double.NegativeInfinity;
    private double heroStruckAt = double.NegativeInfinity, heroStoodFor;
    private bool isOutnumbered;
    private double pairedAt = double.NegativeInfinity, kickedAt = double.NegativeInfinity;
    private int kicksInRow;
    private readonly List<(int Fighter, double At)> stopped = [];
    private (int Fighter, bool BreaksGuards, double At) rash = (RuntimeIDUtils.UndefinedID, false, double.NegativeInfinity);
    private (int Fighter, double At) slip = (RuntimeIDUtils.UndefinedID, double.NegativeInfinity);
    private (int Fighter, Vector3 Way, double At) breakout = (RuntimeIDUtils.UndefinedID, default, double.NegativeInfinity);
    private (int Target, double At) claim = (RuntimeIDUtils.UndefinedID, double.NegativeInfinity);

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IExpManager expManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private NPCRegistry registry = null!;

    /// <summary>Whether they fight before an audience that has paid for it: then they rush him now and again, and more of them strike at the same time.</summary>
    public bool IsShow { get; set; }

    /// <summary>Whether a fight that a talk or film was about has only just begun, so that the player has to see with whom.</summary>
    public bool IsOpening => Clock.Now < openedAt + Introduction;

    /// <summary>Time of the hero's last kick, whatever it met.</summary>
    public double KickedAt => kickedAt;

    /// <summary>Whether the hero has struck somebody in the last seconds, who need not strike back.</summary>
    public bool HasHeroStruck => Clock.Now - heroStruckAt < BoxingMemory;

    /// <summary>Lets the hero look round after a talk or a film before anybody attacks him.</summary>
    public void BeginAnew()
    {
        sceneEndedAt = Clock.Now;
        foreach (var attacker in attackers)
        {
            if (attacker.HasTurn) End(attacker);
            if (attacker.Fires) (attacker.Fires, attacker.FireAt) = (false, Clock.Now);
        }
    }

    /// <summary>Whether the hero still looks round after a talk or a film.</summary>
    /// <param name="target">Whom somebody would attack; nobody else is spared.</param>
    /// <param name="shotAt">Time of the hero's last shot at that attacker, which ends it as a blow does.</param>
    public bool LooksRound(int target, double shotAt = double.NegativeInfinity)
        => target == playerManager.GetPlayerID()
            && (Clock.Now < openedAt + Opening || (Clock.Now < sceneEndedAt + LookRound && Math.Max(heroStruckAt, shotAt) <= sceneEndedAt));

    /// <summary>Asks whether it is his turn. An attacker asks in each step.</summary>
    /// <param name="fighter">Who asks.</param>
    /// <param name="place">Where he stands.</param>
    /// <param name="target">Whom he attacks.</param>
    /// <param name="isReady">Whether he would strike now; else he only lets the others know of him.</param>
    public bool MayStrike(int fighter, Vector3 place, int target, bool isReady)
    {
        var own = Note(fighter, place, target);
        own.BrawlsAt = Clock.Now;
        if (isReady) own.ReadyAt = Clock.Now;
        if (LooksRound(target)) return false;
        // While his target swings a heavy weapon at somebody else, nobody waits until he has time to look round.
        bool isExposed = IsSwinging(target, fighter);
        if (own.HasTurn || !isReady) return own.HasTurn && (isExposed || Clock.Now >= own.StrikesAt);
        int others = 0, striking = 0;
        bool isLater = false, isBeside = false;
        Attacker? striker = null;
        double mercy = MercyFor(target), pause = mercy + (HasSecondRow(target) ? PauseOfMany : Pause);
        foreach (var other in attackers)
        {
            if (other.Target != target || other == own || !Brawls(other)) continue;
            others++;
            if (other.HasTurn) striker = other;
            // Side by side two would strike out of the same place.
            isBeside |= other.HasTurn && IsBeside(place, other.Place, target);
            if (other.HasTurn || (!isExposed && Clock.Now < other.TurnAt + pause)) striking++;
            else isLater |= Clock.Now - other.ReadyAt < StepMemory && other.TurnAt < own.TurnAt && !IsHounded(other);
        }

        if (isBeside || (others > 0 && (IsHounded(own) || IsBeforeLens(place, target)))) return false;
        int perTurn = IsShow && Clock.Now % RushPause < RushSeconds ? AttackersPerTurnInRush : AttackersPerTurn;
        if (MayPair(mercy) && others >= OthersForPair && striking == 1 && striker != null && JoinsIn(own, striker)) pairedAt = Clock.Now;
        else if (isLater || striking > (mercy > 0 ? 0 : others / perTurn)) return false;

        (own.HasTurn, own.TurnAt, own.StrikesAt) = (true, Clock.Now, others > 0 ? Clock.Now + Notice : Clock.Now);
        return others == 0;
    }

    /// <summary>Asks whether it is his turn to aim and fire. Somebody with a gun asks in each step in which he could.</summary>
    /// <param name="fighter">Who asks.</param>
    /// <param name="place">Where he stands.</param>
    /// <param name="target">At whom he aims.</param>
    /// <param name="isInPicture">Whether the player sees him, or knows that he is there.</param>
    /// <param name="isExposed">Whether his target only stands there in the open, where more than half of several fire at it.</param>
    /// <param name="isBlind">Whether his target has long been out of his sight: he leaves his turn to those who see it.</param>
    /// <param name="isEasyPrey">Whether he does so before police who shoot, also while others of them strike him.</param>
    /// <param name="isDrilled">Whether he is of a squad that fires together: of a crowd, one more does so at the same time, also while others come to blows.</param>
    public bool MayFire(int fighter, Vector3 place, int target, bool isInPicture, bool isExposed = false, bool isBlind = false, bool isEasyPrey = false,
        bool isDrilled = false)
    {
        var own = Note(fighter, place, target);
        (own.AimsAt, own.IsBlind) = (Clock.Now, isBlind);
        if (isInPicture) own.InPictureAt = Clock.Now;
        if (LooksRound(target)) return false;
        if (isBlind)
        {
            if (own.Fires) (own.Fires, own.FireAt) = (false, Clock.Now);
            return false;
        }

        // Those who run to another place for a moment count, too.
        int all = 1, firing = 0, striking = 0, brawling = 0;
        double gap = double.IsFinite(own.FireAt) ? FireGap : FirstFireGap;
        bool hasJustBegun = false;
        foreach (var other in attackers)
        {
            if (other.Target != target || other == own) continue;
            if (other.HasTurn) striking++;
            if (Brawls(other)) brawling++;
            if (Clock.Now - other.AimsAt > AttackMemory) continue;
            all++;
            if (!other.Fires || Clock.Now - other.AimsAt > StepMemory || IsPinned(other)) continue;
            firing++;
            hasJustBegun |= Clock.Now - other.FireAt < gap;
        }

        // One or two hold their fire: they might hit their mates, with whom he boxes.
        bool isBoxing = brawling > 0 && target == playerManager.GetPlayerID() && !IsStubborn && Clock.Now - heroStruckAt < BoxingMemory;
        bool isClaimed = target == claim.Target && Clock.Now - claim.At < StepMemory;
        bool mustWait = isClaimed || (firing > 0 && IsUnknown(own)) || (all <= FewGunmen && isBoxing && !isEasyPrey);
        if (own.Fires)
        {
            if (mustWait || (Clock.Now - own.FireAt > FireTurn && all > firing + 1)) (own.Fires, own.FireAt) = (false, Clock.Now);
        }
        else
        {
            int more = isDrilled && all >= Crowd ? 1 : 0;
            int most = (isExposed && all > MostFiring ? all * 2 / 3 + 1 : Math.Min((all + 1) / 2, (all < Crowd ? MostFiring : MostFiring + 1) + more)) - striking;
            // Out of a pair with a gun or two, nobody fires into a brawl that he has to follow with his eyes.
            if (all > MostFiring) most = Math.Max(1, most);
            // Whoever has come to blows has no gun in his hand with which to answer several.
            if (brawling > 0 && !isEasyPrey && target == playerManager.GetPlayerID()) most = Math.Min(1 + more, most);
            if (!mustWait && !hasJustBegun && firing < most && IsNext(own)) (own.Fires, own.FireAt) = (true, Clock.Now);
        }

        return own.Fires;
    }

    /// <summary>
    /// Whether fewer than so many fire at a target. One at whom the hero shoots does not count. Whoever opens fire alone covers the way of his mates, but not
    /// while one of them comes to blows with it.
    /// </summary>
    public bool HasRoomToFire(int target, int most)
    {
        int firing = 0;
        foreach (var attacker in attackers)
        {
            if (attacker.Target != target) continue;
            if (most == 1 && Brawls(attacker)) return false;
            if (attacker.Fires && !IsPinned(attacker)) firing++;
        }

        return firing < most;
    }

    /// <summary>Notes that a boss aims or fires at somebody in this step. Nobody else fires at him meanwhile: one has that shot to step aside from.</summary>
    public void ClaimFire(int target) => claim = (target, Clock.Now);

    /// <summary>How many aim at a target or wait for their turn to.</summary>
    public int CountGunmen(int target)
    {
        int count = 0;
        foreach (var attacker in attackers)
            if (attacker.Target == target && Clock.Now - attacker.AimsAt < AttackMemory) count++;
        return count;
    }

    public bool HasGuns(int target) => CountGunmen(target) > 0;

    public bool IsBrawling(int target) => CountBrawlers(target) > 0;

    /// <summary>Asks whether somebody may leave his gun for a blow: not while enough others are at arm's length of his target, or on their way.</summary>
    /// <param name="fighter">Who asks, for as long as he runs up.</param>
    /// <param name="place">Where he stands.</param>
    /// <param name="target">Whom he attacks.</param>
    public bool MayBrawl(int fighter, Vector3 place, int target)
    {
        int others = 0;
        foreach (var other in attackers)
            if (other.Target == target && other.Fighter != fighter && Brawls(other)) others++;
        if (others >= MostBrawling) return false;
        Note(fighter, place, target).BrawlsAt = Clock.Now;
        return true;
    }

    /// <summary>Ends a turn after the blow.</summary>
    public void End(int fighter)
    {
        if (Find(fighter) is { HasTurn: true } own) End(own);
    }

    /// <summary>Whether others attack the same target.</summary>
    /// <param name="fighter">Who asks.</param>
    /// <param name="centre">Where his target stands.</param>
    /// <param name="push">How urgently he should make room to his right, as he faces his target, or below 0 to his left; 0 where he has enough.</param>
    public bool IsCrowded(int fighter, Vector3 centre, out float push)
    {
        push = 0;
        if (Find(fighter) is not { } own) return false;
        int others = 0;
        foreach (var other in attackers)
            if (other.Target == own.Target && other != own) others++;
        if (others == 0) return false;
        float room = MathF.Min(Spread, Circle / (others + 1));
        foreach (var other in attackers)
        {
            if (other.Target != own.Target || other == own) continue;
            float angle = AngleTo(other.Place);
            if (MathF.Abs(angle) >= room) continue;
            // Seen from above both look inward, so a neighbour further round to the right stands to the left.
            push += (1 - MathF.Abs(angle) / room) * (angle > 0 || (angle == 0 && fighter > other.Fighter) ? 1 : -1);
        }

        if (own.Target == playerManager.GetPlayerID())
        {
            float angle = AngleTo(cameraManager.GetGameCameraPosition());
            if (MathF.Abs(angle) < LensSpread) push = angle > 0 ? 1 : -1;
            // The second row stands so far out that it would cut into the picture's corners.
            else if (own.IsBehind && Brawls(own) && MathF.Abs(angle) < CornerSpread) push += angle > 0 ? CornerPush : -CornerPush;
        }

        if (MathF.Abs(push) < LeastPush) push = 0;
        return true;

        float AngleTo(Vector3 place) => Vectors.SignedAngle((own.Place - centre).Flat(), (place - centre).Flat(), Vector3.UnitY);
    }

    /// <summary>Notes that somebody runs up to his target: others leave him a side of his own.</summary>
    public void NoteRunUp(int fighter, Vector3 place, int target) => Note(fighter, place, target);

    /// <summary>
    /// Whether somebody who comes to blows waits in the second row, since enough others stand nearer to his target. Whose turn it is steps out of it, and
    /// whoever is the furthest of the first row then makes room.
    /// </summary>
    /// <param name="fighter">Who asks.</param>
    /// <param name="place">Where he stands.</param>
    /// <param name="target">Whom he attacks.</param>
    /// <param name="centre">Where his target stands.</param>
    public bool StandsBehind(int fighter, Vector3 place, int target, Vector3 centre)
    {
        var own = Find(fighter);
        if (own is { HasTurn: true }) return own.IsBehind = false;
        int nearer = 0;
        float distance = DistanceOf(place, own?.IsBehind == true);
        foreach (var other in attackers)
        {
            if (other == own || other.Target != target || !Brawls(other) || Clock.Now - other.SeenAt > RowMemory) continue;
            if (other.HasTurn || DistanceOf(other.Place, other.IsBehind) < distance) nearer++;
        }

        bool isBehind = nearer >= FirstRow;
        if (own != null) own.IsBehind = isBehind;
        return isBehind;

        float DistanceOf(Vector3 place, bool isBehind) => (place - centre).Flat().Length() + (isBehind ? RowLoyalty : 0);
    }

    public bool HasAttacker(int target, Vector3 place, float distance)
    {
        foreach (var attacker in attackers)
            if (attacker.Target == target && Vector3.DistanceSquared(attacker.Place, place) < distance * distance) return true;
        return false;
    }

    public void AddAttackers(int target, Vector3 place, float distance, List<Vector3> places)
    {
        foreach (var attacker in attackers)
        {
            // Whoever has been knocked down is no longer where he stood.
            if (attacker.Target != target || registry.Find(attacker.Fighter)?.CurrentState == NPCState.Ragdoll) continue;
            if (Vector3.DistanceSquared(attacker.Place, place) < distance * distance) places.Add(attacker.Place);
        }
    }

    /// <summary>Whether somebody attacks a target, by blows or with a gun.</summary>
    public bool IsAttacking(int fighter, int target) => Find(fighter)?.Target == target;

    /// <summary>Whether somebody attacks a target, and nobody else who still stands does.</summary>
    /// <param name="fighter">Who it is.</param>
    /// <param name="target">Whom he attacks.</param>
    /// <param name="isBeaten">Tells who has fallen for good.</param>
    public bool IsLast(int fighter, int target, Predicate<int> isBeaten)
        => IsAttacking(fighter, target) && !attackers.Exists(other => other.Target == target && other.Fighter != fighter && !isBeaten(other.Fighter));

    /// <summary>Notes that somebody's shot has hit a target.</summary>
    public void NoteHit(int fighter, int target)
    {
        if (Find(fighter) is { } own && own.Target == target) own.HitAt = Clock.Now;
    }

    /// <summary>What somebody is up to against a target.</summary>
    public Menace MenaceTo(int fighter, int target)
        => Find(fighter) is not { } own || own.Target != target ? Menace.None
            : own.BurstsAt > Clock.Now ? Menace.Bursts
            : Clock.Now - own.HitAt < HitMemory ? Menace.HasHit
            : own.HasTurn || own.Fires ? Menace.IsNext
            : Menace.Waits;

    /// <summary>Whether a shot of his has hit a target lately.</summary>
    public bool HasHitLately(int fighter, int target)
        => Find(fighter) is { } own && own.Target == target && Clock.Now - own.HitAt < PlaceMemory;

    /// <summary>Place of the one whose turn it is to strike a target hand to hand; none between two turns.</summary>
    public Vector3? FindStriker(int target)
    {
        foreach (var attacker in attackers)
            if (attacker.Target == target && attacker.HasTurn) return attacker.Place;
        return null;
    }

    /// <summary>Notes that somebody closes in for a blow in this step.</summary>
    /// <param name="fighter">Who strikes.</param>
    /// <param name="target">Whom he strikes.</param>
    /// <param name="isLong">Whether his weapon is so heavy that others can use the time.</param>
    public void NoteStrike(int fighter, int target, bool isLong)
    {
        ForgetStrikes(fighter);
        strikes.Add((fighter, target, Clock.Now, isLong));
        if (fighter != playerManager.GetPlayerID()) return;
        // Whoever has only just begun has not yet stood there for long.
        if (!HasHeroStruck) heroStoodFor = 0;
        heroStruckAt = Clock.Now;
    }

    /// <summary>Notes that somebody no longer strikes, but gets away.</summary>
    public void NoteRetreat(int fighter)
    {
        ForgetStrikes(fighter);
        if (fighter == playerManager.GetPlayerID()) heroStoodFor = 0;
    }

    /// <summary>Notes that somebody begins a blow.</summary>
    /// <param name="fighter">Who strikes.</param>
    /// <param name="inRow">The number of this blow since he last looked round.</param>
    /// <param name="breaksGuards">Whether no guard stops it.</param>
    public void NoteBlow(int fighter, int inRow, bool breaksGuards)
    {
        int most = breaksGuards ? MostHeavyInRow : IsStubborn ? 0 : MostInRow;
        if (MercyFor(fighter) > 0 && !IsStubborn) most += (int)MathF.Round(BeginnersBonus * Greenness);
        if (inRow > most) rash = (fighter, breaksGuards, Clock.Now);
        else if (rash.Fighter == fighter) rash.At = double.NegativeInfinity;
    }

    /// <summary>Whether somebody only goes on striking, so that one sees his next blow coming.</summary>
    public bool IsRash(int fighter) => fighter == rash.Fighter && Clock.Now - rash.At < RashMemory;

    /// <summary>Whether such a blow is meant for somebody in this step.</summary>
    /// <param name="fighter">Who strikes.</param>
    /// <param name="target">Whom he strikes.</param>
    /// <param name="breaksGuards">Whether no guard stops it.</param>
    public bool IsForeseen(int fighter, int target, out bool breaksGuards)
    {
        breaksGuards = rash.BreaksGuards;
        return IsRash(fighter) && IsStriking(fighter, target);
    }

    /// <summary>Notes that the hero's foot goes for somebody, who slips aside if the hero does nothing but kick. The next one then begins a new row.</summary>
    public void NoteKick(int target)
    {
        kicksInRow = Clock.Now - kickedAt < KickMemory && heroStruckAt < kickedAt ? kicksInRow + 1 : 1;
        kickedAt = Clock.Now;
        if (kicksInRow < ForeseenKick + (MercyFor(playerManager.GetPlayerID()) > 0 ? BeginnersKicks : 0)) return;
        if (registry.Find(target) is { CurrentState: NPCState.Smart } npc && npc.IsAfter(playerManager.GetPlayerID()) && npc.Controller.AvoidKick()) kicksInRow = 0;
    }

    /// <summary>Notes that somebody slips aside from a blow, which misses him.</summary>
    public void NoteSlip(int fighter) => slip = (fighter, Clock.Now);

    public bool HasSlipped(int fighter) => fighter == slip.Fighter && Clock.Now - slip.At < SlipMemory;

    /// <summary>Notes that somebody will burst beside a target in so many seconds. Nobody else begins to strike it meanwhile.</summary>
    public void Threaten(int fighter, Vector3 place, int target, double seconds)
    {
        var own = Note(fighter, place, target);
        (own.HasTurn, own.TurnAt, own.BrawlsAt, own.BurstsAt) = (true, Clock.Now, Clock.Now, Clock.Now + seconds);
    }

    /// <summary>Seconds until somebody bursts beside a target; none if he is not about to.</summary>
    public float? SecondsToBurst(int fighter, int target)
        => Find(fighter) is { } own && own.Target == target && own.BurstsAt > Clock.Now ? (float)(own.BurstsAt - Clock.Now) : null;

    /// <summary>Gives somebody the turn to answer a blow that has not got at him, whoever else is about to strike.</summary>
    /// <param name="fighter">Who answers.</param>
    /// <param name="after">Seconds until he does.</param>
    public void Answer(int fighter, double after = 0)
    {
        if (Find(fighter) is { } own) (own.HasTurn, own.TurnAt, own.StrikesAt) = (true, Clock.Now, Clock.Now + after);
    }

    /// <summary>Notes which way the hero runs out of a fight in this step.</summary>
    public void NoteBreakout(int fighter, Vector3 way) => breakout = (fighter, way.Flat().Unit(), Clock.Now);

    /// <summary>Finds where somebody has to step who stands in the way of a target that breaks out; none while he does not.</summary>
    /// <param name="place">Where he stands.</param>
    /// <param name="target">Whom he attacks.</param>
    /// <param name="centre">Where his target is.</param>
    public Vector3? FindWayAside(Vector3 place, int target, Vector3 centre)
    {
        if (target != breakout.Fighter || Clock.Now - breakout.At > StepMemory) return null;
        var off = (place - centre).Flat();
        float ahead = Vector3.Dot(off, breakout.Way);
        var aside = off - ahead * breakout.Way;
        if (ahead is < 0 or > Elbow || aside.Length() > Shoulders) return null;
        return aside == Vector3.Zero ? Vector3.Cross(Vector3.UnitY, breakout.Way) : aside.Unit();
    }

    /// <summary>Whether somebody closes in for a blow at a target.</summary>
    public bool IsStriking(int fighter, int target) => SecondsSinceStrike(fighter, target) <= StepMemory;

    /// <summary>
    /// Whether somebody is taken up with his own blows at those who attack him in turn. A boss is none of them: against him one has his men in sight.
    /// </summary>
    public bool IsBusy(int fighter)
    {
        foreach (var strike in strikes)
            if (strike.Fighter == fighter && Clock.Now - strike.At < BusyMemory && Find(strike.Target) != null) return true;
        return false;
    }

    /// <summary>The side to which somebody goes who would stand on a body on the ground: 1 is his right, and 0 where he stands clear of all.</summary>
    /// <param name="fighter">Who asks.</param>
    /// <param name="feet">Where he stands, or is about to.</param>
    /// <param name="right">To his right, as he faces his target.</param>
    public int SideOffBodies(int fighter, Vector3 feet, Vector3 right)
    {
        foreach (var npc in registry)
        {
            if (npc.Ragdoll is not { Bodies: [var hips, ..] limbs }) continue;
            var off = feet - hips.WorldCentreOfMass;
            if (off.Length() > BodyLength) continue;
            foreach (var limb in limbs)
            {
                var away = feet - limb.WorldCentreOfMass;
                if (-away.Y > LyingHeight || away.Flat().Length() > FootRoom) continue;
                // Away from the hips he is soon past the whole body.
                float aside = Vector3.Dot(off, right);
                return MathF.Abs(aside) > FootRoom / 2 ? MathF.Sign(aside) : fighter % 2 == 0 ? 1 : -1;
            }
        }
        return 0;
    }

    /// <summary>Times as much as usual a blow hurts somebody, since he is taken up with another one.</summary>
    public float FlankShare(int fighter)
        => !IsBusy(fighter) ? 1 : fighter == playerManager.GetPlayerID() ? Numbers.Lerp(OpenFlank, 1, Greenness) : OpenFlank;

    /// <summary>Notes that somebody is in the middle of a blow that has met nobody, in this step.</summary>
    public void NoteOpening(int fighter)
    {
        for (int i = openings.Count - 1; i >= 0; i--)
            if (openings[i].Fighter == fighter || Clock.Now - openings[i].At > StepMemory) openings.RemoveAt(i);
        openings.Add((fighter, Clock.Now));
    }

    /// <summary>Whether a blow would meet somebody unprepared, since he draws back for his own or has struck the air.</summary>
    public bool IsOpen(int fighter)
    {
        foreach (var opening in openings)
            if (opening.Fighter == fighter && Clock.Now - opening.At < StepMemory) return true;
        return false;
    }

    /// <summary>Whether somebody holds a blade, before which whoever fights him is on his guard.</summary>
    public bool HoldsBlade(int fighter)
        => fighter == playerManager.GetPlayerID() && playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot)?.DamageType == DamageType.Slice;

    /// <summary>Lets somebody cover himself for this step and the next.</summary>
    public void KeepGuard(int fighter, Transform body) => RaiseGuard(fighter, body, Clock.Now, Clock.Now + StepMemory);

    /// <summary>Lets somebody cover himself against blows from ahead, between two moments.</summary>
    public void RaiseGuard(int fighter, Transform body, double from, double until)
    {
        LowerGuard(fighter);
        guards.Add((fighter, body, from, until));
    }

    public void LowerGuard(int fighter)
    {
        for (int i = guards.Count - 1; i >= 0; i--)
            if (guards[i].Fighter == fighter || Clock.Now > guards[i].Until) guards.RemoveAt(i);
    }

    /// <summary>Notes that a shield or a boss's guard has just stopped somebody's blow.</summary>
    public void StopBlow(int fighter)
    {
        TakeStop(fighter);
        stopped.Add((fighter, Clock.Now));
    }

    /// <summary>Tells a striker once whether his blow was stopped in the last step.</summary>
    public bool TakeStop(int fighter)
    {
        for (int i = stopped.Count - 1; i >= 0; i--)
        {
            if (stopped[i].Fighter != fighter) continue;
            stopped.RemoveAt(i);
            return true;
        }
        return false;
    }

    /// <summary>Whether somebody covers himself, or is about to.</summary>
    public bool RaisesGuard(int fighter)
    {
        foreach (var guard in guards)
            if (guard.Fighter == fighter && Clock.Now < guard.Until) return true;
        return false;
    }

    /// <summary>Whether somebody covers himself at the moment.</summary>
    /// <param name="fighter">Who it is.</param>
    /// <param name="from">Where a blow comes from that his guard would have to take; none for any.</param>
    public bool IsGuarded(int fighter, Vector3? from = null)
    {
        foreach (var (id, body, start, end) in guards)
            if (id == fighter && Clock.Now >= start && Clock.Now < end)
                return from is not { } place || Vectors.Angle(body.Forward.Flat(), (place - body.Position).Flat()) < GuardWidth;
        return false;
    }

    /// <summary>Whether one of those who attack a target covers himself, or is about to.</summary>
    public bool IsAnyGuarded(int target)
    {
        foreach (var guard in guards)
            if (Clock.Now < guard.Until && IsAttacking(guard.Fighter, target)) return true;
        return false;
    }

    /// <summary>Whether others come to blows with the same target.</summary>
    public bool HasCompany(int fighter)
    {
        if (Find(fighter) is not { } own) return false;
        foreach (var other in attackers)
            if (other != own && other.Target == own.Target && Brawls(other)) return true;
        return false;
    }

    protected override void OnStep()
    {
        int against = CountBrawlers(playerManager.GetPlayerID());
        isOutnumbered = against >= Outnumbering || (isOutnumbered && against > 0);
        heroStoodFor += Clock.Delta * (cameraManager.IsLookingAround() && !isOutnumbered ? TurningShare : 1);
        for (int i = attackers.Count - 1; i >= 0; i--)
        {
            var attacker = attackers[i];
            // Who is felled before he bursts no longer does.
            if (attacker.BurstsAt > Clock.Now && registry.Find(attacker.Fighter)?.CurrentState != NPCState.Smart) attacker.BurstsAt = double.NegativeInfinity;
            if (attacker.HasTurn && Clock.Now > Math.Min(attacker.TurnAt + LongestTurn, Math.Max(attacker.SeenAt, attacker.BurstsAt) + BrokenTurn)) End(attacker);
            if (attacker.Fires && Clock.Now - attacker.AimsAt > StepMemory) (attacker.Fires, attacker.FireAt) = (false, Clock.Now);
            if (Clock.Now - attacker.SeenAt > AttackMemory) attackers.RemoveAt(i);
        }

        for (int i = stopped.Count - 1; i >= 0; i--)
            if (Clock.Now - stopped[i].At > StepMemory) stopped.RemoveAt(i);
    }

    private void ForgetStrikes(int fighter)
    {
        for (int i = strikes.Count - 1; i >= 0; i--)
            if (strikes[i].Fighter == fighter || Clock.Now - strikes[i].At > HoundedMemory) strikes.RemoveAt(i);
    }

    /// <summary>
    /// Seconds that a beginner is given from one blow to the next. Nobody is spared before an audience, nor by police who no longer mean to arrest him.
    /// </summary>
    private double MercyFor(int target)
    {
        if (IsShow || target != playerManager.GetPlayerID() || policeManager.Training() > 0) return 0;
        return Greenness * Numbers.Lerp(MostMercy, Mercy, playerManager.GetHealthShare());
    }

    /// <summary>
    /// From 1 for the hero in his first fights down to 0 for one who is no beginner, ever more slowly: no level comes as a shock. Whoever only stands and
    /// strikes is spared less, and by many nothing.
    /// </summary>
    private float Greenness
        => (!IsStubborn ? 1 : isOutnumbered && expManager.GetCurrentLevel() > 1 ? 0 : StubbornGreenness)
            * MathF.Pow(Math.Clamp((Grown - expManager.GetCurrentLevel()) / (Grown - 1f), 0, 1), 2);

    /// <summary>Whether somebody may join in another one's blow. In his first fights a beginner who strikes back is spared that.</summary>
    private bool MayPair(double mercy)
        => mercy == 0 || (IsHale && (IsPractised || Clock.Now - heroStruckAt > BoxingMemory));

    private bool IsHale => playerManager.GetHealthShare() > (IsStubborn ? StubbornHaleShare : HaleShare);

    /// <summary>Whether the hero only stands and strikes: all see his light blows coming. Constables who come for a single star overlook it.</summary>
    private bool IsStubborn
        => HasHeroStruck && heroStoodFor > Stubbornness && (HasSeriousStars || policeManager.CurrentCriminalStars() == 0);

    private bool IsPractised => expManager.GetCurrentLevel() >= PairLevel || HasSeriousStars;

    private bool HasSeriousStars => policeManager.CurrentCriminalStars() >= SeriousStars;

    /// <summary>Whether he is the one whom his target strikes at the moment.</summary>
    private bool IsHounded(Attacker attacker) => SecondsSinceStrike(attacker.Target, attacker.Fighter) < HoundedMemory;

    private bool HasSecondRow(int target)
    {
        foreach (var attacker in attackers)
            if (attacker.Target == target && attacker.IsBehind && Brawls(attacker)) return true;
        return false;
    }

    /// <summary>Whether two stand on the same side of the hero.</summary>
    private bool IsBeside(Vector3 one, Vector3 other, int target)
    {
        if (target != playerManager.GetPlayerID()) return false;
        var hero = playerManager.GetPlayerPosition();
        return Vectors.Angle((one - hero).Flat(), (other - hero).Flat()) < BesideStriker;
    }

    /// <summary>Whether somebody stands between the hero and the camera, where one hardly sees him draw back.</summary>
    private bool IsBeforeLens(Vector3 place, int target)
    {
        if (target != playerManager.GetPlayerID()) return false;
        var hero = playerManager.GetPlayerPosition();
        return Vectors.Angle((place - hero).Flat(), (cameraManager.GetGameCameraPosition() - hero).Flat()) < BeforeLens;
    }

    /// <summary>Whether somebody strikes the hero from behind while he looks at the one whose turn it is, which happens now and then.</summary>
    private bool JoinsIn(Attacker own, Attacker striker)
    {
        if (own.Target != playerManager.GetPlayerID() || Clock.Now < striker.StrikesAt + PairDelay) return false;
        if (Clock.Now < pairedAt + (IsStubborn ? StubbornPairPause : PairPause) && !IsRash(own.Target)) return false;
        var hero = playerManager.GetPlayerPosition();
        return Vectors.Angle((own.Place - hero).Flat(), (striker.Place - hero).Flat()) > OtherSide;
    }

    /// <summary>Whether somebody swings a heavy weapon at another one than this.</summary>
    private bool IsSwinging(int fighter, int other)
    {
        foreach (var strike in strikes)
            if (strike.Fighter == fighter && strike.IsLong && strike.Target != other && Clock.Now - strike.At < SwingMemory) return true;
        return false;
    }

    private double SecondsSinceStrike(int fighter, int target)
    {
        foreach (var strike in strikes)
            if (strike.Fighter == fighter && strike.Target == target) return Clock.Now - strike.At;
        return double.PositiveInfinity;
    }

    private int CountBrawlers(int target)
    {
        int count = 0;
        foreach (var attacker in attackers)
            if (attacker.Target == target && Brawls(attacker)) count++;
        return count;
    }

    private bool Brawls(Attacker attacker) => attacker.BrawlsAt > attacker.AimsAt && Clock.Now - attacker.BrawlsAt < AttackMemory;

    /// <summary>Whether the hero shoots at him, so that he hardly gets to fire.</summary>
    private bool IsPinned(Attacker attacker)
        => attacker.Target == playerManager.GetPlayerID() && registry.Find(attacker.Fighter) is { } npc && Clock.Now - npc.Status.StruckByHeroAt < PinnedMemory;

    private bool IsUnknown(Attacker attacker) => Clock.Now - attacker.InPictureAt > PictureMemory;

    /// <summary>Whether he is the next of those who wait to fire at his target: whom it knows of comes first, then who has waited longest.</summary>
    private bool IsNext(Attacker own)
    {
        bool isUnknown = IsUnknown(own);
        foreach (var other in attackers)
        {
            if (other == own || other.Target != own.Target || other.Fires || other.IsBlind || Clock.Now - other.AimsAt > StepMemory) continue;
            if (IsUnknown(other) == isUnknown ? other.FireAt < own.FireAt : isUnknown) return false;
        }
        return true;
    }

    private void End(Attacker attacker) => (attacker.HasTurn, attacker.TurnAt) = (false, Clock.Now);

    private Attacker? Find(int fighter)
    {
        foreach (var attacker in attackers)
            if (attacker.Fighter == fighter) return attacker;
        return null;
    }

    private Attacker Note(int fighter, Vector3 place, int target)
    {
        var own = Find(fighter);
        if (own == null)
        {
            if (attackers.Count == 0) pairedAt = Clock.Now + FirstPair - PairPause;
            attackers.Add(own = new() { Fighter = fighter });
        }
        if (own.Target != target) (own.Target, own.HasTurn, own.Fires, own.IsBehind) = (target, false, false, false);
        (own.Place, own.SeenAt) = (place, Clock.Now);
        if (openedAt < sceneEndedAt && target == playerManager.GetPlayerID() && Clock.Now < sceneEndedAt + SceneMemory
            && Vector3.Distance(place, playerManager.GetPlayerPosition()) < OpeningDistance)
            openedAt = Clock.Now;
        return own;
    }

    private sealed class Attacker
    {
        public required int Fighter { get; init; }
        public int Target { get; set; }
        public Vector3 Place { get; set; }
        public bool HasTurn { get; set; }

        /// <summary>Time at which his turn has begun, or at which his last one has ended.</summary>
        public double TurnAt { get; set; } = double.NegativeInfinity;

        /// <summary>Time from which on he may strike in his turn.</summary>
        public double StrikesAt { get; set; }

        public double ReadyAt { get; set; } = double.NegativeInfinity;

        /// <summary>Time at which he last attacked with something other than a gun.</summary>
        public double BrawlsAt { get; set; } = double.NegativeInfinity;

        /// <summary>Whether it is his turn to fire.</summary>
        public bool Fires { get; set; }

        /// <summary>Time at which that turn has begun, or at which his last one has ended.</summary>
        public double FireAt { get; set; } = double.NegativeInfinity;

        public double AimsAt { get; set; } = double.NegativeInfinity;
        public bool IsBlind { get; set; }

        /// <summary>Time at which one of his shots last hit his target.</summary>
        public double HitAt { get; set; } = double.NegativeInfinity;

        /// <summary>Time at which he bursts.</summary>
        public double BurstsAt { get; set; } = double.NegativeInfinity;

        public double InPictureAt { get; set; } = double.NegativeInfinity;
        public double SeenAt { get; set; }

        /// <summary>Whether he waits behind others who come to blows.</summary>
        public bool IsBehind { get; set; }
    }
}
