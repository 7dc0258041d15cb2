using Halyard.City.Paths;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Crowd;

/// <summary>The vacant posts of guards round the hero. Those that matter come first.</summary>
internal sealed class GuardPosts : Component, IBean, IPostResolved
{
    /// <summary>Seconds for which a priority post stays empty after its guard came.</summary>
    private const float PrioritySpawnTimeout = 30;

    [Inject] private PedestrianManager crowd = null!;
    [Inject] private Pavements pavements = null!;
    [Inject] private Vicinity vicinity = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    private readonly List<RoadPoint> priorityPoints = [], standardPoints = [];
    private readonly Dictionary<RoadPoint, double> validateTimes = [];

    /// <summary>Id of the last guard of each post. Whoever has left it to fight is followed by nobody until he is gone, or they would gather round the hero.</summary>
    private readonly Dictionary<RoadPoint, int> guards = [];
    private int priorityCounter, standardCounter;

    public bool HasVacant => priorityPoints.Count + standardPoints.Count > 0;

    private RandomSource Random => field ??= World.RandomFor("Crowd");

    public void PostResolved() => playerManager.AddListener<PlayerResurrectEvent>(_ => validateTimes.Clear(), EventContextType.Scene);

    public void Read(List<int> sectors)
    {
        priorityPoints.Clear();
        standardPoints.Clear();
        foreach (int sector in sectors)
            foreach (var point in pavements.In(sector).GuardPoints)
            {
                if (IsRelieved(point) || IsManned(point)) continue;
                if (point.Priority == SpawnPriority.Standard) standardPoints.Add(point);
                else if (validateTimes.GetValueOrDefault(point) < Clock.Now)
                    (vicinity.DistanceTo(point.Point) < point.PriorityDistance ? priorityPoints : standardPoints).Add(point);
            }
        (priorityCounter, standardCounter) = (Random.Range(0, priorityPoints.Count), Random.Range(0, standardPoints.Count));
    }

    /// <summary>Finds a post that somebody can take unnoticed.</summary>
    public RoadPoint? Find()
    {
        var point = Find(priorityPoints, ref priorityCounter, out bool hasLooked);
        return hasLooked ? point : Find(standardPoints, ref standardCounter, out _);
    }

    public bool IsRelieved(RoadPoint point)
        => point.IsGuard && crowd.IsRelieved(databaseManager.GetInfo(new Key<NPCInfo>(point.NPCsTypes[0])).Fraction, point.Point);

    public PedestrianContainer Man(RoadPoint point)
    {
        validateTimes[point] = Clock.Now + PrioritySpawnTimeout;
        var status = npcManager.CreateStatus(Random.Pick(point.NPCsTypes));
        status.IsGuard = true;
        guards[point] = status.NPCID;
        return crowd.AddNewPedestrian(status, point.Point, point.Rotation);
    }

    private bool IsManned(RoadPoint point) => guards.TryGetValue(point, out int id) && (crowd.IsContainsParentId(id) || npcManager.IsNPCAlive(id));

    /// <summary>Finds a free post. It continues round the list from where it stopped, and asks the physics about one post at most.</summary>
    private RoadPoint? Find(List<RoadPoint> points, ref int counter, out bool hasLooked)
    {
        hasLooked = false;
        for (int i = 0; i < points.Count && !hasLooked; i++, counter++)
        {
            var point = points[counter %= points.Count];
            hasLooked = vicinity.IsInRange(point.Point);
            if (!hasLooked || !vicinity.IsClear(point.Point) || vicinity.WouldBeNoticed(point.Point)) continue;
            points.RemoveAt(counter);
            return point;
        }
        return null;
    }
}
