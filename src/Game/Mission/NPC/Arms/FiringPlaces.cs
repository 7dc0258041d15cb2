using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.NPC.Behaviour;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.NPC.Arms;

/// <summary>
/// Tells everybody who fights with a gun where to stand. Of several who attack the same target most look for cover and fire from its edge, and the others
/// spread over its front and sides. Once it has hidden for a while, two of them come round to where they see it. Nobody gets a place close to another
/// one's, or on the same line of fire. The search tests a few places in each step, for one gunman at a time.
/// </summary>
[Singleton]
public sealed class FiringPlaces : Component, IAttackers
{
    /// <summary>Number of places that are tested in a step.</summary>
    private const int PlacesPerStep = 12;

    /// <summary>Seconds after which somebody who no longer asks loses his place, and after which a search that found nothing begins again.</summary>
    private const double Memory = 2.5, Pause = 1.5;

    /// <summary>Seconds for which somebody stays in the open, or behind cover, before he moves on.</summary>
    private const float ShortestStay = 2.2f, LongestStay = 3.6f, CoverStayFactor = 4.8f;

    /// <summary>Seconds between two looks whether the cover still hides him.</summary>
    private const double LookAgain = 0.4;

    /// <summary>Metres that somebody runs for a place at most, once he is within the range of his gun.</summary>
    private const float LongestWay = 13;

    /// <summary>Least distance in metres from a target and between two gunmen, and of a line of fire from the next gunman.</summary>
    private const float Nearest = 8, Apart = 2.8f, BesideLine = 1.4f;

    /// <summary>Metres from a target within which nobody hides.</summary>
    private const float TooClose = 6;

    /// <summary>
    /// Degrees between two gunmen, as their target sees them, up to which it is worth running further for an angle of one's own, and the metres for each.
    /// </summary>
    private const float Fan = 24, MetresPerDegree = 0.4f;

    /// <summary>Metres a second at which somebody runs to his place.</summary>
    private const float Run = 4;

    /// <summary>Where he likes to stand between the nearest and the furthest distance for his gun.</summary>
    private const float Favourite = 0.65f;

    /// <summary>Heights in metres of a ducked body, of one that walks over a kerb but not over a bench, and of a gun that is fired standing.</summary>
    private const float Ducked = 0.65f, Knee = 0.45f, Gun = 1.4f;

    /// <summary>Metres from the back of a cover to whoever hides there, and half his width.</summary>
    private const float BehindCover = 0.55f, HalfWidth = 0.25f;

    /// <summary>
    /// Metres from his place within which he is there, those by which he has to get nearer to it, and the seconds for which he runs on without doing so.
    /// </summary>
    private const float Arrived = 0.6f, Headway = 0.3f, LongestDetour = 1.5f;

    /// <summary>Fastest metres a second of something that still counts as cover.</summary>
    private const float Parked = 0.3f;

    /// <summary>Degrees between two looks for cover, seen from the target, and the number of looks to either side.</summary>
    private const float CoverAngle = 3.5f;

    private const int CoverLooks = 13;

    /// <summary>Seconds without a sight of his target after which somebody may come round to it, and for which he does so.</summary>
    private const double Patience = 6, Pursuit = 8;

    /// <summary>
    /// The same where the target has not hidden, but something that stands further from it than so many metres is in his own way: whoever waits there for it to
    /// come out would do so in vain. And the seconds after which he leaves a cover for that.
    /// </summary>
    private const double PatienceInOwnWay = 2.5, LongestUseless = 1.2;
    private const float HidesWithin = 3.5f;

    /// <summary>Seconds for which he looks out of his cover in vain, at something or somebody in his line, before it counts as useless.</summary>
    private const float LongestVain = 1;

    /// <summary>Seconds for which somebody without a sight of his target keeps a place in the open for longer than one who fires.</summary>
    private const double Vigil = 2.5;

    /// <summary>Seconds for which they reckon with a cover that their target has used, and after which they also come round if it stays there.</summary>
    private const double CoverMemory = 10, DugIn = 20;

    /// <summary>Seconds for which somebody who has a line to a hidden target makes it needless that others come round.</summary>
    private const double InSight = 1;

