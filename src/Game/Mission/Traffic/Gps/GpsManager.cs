using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Map;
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

    public List<Vector3> Path { get; } = [];
}

[Singleton]
public sealed class GpsManager : Component, IGpsManager, IPostResolved
{
    /// <summary>Unscaled seconds after which a route is renewed at the earliest, once the hero has come so many metres.</summary>
    private const float TimeStep = 0.5f, RerenderThreshold = 5;

    /// <summary>Width of a line alone, in metres, and the share of that beside another.</summary>
    private const float Width = 1, ThicknessCoefficient = 0.8f;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IRoadManager roadManager = null!;
    private double lastRecalculateTime = double.MinValue;
    private Vector3 lastRerenderPlayerPos;
    private bool isActive, firstRender;

    public IReadOnlyList<GpsLine> Lines { get; private set; } = [];

    public void PostResolved()
    {
        Lines = [AddLine(GpsLineType.QuestMark, Palette.Amber), AddLine(GpsLineType.PlayerMark, Palette.Teal)];
        mapManager.SetGPSManager(this);
    }

    public void SetNewDestination(Vector3 position, GpsLineType type) => Lead(type, position);

    public void DeleteDestination(GpsLineType type) => Lead(type, null);

    public void SetActiveGps(bool enable)
    {
        (isActive, firstRender) = (enable, true);
        if (enable) return;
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

    private void Lead(GpsLineType type, Vector3? target)
    {
        if (Lines.FirstOrDefault(line => line.Type == type) is not { } line) return;
        (line.TargetPos, firstRender) = (target, true);
        if (target == null) Hide(line);
    }

    private void Hide(GpsLine line)
    {
        line.Path.Clear();
        line.Renderer.IsEnabled = false;
        mapManager.SetRoute(line.Type, null);
    }

    private void Recalculate(Vector3 playerPos)
    {
        (firstRender, lastRerenderPlayerPos) = (false, playerPos);
        var heading = playerManager.GetPlayerTransform().Forward.Flat().Unit();
        var routes = roadManager.GetGroundedVehicleMap().Routes;
        int shown = 0;
        for (int i = 0; i < Lines.Count; i++)
        {
            if (Lines[i].TargetPos is { } target) routes.CalculatePath(playerPos, heading, target, Lines[i].Path);
            if (Lines[i].Path.Count > 0) shown++;
        }
        // All routes begin where he is, so two always share a road.
        float width = shown > 1 ? Width * ThicknessCoefficient : Width;
        for (int i = 0, place = 0; i < Lines.Count; i++)
        {
            var line = Lines[i];
            line.Renderer.IsEnabled = line.Path.Count > 0;
            mapManager.SetRoute(line.Type, line.Path.Count > 0 ? line.Path : null);
            if (line.Path.Count > 0) line.Renderer.SetPositions(line.Path, width, (place++ - (shown - 1) / 2f) * width);
        }
    }
}
