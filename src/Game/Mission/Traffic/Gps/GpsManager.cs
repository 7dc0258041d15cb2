using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Pools;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Markers;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Roads;

namespace Halyard.Game.Mission.Traffic.Gps;

/// <summary>The route to one destination.</summary>
public sealed class GpsLine(GpsLineType type, SimpleGpsRenderer renderer)
{
    public GpsLineType Type => type;

    public SimpleGpsRenderer Renderer => renderer;

    /// <summary>Where the line leads, or null while it leads nowhere.</summary>
    public Vector3? TargetPos { get; set; }

    /// <summary>How the way goes on from there; null where it ends.</summary>
    public IReadOnlyList<Vector3>? Onwards { get; set; }

    public List<Vector3> Path { get; } = [];
}

[Singleton]
public sealed class GpsManager : Component, IGpsManager, IPostResolved
{
    /// <summary>Unscaled seconds after which a route is renewed at the earliest, once the hero has come so many metres.</summary>
    private const float TimeStep = 0.5f, RerenderThreshold = 5;

    /// <summary>Width of a line alone, in metres, and the share of that beside another.</summary>
    private const float Width = 1, ThicknessCoefficient = 0.8f;

    /// <summary>Height of the sign at the next bend, the metres from which it is seen, and those by which a bend may seem to move as he comes nearer.</summary>
    private const float SignHeight = 3.5f, SignSight = 120, SameBend = 12;

    /// <summary>Metres above the road from which on its bends don't concern him.</summary>
    private const float Aloft = 5;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IRoadManager roadManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    private QuestTaskArrow? sign;
    private double lastRecalculateTime = double.MinValue;
    private Vector3 lastRerenderPlayerPos;
    private bool isActive, firstRender;

    public IReadOnlyList<GpsLine> Lines { get; private set; } = [];

    public bool IsPursuit { get; set => (field, firstRender) = (value, true); }

    public void PostResolved()
    {
        Lines = [AddLine(GpsLineType.QuestMark, Palette.Amber), AddLine(GpsLineType.PlayerMark, Palette.Teal)];
        mapManager.SetGPSManager(this);
    }

    public void SetNewDestination(Vector3 position, GpsLineType type, IReadOnlyList<Vector3>? onwards = null) => Lead(type, position, onwards);

    public void DeleteDestination(GpsLineType type) => Lead(type, null, null);

    public void SetActiveGps(bool enable)
    {
        (isActive, firstRender) = (enable, true);
        // PERF: the route comes a moment later than the displays at the wheel, whose first picture takes time enough.
        if (enable)
        {
            lastRecalculateTime = Clock.UnscaledNow - TimeStep / 2;
            return;
        }
        for (int i = 0; i < Lines.Count; i++) Hide(Lines[i]);
    }

    protected override void OnFrame()
    {
        if (!isActive || Clock.UnscaledNow - lastRecalculateTime < TimeStep) return;
        lastRecalculateTime = Clock.UnscaledNow;
        var playerPos = playerManager.GetPlayerPosition();
        if (firstRender || Vector3.Distance(playerPos, lastRerenderPlayerPos) >= RerenderThreshold) Recalculate(playerPos);
    }

    private GpsLine AddLine(GpsLineType type, Colour colour)
        => new(type, Object.AddChild($"Route to the {type}").Add(new SimpleGpsRenderer { Colour = colour, CastsShadow = false, IsEnabled = false }));

    private void Lead(GpsLineType type, Vector3? target, IReadOnlyList<Vector3>? onwards)
    {
        if (Lines.FirstOrDefault(line => line.Type == type) is not { } line) return;
        (line.TargetPos, line.Onwards, firstRender) = (target, onwards, true);
        if (target == null) Hide(line);
    }

    private void Hide(GpsLine line)
    {
        line.Path.Clear();
        line.Renderer.IsEnabled = false;
        mapManager.SetRoute(line.Type, null);
        if (line.Type == GpsLineType.QuestMark) ShowSign(null);
    }

    /// <summary>Shows from afar which way the next bend turns. A race has its own signs.</summary>
    private void ShowSign(Standpoint? bend)
    {
        if (bend is not { } place || Vector3.Distance(place.Position, playerManager.GetPlayerPosition()) > SignSight)
        {
            poolManager.ReturnToPool(sign);
            sign = null;
            return;
        }
        var at = place.Position + Vector3.UnitY * SignHeight;
        if (sign != null && Vector3.Distance(sign.Transform.Position, at) < SameBend) return;
        sign ??= poolManager.GetFromPool<QuestTaskArrow>(QuestMarkers.TaskArrow);
        sign.SetArrowPosition(at, place.Rotation);
    }

    private void Recalculate(Vector3 playerPos)
    {
        (firstRender, lastRerenderPlayerPos) = (false, playerPos);
        var heading = playerManager.GetPlayerTransform().Forward.Flat().Unit();
        var roads = roadManager.GetGroundedVehicleMap();
        int shown = 0;
        bool races = false;
        for (int i = 0; i < Lines.Count; i++) races |= Lines[i].Onwards != null && !IsPursuit;
        for (int i = 0; i < Lines.Count; i++)
        {
            var line = Lines[i];
            if (races && line.Onwards == null) line.Path.Clear();
            else if (line.TargetPos is { } target)
            {
                // Whoever drives away is followed at once, not by a lawful way round.
                bool isDirect = races || (IsPursuit && line.Type == GpsLineType.QuestMark);
                (isDirect ? roads.Drives : roads.Routes).CalculatePath(playerPos, heading, target, line.Path);
            }
            if (line.Path.Count == 0) continue;
            if (line.Onwards != null) line.Path.AddRange(line.Onwards);
            shown++;
        }
        // All routes begin where he is, so two always share a road.
        float width = shown > 1 ? Width * ThicknessCoefficient : Width, speed = playerManager.GetPlayerVelocity().Length();
        for (int i = 0, place = 0; i < Lines.Count; i++)
        {
            var line = Lines[i];
            line.Renderer.IsEnabled = line.Path.Count > 0 && !(IsPursuit && line.Type == GpsLineType.PlayerMark);
            mapManager.SetRoute(line.Type, line.Path.Count > 0 ? line.Path : null);
            bool isOnRoad = line.Path.Count > 0 && playerPos.Y - line.Path[0].Y < Aloft;
            if (line.Path.Count > 0) line.Renderer.SetPositions(line.Path, width, (place++ - (shown - 1) / 2f) * width, isOnRoad ? speed : 0);
            if (line.Type == GpsLineType.QuestMark) ShowSign(isOnRoad && !races ? line.Renderer.NextBend : null);
        }
    }
}