    /// <summary>Metres of way that a place is worth from which he sees a hidden target, and not only the ground before its cover.</summary>
    private const float Sight = 8;

    /// <summary>
    /// Metres by which a target has to move to count as gone from its cover, past whose edges it steps, and seconds without after which it counts as there.
    /// </summary>
    private const float Move = 4.5f;

    private const double Settling = 1;

    /// <summary>Metres before a place that have to be free for somebody who looks out for a target that has hidden.</summary>
    private const float Outlook = 4;

    /// <summary>Number of mates after whose fall the others lose heart.</summary>
    private const int HeavyLoss = 2;

    /// <summary>Metres that a way round is worth which leads to another side than that of a mate.</summary>
    private const float OtherSide = 12;

    /// <summary>Degrees from the front of a squad, as its target sees it, from which on somebody stands on the other side.</summary>
    private const float Opposite = 120;

    /// <summary>Seconds for which he tries to get there, each time that his target has gone to another place.</summary>
    private const double LongestCrossing = 9;

    /// <summary>Metres beyond the distance that he likes best at which he looks for a place in the open, and round a cover.</summary>
    private static readonly float[] Rows = [-2, 0, 2], RoundRows = [0, -3, -6, 3];

    /// <summary>Metres beside a place from which he may come round its cover.</summary>
    private const float Detour = 2.2f;

    /// <summary>Metres that he steps out from a high cover to fire past it, the shortest first.</summary>
    private static readonly float[] StepsOut = [0.6f, 0.9f, 1.2f];

    /// <summary>Degrees to either side of himself and of the front at which somebody looks for a place in the open.</summary>
    private static readonly float[] OpenAngles = [0, 9, -9, 18, -18, 27, -27, 40, -40, 54, -54], SideAngles = [42, -42, 50, -50, 58, -58, 66, -66];

    /// <summary>The same where the target has hidden, and the metres that it is worth to run then.</summary>
    private static readonly float[] RoundAngles = [60, -60, 75, -75, 90, -90, 105, -105, 125, -125, 150, -150];

    private const float LongestWayRound = 30;

    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private Marksmanship marksmanship = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private readonly List<Gunman> gunmen = [];
    private int turn;

    private enum Role { Open, Cover, Side, Round }

    /// <summary>What stops a shot, down to trees, kiosks and bins. The trunk of a tree is wide enough to hide behind, and a pole is not.</summary>
    private LayerMask Solids => MissionLayers.Cover(World.Layers) | World.Layers.Mask(MissionLayers.Thin, MissionLayers.Prop);

    /// <summary>Asks for a place. Somebody with a gun does so in each step of a fight.</summary>
    /// <param name="runner">Who asks.</param>
    /// <param name="targetType">Whom he attacks.</param>
    /// <param name="hidesWithin">Metres that he runs to be out of sight, as for a reload; 0 where he wants to fire.</param>
    internal void Seek(NPCBehaviourController runner, NPCTargetType targetType, float hidesWithin = 0)
    {
        if (runner.Find(targetType) is not { Transform: { } target } enemy) return;
        var own = Find(runner.ID);
        if (own == null) gunmen.Add(own = new() { Fighter = runner.ID, BeganAt = Clock.Now });
        if (own.Target != enemy.ID || (hidesWithin > 0 && !own.Hides && !IsCovered(runner.ID))) SearchAnew(own);
        (own.Target, own.HidesWithin) = (enemy.ID, hidesWithin);
        if (Vector3.Distance(own.SettledPlace, target.Position) > Move) (own.SettledPlace, own.SettledAt) = (target.Position, Clock.Now);
        (own.Place, own.Centre, own.AimPoint, own.AskedAt) = (runner.Position, target.Position, target.Position + enemy.ShootOffset, Clock.Now);
        own.Range = (runner.Arms.CloseRangeWeaponDistance, runner.Arms.FarRangeWeaponDistance);
        (own.SeenAt, own.SightedAt) = (runner.Arms.SeenAt, runner.Arms.SightedAt);
        if (!own.HasSpot || runner.Arms.ShootTarget == null || Vector3.Distance(own.Place.Flat(), own.Spot.Edge.Flat()) > Arrived) return;
        own.VainSeconds = runner.Arms.IsShootTargetInVision() && !runner.Arms.HasFriendInLine() ? 0 : own.VainSeconds + Clock.Step;
    }

    /// <summary>Whether there is a place to which he has not gone yet, and a reason to go there.</summary>
    public bool HasNew(int fighter) => Find(fighter) is { HasSpot: true, IsTaken: false } own && !HasEasyPrey(own);

    /// <summary>Whether his place hides him.</summary>
    public bool IsCovered(int fighter) => Find(fighter) is { HasSpot: true, Spot.IsCovered: true };

    /// <summary>Whether he is at the place that hides him, or so near to it that he may duck.</summary>
    public bool IsBehindCover(int fighter)
        => IsCovered(fighter) && Find(fighter) is { } own && Vector3.Distance(own.Place.Flat(), own.Spot.Place.Flat()) < Arrived;

    /// <summary>Where he waits, or where he stands to fire from there. None if he has no place.</summary>
    public Vector3? Take(int fighter, bool fires)
    {
        if (Find(fighter) is not { HasSpot: true } own) return null;
        own.IsTaken = true;
        var goal = fires ? own.Spot.Edge : own.Spot.Place;
        float left = Vector3.Distance(own.Place.Flat(), goal.Flat());
        bool setsOut = goal != own.RunsTo || Clock.Now - own.RunsAt > LookAgain;
        if (setsOut || left < Arrived || left < own.WayLeft - Headway) (own.WayLeft, own.NearedAt) = (left, Clock.Now);
        (own.RunsTo, own.RunsAt) = (goal, Clock.Now);
        return goal;
    }

    /// <summary>Lets him look for another place at once.</summary>
    public void Leave(int fighter)
    {
        if (Find(fighter) is { HasSpot: true } own) Leave(own);
    }

    /// <summary>Asks whether to come round to a target that has long been out of sight, while the others wait for it to come out.</summary>
    public bool MayPursue(int fighter)
    {
        if (Find(fighter) is not { } own) return true;
        bool hasDugIn = Clock.Now - own.SettledAt > DugIn && UsesCover(own.Target);
        double unseen = Clock.Now - Math.Max(own.SeenAt, own.BeganAt);
        if (!hasDugIn && (unseen < PatienceInOwnWay || (unseen < Patience && HasHidden(own)))) return false;
        int all = 0, pursuing = 0;
        foreach (var other in gunmen)
        {
            if (other.Target != own.Target) continue;
            all++;
            if (other != own && (GoesRound(other) || other is { HasSpot: true, Role: Role.Round } || Clock.Now - other.SeenAt < InSight)) pursuing++;
        }

        if (pursuing >= (hasDugIn ? 1 : Math.Max(1, all / 3))) return false;
        own.PursuesAt = Clock.Now;
        SearchAnew(own);
        return true;
    }

    /// <summary>Whether his target has stayed near one place lately, however fast it steps to and fro there.</summary>
    public bool HasSettled(int fighter) => Find(fighter) is { } own && Clock.Now - own.SettledAt > Settling;

    /// <summary>Whether he goes after a target that has hidden.</summary>
    public bool IsPursuing(int fighter) => Find(fighter) is { } own && GoesRound(own);

    /// <summary>Asks whether to go to the other side of a target that stays where it is: half of a squad does so, so that it has them on both.</summary>
    public bool MayCross(int fighter)
    {
        if (Find(fighter) is not { } own || !HasSettled(fighter)) return false;
        int all = 1, across = 0;
        foreach (var other in gunmen)
        {
            if (other.Target != own.Target || other == own) continue;
            all++;
            if (other.IsAcross) across++;
        }

        own.IsAcross = own.IsAcross ? across + 1 < all : across < all / 2 || (all > 1 && IsOpposite(own));
        if (!own.IsAcross) return false;
        if (own.SettledAt > own.CrossesAt) own.CrossesAt = Clock.Now;
        return Clock.Now < own.CrossesAt + LongestCrossing && !IsOpposite(own);
    }

    /// <summary>Whether he is of those who take the other side.</summary>
    public bool IsAcross(int fighter) => Find(fighter) is { IsAcross: true };

    /// <summary>The direction in which his target has the rest of his squad.</summary>
    public Vector3 FindFront(int fighter) => Find(fighter) is { } own ? FindFront(own, isAcross: false) : Vector3.Zero;

    /// <summary>Notes that somebody has fallen: his mates count it.</summary>
    public void NoteFall(int fighter)
    {
        if (Find(fighter) is not { } fallen) return;
        gunmen.Remove(fallen);
        foreach (var mate in gunmen)
            if (mate.Target == fallen.Target) mate.Losses++;
    }

    /// <summary>
    /// Whether he has seen so many mates fall to somebody behind a cover that he draws back. He counts anew then. At one who stands in the open he goes on
    /// firing.
    /// </summary>
    public bool LosesHeart(int fighter)
    {
        if (Find(fighter) is not { Losses: >= HeavyLoss } own || !UsesCover(own.Target)) return false;
        own.Losses = 0;
        return true;
    }

    /// <inheritdoc/>
    /// <remarks>Whoever hides for a while attacks all the same.</remarks>
    public bool HasAttacker(int target, Vector3 place, float distance)
    {
        foreach (var gunman in gunmen)
            if (gunman.Target == target && Vector3.DistanceSquared(gunman.Place, place) < distance * distance) return true;
        return false;
    }

    /// <inheritdoc/>
    /// <remarks>Whoever is at close quarters is listed among those who strike.</remarks>
    public void AddAttackers(int target, Vector3 place, float distance, List<Vector3> places)
    {
        foreach (var gunman in gunmen)
            if (gunman.Target == target && Vector3.Distance(gunman.Place, place) is > TooClose and var way && way < distance) places.Add(gunman.Place);
    }

    protected override void OnStep()
    {
        for (int i = gunmen.Count - 1; i >= 0; i--)
            if (Clock.Now - gunmen[i].AskedAt > Memory) gunmen.RemoveAt(i);
        for (int i = 0; i < gunmen.Count; i++)
        {
            turn = (turn + 1) % gunmen.Count;
            var own = gunmen[turn];
            if (own.HasSpot) Check(own);
            if (own.HasSpot || Clock.Now < own.SearchAt) continue;
            Search(own);
            // The same one goes on in the next step, until he is done.
            turn = (turn + gunmen.Count - 1) % gunmen.Count;
            return;
        }
    }

    /// <summary>Gives up a place after a while, and a cover as soon as it hides him no longer or his target has come close.</summary>
    private void Check(Gunman own)
    {
        if (Clock.Now < own.CheckAt) return;
        own.CheckAt = Clock.Now + LookAgain;
        // Whoever looks out for a target that has hidden does not do so in vain: it will come out.
        bool hasHidden = HasHidden(own);
        if (hasHidden) own.VainSeconds = 0;
        if (own.Hides || !own.IsTaken || hasHidden || (own.VainSeconds < LongestVain && CanFire(own.Spot.Edge, own.AimPoint))) own.UsefulAt = Clock.Now;
        // Something on the way may stop him that no line has found. The way round a house leads away from its end at first.
        bool isStuck = own.Role != Role.Round && own.RunsAt - own.NearedAt > LongestDetour && Clock.Now - own.RunsAt < LookAgain;
        bool isLost = own.Spot.IsCovered && (Vector3.Distance(own.Place, own.Centre) < TooClose || !IsHidden(own.Spot.Place, own.Centre)
            || Clock.Now - own.UsefulAt > LongestUseless);
        // Whoever has come round to a hidden target makes use of it, and whoever has lost sight of it waits a while for it to come out.
        bool sees = Clock.Now - own.SeenAt < InSight;
        double longer = own.Spot.IsCovered ? 0 : !sees ? Vigil : own.Role == Role.Round ? Patience : 0;
        if (isStuck || isLost || Clock.Now > own.LeaveAt + longer) Leave(own);
    }

    /// <summary>Whether he has the hero within range and in sight, who only stands there before police who shoot: he need not run about to hit him.</summary>
    private bool HasEasyPrey(Gunman own)
        => marksmanship.IsEasyPrey && own.Target == playerManager.GetPlayerID() && Clock.Now - own.SeenAt < InSight
            && Vector3.Distance(own.Place, own.Centre) < own.Range.Far;

    private void Leave(Gunman own) => (own.HasSpot, own.LastSpot, own.SearchAt) = (false, own.Spot.Place, Clock.Now);

    /// <summary>Drops his place, and what he has looked at so far.</summary>
    private void SearchAnew(Gunman own) => (own.HasSpot, own.Look, own.SearchAt) = (false, -1, Clock.Now);

    private void Search(Gunman own)
    {
        // Whoever has looked out of his cover in vain comes out of it.
        if (own.Look < 0)
            (own.Look, own.Role, own.BestCost, own.IsBlind) = (0, ChooseRole(own, hasCover: own.VainSeconds < LongestVain), float.PositiveInfinity, HasHidden(own));
        int count = own.Role == Role.Cover ? 4 * CoverLooks + 2 : RowsOf(own.Role).Length * AnglesOf(own.Role).Length;
        for (int i = 0; i < PlacesPerStep && own.Look < count; i++, own.Look++)
        {
            if (own.Role == Role.Cover) LookForCover(own);
            else LookInTheOpen(own);
        }

        if (own.Look < count) return;
        own.Look = -1;
        if (float.IsFinite(own.BestCost))
        {
            float stay = World.RandomFor(nameof(FiringPlaces)).Range(ShortestStay, LongestStay) * (own.Spot.IsCovered ? CoverStayFactor : 1);
            float way = Vector3.Distance(own.Place, own.Spot.Place) / Run;
            (own.HasSpot, own.IsTaken, own.LeaveAt, own.CheckAt, own.UsefulAt) = (true, false, Clock.Now + way + stay, Clock.Now + LookAgain, Clock.Now);
            own.VainSeconds = 0;
        }
        else if (own.Role == Role.Cover && !own.Hides) (own.Look, own.Role) = (0, ChooseRole(own, hasCover: false));
        else if (own.Role == Role.Side) (own.Look, own.Role) = (0, Role.Open);
        else own.SearchAt = Clock.Now + Pause;
    }

    private Role ChooseRole(Gunman own, bool hasCover = true)
    {
        if (own.Hides) return Role.Cover;
        if (GoesRound(own)) return Role.Round;
        int all = 0, covered = 0, aside = 0;
        foreach (var other in gunmen)
        {
            if (other.Target != own.Target) continue;
            all++;
            if (other == own || !other.HasSpot) continue;
            if (other.Spot.IsCovered) covered++;
            else if (other.Role == Role.Side) aside++;
        }

        // Constables who have come to arrest somebody don't hide as long as he leaves his gun alone.
        hasCover &= marksmanship.HeroFires || !policeManager.WouldArrest(own.Fighter);
        // Before somebody who fires nobody stays in the open who finds a cover.
        int mostCovered = marksmanship.HeroFires ? all : Math.Max(1, all - 1);
        // Whoever makes use of a cover is only outflanked by those who go round it on purpose.
        return hasCover && covered < mostCovered ? Role.Cover : aside < all / 3 && !UsesCover(own.Target) ? Role.Side : Role.Open;
    }

    /// <summary>Looks back from beyond him toward his target: what is hit first has its back to him, and hides whoever stands there.</summary>
    private void LookForCover(Gunman own)
    {
        var off = (own.Place - own.Centre).Flat();
        int look = own.Look / 2;
        float angle = CoverAngle * ((look + 1) / 2) * (look % 2 == 0 ? 1 : -1);
        var way = Vector3.Transform(off.Unit(), Rotations.Yaw(angle));
        // Each line is tested twice, as something further off may hide what stands nearer.
        float start = (own.Hides ? off.Length() + 5 : MathF.Min(off.Length() + 5, own.Range.Far)) - (own.Look % 2 == 0 ? 0 : 5);
        if (start <= Nearest) return;
        var from = (own.Centre + way * start).WithY(own.Place.Y + Ducked);
        var back = BulletWay.RayPastGaps(World.Physics, from, -way, start - Nearest, Solids);
        if (!back.Found || Vector3.Dot(back.Normal, way) < 0.5f || back.Body?.Velocity.Length() > Parked) return;
        var place = (back.Point + way * BehindCover).WithY(own.Place.Y);
        var aimPoint = own.IsBlind ? place - way * Outlook + Vector3.UnitY * Gun : own.AimPoint;
        if (!IsHidden(place, own.Centre) || FindEdge(place, aimPoint) is not { } edge) return;
        Propose(own, new(place, edge, IsCovered: true));
    }

    private void LookInTheOpen(Gunman own)
    {
        var off = (own.Place - own.Centre).Flat();
        var angles = AnglesOf(own.Role);
        // After a look round the cover he comes back to the others.
        var front = own.Role == Role.Side || (own.Role == Role.Open && UsesCover(own.Target)) ? FindFront(own) : off.Unit();
        var rows = RowsOf(own.Role);
        float distance = own.Favourite + rows[own.Look % rows.Length];
        var way = Vector3.Transform(front, Rotations.Yaw(angles[own.Look / rows.Length]));
        float furthest = MathF.Max(own.Range.Close, own.Range.Far - 1);
        var place = (own.Centre + way * Math.Clamp(distance, MathF.Min(Nearest, furthest), furthest)).WithY(own.Place.Y);
        bool sees = CanFire(place, own.AimPoint);
        // Whoever can't see it waits at an angle of his own, too, so that somebody has a line wherever it comes out.
        if (!sees && (own.Role != Role.Open || !own.IsBlind || !CanFire(place, place + (own.Centre - place).Flat().Unit() * Outlook + Vector3.UnitY * Gun))) return;
        Propose(own, new(place, place, IsCovered: false), sees ? 0 : Sight);
    }

    private static float[] AnglesOf(Role role) => role switch { Role.Side => SideAngles, Role.Round => RoundAngles, _ => OpenAngles };

    private static float[] RowsOf(Role role) => role == Role.Round ? RoundRows : Rows;

    /// <summary>Whether a target has lately come out of a hiding.</summary>
    private bool UsesCover(int target)
    {
        foreach (var gunman in gunmen)
            if (gunman.Target == target && Clock.Now - gunman.SightedAt < CoverMemory) return true;
        return false;
    }

    private bool GoesRound(Gunman gunman) => Clock.Now - gunman.PursuesAt < Pursuit && gunman.SeenAt < gunman.PursuesAt;

    private bool IsOpposite(Gunman own) => Vectors.Angle(FindFront(own, isAcross: false, except: own), (own.Place - own.Centre).Flat()) > Opposite;

    /// <summary>The direction from a target to the middle of those who attack it from his side.</summary>
    private Vector3 FindFront(Gunman own) => FindFront(own, own.IsAcross);

    private Vector3 FindFront(Gunman own, bool isAcross, Gunman? except = null)
    {
        var sum = Vector3.Zero;
        foreach (var other in gunmen)
            if (other.Target == own.Target && other.IsAcross == isAcross && other != except) sum += (other.Place - own.Centre).Flat().Unit();
        return sum.Unit();
    }

    private void Propose(Gunman own, in Spot spot, float cost = 0)
    {
        float way = Vector3.Distance(own.Place, spot.Place);
        float tooFar = MathF.Max(0, (own.Place - own.Centre).Length() - own.Range.Far);
        cost += way + MathF.Abs((spot.Place - own.Centre).Length() - own.Favourite) / 2 + CostOfAngle(own, spot.Place);
        if (own.Role == Role.Round && IsSideTaken(own, spot.Place)) cost += OtherSide;
        float longest = own.Hides ? own.HidesWithin : tooFar + (own.Role == Role.Round ? LongestWayRound : LongestWay);
        if (way > longest || cost >= own.BestCost) return;
        if (Vector3.Distance(spot.Place, own.LastSpot) < Apart || IsCrowded(own, spot.Place) || IsBeforeHero(own, spot.Place)) return;
        bool isOutOfReach = own.Role == Role.Round ? IsInside(own, spot.Place) : !IsReachable(own.Place, spot.Place, own.Centre);
        if (isOutOfReach || !HasGround(spot.Place) || !HasGround(spot.Edge)) return;
        (own.Spot, own.BestCost) = (spot, cost);
    }

    /// <summary>Whether somebody who only hides would do so between the hero and whom that one shoots at.</summary>
    private bool IsBeforeHero(Gunman own, Vector3 place) => own.Hides && own.Target != playerManager.GetPlayerID()
        && VelmorUtils.DistancePointLine(place, playerManager.GetPlayerPosition(), own.Centre) < BesideLine;

    /// <summary>Metres of way that another angle would be worth, since a mate faces the target from nearly the same one.</summary>
    private float CostOfAngle(Gunman own, Vector3 place)
    {
        float nearest = Fan;
        foreach (var other in gunmen)
        {
            if (other == own || other.Target != own.Target) continue;
            var way = other.Goal - own.Centre;
            nearest = MathF.Min(nearest, Vectors.Angle(way.Flat(), (place - own.Centre).Flat()));
        }

        return (Fan - nearest) * MetresPerDegree;
    }

    /// <summary>Whether a mate comes round to the same side of their target.</summary>
    private bool IsSideTaken(Gunman own, Vector3 place)
    {
        var front = FindFront(own);
        foreach (var other in gunmen)
            if (other != own && other.Target == own.Target && other is { HasSpot: true, Role: Role.Round } && SideOf(other.Spot.Place) == SideOf(place)) return true;
        return false;

        int SideOf(Vector3 point) => MathF.Sign(Vector3.Cross(front, point - own.Centre).Y);
    }

    /// <summary>Whether somebody else is or will be near a place, or in its line of fire.</summary>
    private bool IsCrowded(Gunman own, Vector3 place)
    {
        var line = (place - own.Centre).Flat();
        foreach (var other in gunmen)
        {
            if (other == own || other.Target != own.Target) continue;
            var way = (other.Goal - own.Centre).Flat();
            if (Vector3.Distance(way, line) < Apart) return true;
            if (Vector3.Dot(way, line) > 0 && MathF.Abs(Vector3.Cross(way, line).Y) < BesideLine * MathF.Max(way.Length(), line.Length())) return true;
        }

        return false;
    }

    /// <summary>Where somebody who hides there can fire from: over the cover, or past its nearer edge.</summary>
    private Vector3? FindEdge(Vector3 place, Vector3 aimPoint)
    {
        if (CanFire(place, aimPoint)) return place;
        var aside = Vector3.Cross(Vector3.UnitY, aimPoint - place).Unit();
        foreach (float step in StepsOut)
        {
            for (int side = -1; side <= 1; side += 2)
            {
                var edge = place + aside * (side * step);
                if (CanFire(edge, aimPoint) && !IsBlocked(place, edge, Gun)) return edge;
            }
        }

        return null;
    }

    /// <summary>Whether a place lies in a house or block, which lines that begin there don't find.</summary>
    private bool IsInside(Gunman own, Vector3 place) => World.Physics.IsBlocked(own.AimPoint, place + Vector3.UnitY * Gun, Solids);

    /// <summary>Whether he can run there, at worst round whatever he would hide behind.</summary>
    private bool IsReachable(Vector3 from, Vector3 place, Vector3 target)
    {
        if (!IsBlocked(from, place, Knee)) return true;
        var aside = Vector3.Cross(Vector3.UnitY, target - place).Unit() * Detour;
        return IsFree(place + aside) || IsFree(place - aside);

        bool IsFree(Vector3 corner) => !IsBlocked(from, corner, Knee) && !IsBlocked(corner, place, Knee);
    }

    /// <summary>Whether something stands close before a place that hides a ducked body there from a target, from shoulder to shoulder.</summary>
    private bool IsHidden(Vector3 place, Vector3 target)
    {
        var way = (target - place).Flat().Unit();
        var aside = Vector3.Cross(Vector3.UnitY, way) * HalfWidth;
        var chest = place + Vector3.UnitY * Ducked;
        return Stops(chest + aside) && Stops(chest - aside);

        bool Stops(Vector3 from) => BulletWay.IsStopped(World.Physics, from, from + way * (2 * BehindCover + HalfWidth), Solids);
    }

    /// <summary>Whether his target stands behind something, and not only he himself.</summary>
    private bool HasHidden(Gunman own)
    {
        var way = own.Place + Vector3.UnitY * Gun - own.AimPoint;
        return BulletWay.IsStopped(World.Physics, own.AimPoint, own.AimPoint + way.Unit() * MathF.Min(way.Length(), HidesWithin), Solids);
    }

    /// <summary>Whether a gun that is held up at a place has a free line to a point. It has none to somebody who ducks behind something.</summary>
    private bool CanFire(Vector3 place, Vector3 aimPoint) => !BulletWay.IsStopped(World.Physics, place + Vector3.UnitY * Gun, aimPoint, Solids);

    private bool IsBlocked(Vector3 from, Vector3 to, float height)
        => World.Physics.IsBlocked(from + Vector3.UnitY * height, to + Vector3.UnitY * height, Solids);

    private bool HasGround(Vector3 place)
        => World.Physics.IsBlocked(place + Vector3.UnitY * Ducked, place - Vector3.UnitY * Ducked, MissionLayers.Ground(World.Layers));

    private Gunman? Find(int fighter)
    {
        foreach (var gunman in gunmen)
            if (gunman.Fighter == fighter) return gunman;
        return null;
    }

    /// <param name="Place">Where he stands, or hides.</param>
    /// <param name="Edge">Where he fires.</param>
    /// <param name="IsCovered">Whether it hides him.</param>
    private readonly record struct Spot(Vector3 Place, Vector3 Edge, bool IsCovered);

    private sealed class Gunman
    {
        public required int Fighter { get; init; }
        public double BeganAt { get; init; }
        public int Target { get; set; }
        public Vector3 Place { get; set; }
        public Vector3 Centre { get; set; }

        /// <summary>The point of his target at which he aims.</summary>
        public Vector3 AimPoint { get; set; }

        public (float Close, float Far) Range { get; set; }
        public float Favourite => Numbers.Lerp(Range.Close, Range.Far, FiringPlaces.Favourite);
        public double AskedAt { get; set; }

        /// <summary>Metres that he runs to be out of sight; 0 where he wants to fire.</summary>
        public float HidesWithin { get; set; }

        public bool Hides => HidesWithin > 0;

        /// <summary>Time at which he last saw his target, and at which it last came out of hiding.</summary>
        public double SeenAt { get; set; } = double.NegativeInfinity;

        public double SightedAt { get; set; } = double.NegativeInfinity;

        /// <summary>Where his target stays, and since when.</summary>
        public Vector3 SettledPlace { get; set; } = new(float.PositiveInfinity);

        public double SettledAt { get; set; }

        /// <summary>Whether he is of the half of his squad that takes the other side.</summary>
        public bool IsAcross { get; set; }

        /// <summary>Time at which he last set out for it.</summary>
        public double CrossesAt { get; set; } = double.NegativeInfinity;

        /// <summary>Whether his target had hidden as his search began.</summary>
        public bool IsBlind { get; set; }

        /// <summary>Mates who have fallen since he last drew back.</summary>
        public int Losses { get; set; }

        /// <summary>Time at which he last went after a hidden target.</summary>
        public double PursuesAt { get; set; } = double.NegativeInfinity;

        /// <summary>What he looks for, or has found.</summary>
        public Role Role { get; set; }

        /// <summary>The best place so far; valid as his own while <see cref="HasSpot"/>.</summary>
        public Spot Spot { get; set; }

        public bool HasSpot { get; set; }

        /// <summary>Where he is or will be.</summary>
        public Vector3 Goal => HasSpot ? Spot.Place : Place;

        /// <summary>The place that he has left, so that he does not go back at once.</summary>
        public Vector3 LastSpot { get; set; } = new(float.PositiveInfinity);

        public bool IsTaken { get; set; }
        public double LeaveAt { get; set; }
        public double CheckAt { get; set; }

        /// <summary>Time at which he could last fire from there, or had to wait for his target to come out.</summary>
        public double UsefulAt { get; set; }

        /// <summary>Where he runs, to his place or to its edge, and the time at which he last did.</summary>
        public Vector3 RunsTo { get; set; }

        public double RunsAt { get; set; } = double.NegativeInfinity;

        /// <summary>The nearest that he has come to it, in metres, and the time at which he last came nearer.</summary>
        public float WayLeft { get; set; }

        public double NearedAt { get; set; }

        /// <summary>Seconds for which he has looked out from there without a line of fire.</summary>
        public float VainSeconds { get; set; }

        /// <summary>Time at which his next search may begin, and the number of the place that it tests next; -1 before it.</summary>
        public double SearchAt { get; set; }

        public int Look { get; set; } = -1;
        public float BestCost { get; set; }
    }
}
