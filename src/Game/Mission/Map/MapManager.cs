/*
 * Collects marks, areas, routes and the player's own marker in one MapChart, which outlives the
 * scenes, and turns them into a layout once a frame. Callers push icons and shapes in; Step drops
 * the stale ones, follows the centre target, moves the camera, lays the marks out and then tells
 * the canvas. It does so only while a canvas has the focus and a location is loaded. PostResolved
 * has to run first, since the sprite table, the marker's id and the scene listeners come from it.
 * Loading a location fills the chart with its fixed places, and unloading it empties the chart.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Quests;
using Halyard.Game.Mission.Map.Drawing;
using Halyard.Game.Mission.Traffic;

namespace Halyard.Game.Mission.Map;

/// <summary>Keeps the map across scenes, and updates the canvas that has the focus.</summary>
[PostResolveDependency(typeof(IDatabaseManager))]
public sealed class MapManager : Component, IMapManager, IPostResolved
{
    /// <summary>Horizontal distances in metres at which the player has reached his marker: if he can see the place, and in any case.</summary>
    private const float HideUserMarkDistance = 40, HideHiddenMarkDistance = 15;

    /// <summary>Metres by which a place is too high above the player to count as reached.</summary>
    private const float HighUp = 6;

    /// <summary>Metres above the ground of what a marked place shows, and of the hero's eyes.</summary>
    private const float SignHeight = 0.5f, EyeHeight = 1.7f;

    /// <summary>A height above every hill and roof.</summary>
    private const float VeryHigh = 600;

    /// <summary>Distance in metres from somebody's head to the ceiling of his room, and by how much that may be uneven.</summary>
    private const float HighestCeiling = 12, BeamHeight = 1;

    /// <summary>Distance in metres within which a world position stands for a marker.</summary>
    private const float UniqueMarkReach = 30;

    private readonly EventController<UserMarkAssignedEvent, UserMarkAssignedEventParameters> eventController = new();

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IRuntimeGeneratorID runtimeGeneratorID = null!;

    /// <summary>
    /// Null until PostResolved has run; SetMapIcon and SceneLoaded depend on it.
    /// </summary>
    private MapSpritesTable mapSpritesTable = null!;
    private MapCanvas? activeMapCanvas;
    /// <summary>
    /// Both may be null: they are handed in through setters and dropped when a mission scene
    /// unloads, so calls on them are conditional.
    /// </summary>
    private IGpsManager? gpsManager;
    private IQuestManager? questManager;
    /// <summary>
    /// StaticId as the centre target means none, because the chart does not index static marks by
    /// id. The marker's id is drawn once and used again for every goal, so there is at most one
    /// such marker.
    /// </summary>
    private int centerTargetID = MapMark.StaticId, userMarkID;
    private float mapYRotation;
    /// <summary>
    /// Kept apart from the picture, since a location may be loaded without one: see IsHaveMap and
    /// NoMapData.
    /// </summary>
    private bool hasLocation;

    public MapChart Chart { get; } = new();

    /// <summary>
    /// Looked up by id at each use, so it is null as soon as the marker has been removed or the
    /// chart cleared.
    /// </summary>
    public MapMark? UserMark => Chart.Find(userMarkID);

    EventController<UserMarkAssignedEvent, UserMarkAssignedEventParameters>
        IEventController<UserMarkAssignedEvent, UserMarkAssignedEventParameters>.Events => eventController;

    public void PostResolved()
    {
        mapSpritesTable = new(databaseManager.GetAllInfoByType<MapSpritePack>());
        Chart.ClickableTypes.UnionWith(mapSpritesTable.GetAllowedToClickIconTypes());
        userMarkID = runtimeGeneratorID.GetUniqueID();
        localizationManager.AddListener<LanguageChangedEvent>(_ => TranslateNames(), EventContextType.Global);
        loadSceneManager.AddListener<LoadSceneEvent>(SceneLoaded, EventContextType.Global);
        loadSceneManager.AddListener<UnloadSceneEvent>(left =>
        {
            // These belong to a mission, and would otherwise be called after its scene has gone.
            if (left.SceneContainer.SceneType == SceneType.Mission) (gpsManager, questManager) = (null, null);
            if (left.SceneContainer.SceneType != SceneType.Location) return;

            // The map's picture keeps the whole city in memory.
            (Chart.Picture, hasLocation) = (null, false);
            // Takes the player's marker along without raising its event. Hidden and clickable
            // types are settings and stay.
            Chart.Clear();
        }, EventContextType.Global);
    }

    /// <summary>
    /// Resets the view, which also lifts bounds set by SetMetroZoom, and runs a step of no
    /// duration, so that the canvas has a layout before the next late frame.
    /// </summary>
    public void MapCanvasInFocus(MapCanvas mapCanvas)
    {
        activeMapCanvas = mapCanvas;
        Chart.Camera.Reset(mapCanvas.MapRange);
        Step(0);
    }

    public void MapCanvasLostFocus(MapCanvas mapCanvas)
    {
        // Another canvas may have taken the focus already, and must keep it.
        if (activeMapCanvas == mapCanvas) activeMapCanvas = null;
    }

    public void SetMapRotation(float yRotation) => mapYRotation = yRotation;

    public void SetCenterTarget(int id) => centerTargetID = id;

    /// <summary>
    /// Creates the mark on the first call with an id, and afterwards only moves it and renews its
    /// time. The chart drops marks not renewed for half a second, except the player's marker, so
    /// callers repeat this while the icon should stay. Name, title and stars count only at
    /// creation. StaticId is never found, so with it each call adds another mark.
    /// </summary>
    public void SetMapIcon(int id, MapIconType iconType, Vector3 position, Quaternion rotation,
        MapIconTemplateType templateType = MapIconTemplateType.Common, string name = "", string? titleKey = null)
    {
        var pack = mapSpritesTable.GetSpriteByType(iconType);
        var mark = Chart.Find(id);
        if (mark == null)
        {
            Chart.Add(mark = new()
            {
                ID = id, Name = titleKey == null ? name : localizationManager.Translate(titleKey), TitleKey = titleKey, SpritePack = pack,
                HasStars = templateType == MapIconTemplateType.StarableQuest,
            });
        }
        (mark.SpritePack, mark.Position, mark.Rotation, mark.LastUpdateTime) = (pack, position, rotation, Clock.Now);
    }

    /// <summary>
    /// The area stores full widths: a radius of 50 becomes 100 by 100. Circles expire after 0.2
    /// seconds unless set again.
    /// </summary>
    public void SetMapIconCircle(int id, Vector3 position, float radius, Colour colour, RenderOrder orderInLayer, bool hasRim = false)
        => SetArea(new(id, IsRound: true, position, new(2 * radius), 0, colour, orderInLayer, Clock.Now) { HasRim = hasRim });

    public void SetMapIconSquare(int id, Vector3 position, Vector2 scaleXZ, Quaternion rotation, Colour colour, RenderOrder orderInLayer)
        => SetArea(new(id, IsRound: false, position, scaleXZ, rotation.ToEuler().Y, colour, orderInLayer, Clock.Now));

    /// <summary>
    /// Outlines share StaticId and are no circles, so SetArea appends them without replacing any,
    /// and they last until the chart is cleared.
    /// </summary>
    public void AddMapOutline(Vector2[] corners, Colour colour, RenderOrder orderInLayer)
        => SetArea(new(MapMark.StaticId, IsRound: false, Vector3.Zero, Vector2.One, 0, colour, orderInLayer, Clock.Now) { Corners = corners });

    public void SetRoute(GpsLineType type, IReadOnlyList<Vector3>? points)
    {
        if (points == null) Chart.Routes.Remove(type);
        else Chart.Routes[type] = points;
    }

    public void SetUserMark(Vector2 viewportPoint)
    {
        var place = Chart.Camera.FromViewport(viewportPoint);
        // MarkAt offers the player's own marker when nothing else is near, so that type is ruled
        // out; otherwise a new goal close to the old one would snap back to it.
        if (Chart.MarkAt(place, onlyClickable: false) is { Name.Length: > 0, Type: not MapIconType.UserMark } named)
        {
            SetUserMark(named.Position);
            return;
        }
        // With a shore, points outside the circle of HalfSide are ignored, even in the corners: at
        // a half side of 1200, (1000, 900) is 1345 metres out. Without one, (1300, 0) is pulled in
        // to (1200, 0).
        if (Chart.Picture?.Shore != null && place.Length() > Chart.Camera.HalfSide) return;
        SetUserMark(GroundAt(Vector2.Clamp(place, new(-Chart.Camera.HalfSide), new(Chart.Camera.HalfSide))), isNamed: false);
    }

    public void SetUserMark(Vector3 goal) => SetUserMark(goal, isNamed: true);

    public void RemoveUserMark()
    {
        Chart.Remove(userMarkID);
        HideWay();
    }

    public void ShowWayToUserMark(bool isShown)
    {
        // Set aside is the opposite of shown, so the two differ exactly when the marker is already
        // as asked, and no event is raised twice.
        if (UserMark is not { } mark || mark.IsSetAside != isShown) return;
        if (isShown) ShowWayTo(mark);
        else
        {
            // The marker stays in the chart, where only canvases that can zoom still show it, and
            // Step no longer checks whether it has been reached.
            mark.IsSetAside = true;
            HideWay();
        }
    }

    public bool GetPressedMark(Vector2 viewportPoint, out MapMarkContainer pressed)
    {
        var mark = Chart.MarkAt(Chart.Camera.FromViewport(viewportPoint), onlyClickable: true);
        pressed = mark == null ? MapMarkContainer.Empty : new(mark.Type, mark.ID, mark.SpritePack.InfoType);
        return mark != null;
    }

    public void HideIcons(IEnumerable<MapIconType> types) => Chart.HiddenTypes.UnionWith(types);

    public void ShowIcons(IEnumerable<MapIconType> types) => Chart.HiddenTypes.ExceptWith(types);

    public void ResetHiddenIcons() => Chart.HiddenTypes.Clear();

    public bool IsHaveMap() => hasLocation;

    public bool NoMapData() => hasLocation && Chart.Picture == null;

    public void SetHighlightedMarkID(int id) => Chart.HighlightedId = id;

    public Vector3 MapViewportToWorldXZ(Vector2 viewportPoint)
        => Chart.Camera.FromViewport(viewportPoint) is var place ? new(place.X, 0, place.Y) : default;

    public void SetGPSManager(IGpsManager newGpsManager) => gpsManager = newGpsManager;

    public void SetQuestManager(IQuestManager questManager) => this.questManager = questManager;

    public void AddAllowedToClickIconType(MapIconType type) => Chart.ClickableTypes.Add(type);

    public void RemoveAllowedToClickIconType(MapIconType type) => Chart.ClickableTypes.Remove(type);

    public void HighlightUniqueMark(Vector3 markPosition)
    {
        // Static marks share one id and could not be told apart by it, so they are left out. If
        // the nearest mark is over 30 metres away, the earlier choice stands.
        var nearest = Chart.Marks.Where(mark => mark.ID != MapMark.StaticId && Chart.ClickableTypes.Contains(mark.Type)).MinBy(DistanceOf);
        if (nearest != null && DistanceOf(nearest) <= UniqueMarkReach) Chart.UniqueId = nearest.ID;

        float DistanceOf(MapMark mark) => Vector2.Distance(mark.Position.To2D(), markPosition.To2D());
    }

    public void UnHighlightUniqueMark() => Chart.UniqueId = MapMark.StaticId;

    public int GetUniqueMarkID() => Chart.UniqueId;

    public void RunPreview() => Chart.Camera.RunPreview();

    /// <summary>
    /// The camera frames the stations only in its next Zoom, when it knows the aspect. Call this
    /// after the canvas has got the focus, as that resets the bounds.
    /// </summary>
    public void SetMetroZoom()
        => Chart.Camera.Confine([.. Chart.Marks.Where(mark => mark.SpritePack.InfoType == MapInfoType.MetroStation).Select(mark => mark.Position.To2D())]);

    public void RemoveMapMark(int id) => Chart.Remove(id);

    /// <summary>
    /// Unscaled time lets the view glide and scroll while the game's clock stands still.
    /// </summary>
    protected override void OnLateFrame() => Step(Clock.UnscaledDelta);

    private void Step(float delta)
    {
        if (activeMapCanvas is not { } canvas || !hasLocation) return;

        var camera = Chart.Camera;
        // Comes first, so that a centre target which is no longer updated is not followed.
        Chart.Expire(Clock.Now);
        if (Chart.Find(centerTargetID) is { } centre)
        {
            camera.Follow(centre.Position.To2D(), canvas.RotateMap ? mapYRotation : 0);

            // On the map screen a mark must not vanish under the pointer that sets it.
            if (Clock.Scale > 0 && UserMark is { IsSetAside: false } goal)
            {
                // Measured in the city's scale: where Scale is 0.5, 10 metres count as 20.
                float distance = Vector2.Distance(goal.Position.To2D(), centre.Position.To2D()) / camera.Scale;
                // Whoever marks a house is content to stand before it, but a helicopter on a roof is reached up there.
                if (goal.IsOnNamedPlace && goal.Position.Y - centre.Position.Y > HighUp) distance = float.MaxValue;
                // Below 15 the marker goes in any case; from 15 up to 40 the rays of IsHidden
                // decide, and farther out they are not cast.
                if (distance < HideHiddenMarkDistance || (distance < HideUserMarkDistance && !IsHidden(goal.Position, centre.Position))) RemoveUserMark();
            }
        }
        // Must precede Zoom, which uses the aspect to frame confined places.
        camera.Aspect = canvas.Aspect;
        if (canvas.CanZoom) camera.Zoom(delta);
        if (canvas.CanScroll) camera.Scroll(delta);
        // Needs the final camera of this frame, because sizes, arrows and spacing depend on its
        // centre and range.
        Chart.LayOut(canvas, Clock.UnscaledNow);
        canvas.ChartChanged();

        foreach (var mark in Chart.Marks)
            if (mark is { IsActive: true, SpritePack.InfoType: MapInfoType.Quest } && questManager?.GetQuestMapInfo(mark.ID, false) is IQuestMapInfo quest)
                (mark.Stars, mark.IsLocked) = ((quest as IRatedMapInfo)?.Stars ?? 0, quest.Missing != "");
    }

    private void SceneLoaded(SceneEventParameters loaded)
    {
        if (loaded.SceneContainer.SceneType != SceneType.Location) return;

        (Chart.Picture, hasLocation) = (loaded.Scene!.Find<LocationMap>(), true);
        (Chart.Camera.HalfSide, Chart.Camera.Scale) = (Chart.Picture?.HalfSide ?? LocationMap.BlankHalfSide, Chart.Picture?.Scale ?? 1);
        // Without a shore the land is taken to reach the edges.
        Chart.Camera.Shore = Chart.Picture?.Shore ?? new(Chart.Camera.HalfSide);
        // A canvas may have got the focus before the location was there. Reset limits the range by
        // HalfSide and Scale, so it follows them.
        if (activeMapCanvas != null) Chart.Camera.Reset(activeMapCanvas.MapRange);
        foreach (var place in loaded.Scene.Find<MapPlacesHelper>()?.Places ?? [])
        {
            if (place.IconType == MapIconType.None) continue;
            var pack = mapSpritesTable.GetSpriteByType(place.IconType);
            var point = place.PlacePoint;
            // With StaticId these places neither expire nor get pushed aside by neighbouring
            // marks.
            Chart.Add(new()
            {
                // The plan is typed with plain apostrophes, so that its names can be searched.
                ID = MapMark.StaticId, SpritePack = pack, Name = place.Name.Replace('\'', '’'), TitleKey = place.TitleKey,
                Position = point.Position, Rotation = point.Rotation,
            });
        }
        // Places with a title key were added under their plain names, which this replaces.
        TranslateNames();
    }

    private void TranslateNames()
    {
        foreach (var mark in Chart.Marks)
            if (mark.TitleKey is { } key) mark.Name = localizationManager.Translate(key);
    }

    private void SetUserMark(Vector3 place, bool isNamed)
    {
        SetMapIcon(userMarkID, MapIconType.UserMark, place, Quaternion.Identity);
        // SetMapIcon has just created or moved the marker, so it exists here. Step reads this flag
        // to tell whether height matters.
        UserMark!.IsOnNamedPlace = isNamed;
        ShowWayTo(UserMark);
    }

    private void HideWay()
    {
        gpsManager?.DeleteDestination(GpsLineType.PlayerMark);
        eventController.RaiseEvent<UserMarkAssignedEvent>(new(Vector3.Zero, userMarkID, TurnOfUserMark: true));
    }

    private void ShowWayTo(MapMark mark)
    {
        mark.IsSetAside = false;
        gpsManager?.SetNewDestination(mark.Position, GpsLineType.PlayerMark);
        eventController.RaiseEvent<UserMarkAssignedEvent>(new(mark.Position, userMarkID, TurnOfUserMark: false));
    }

    /// <summary>
    /// Replaces an area of the same id and kind in its place in the list, or appends it. A circle
    /// and a square may share an id.
    /// </summary>
    private void SetArea(MapArea area)
    {
        var areas = Chart.Areas;
        for (int i = 0; i < areas.Count && (area.IsRound || area.ID != MapMark.StaticId); i++)
        {
            if (areas[i].ID != area.ID || areas[i].IsRound != area.IsRound) continue;
            areas[i] = area;
            return;
        }
        areas.Add(area);
    }

    /// <summary>Ground height at a point. Far ground has no colliders, so the location is asked where the ray finds nothing.</summary>
    private Vector3 GroundAt(Vector2 place)
        => World.Physics.Ray(new(place.X, VeryHigh, place.Y), -Vector3.UnitY, 2 * VeryHigh, MissionLayers.Cover(World.Layers)) is not { Found: true } hit
            ? new(place.X, Chart.Picture?.HeightAt(place) ?? 0, place.Y)
            : IsCeiling(hit.Point.Y, out float floor) ? hit.Point with { Y = floor } : hit.Point;

    /// <summary>Whether a hill or a house keeps the hero from seeing a place on the ground. A roof need not be seen to be reached.</summary>
    private bool IsHidden(Vector3 place, Vector3 hero)
    {
        // The first ray runs from 0.5 metres above the place to 0.5 below it. If it meets no land,
        // the place is on a roof or the like and counts as not hidden; only otherwise is the line
        // from the eyes to the sign tested.
        var (sign, head) = (place + Vector3.UnitY * SignHeight, hero + Vector3.UnitY * EyeHeight);
        return World.Physics.Ray(sign, -Vector3.UnitY, 2 * SignHeight, MissionLayers.Land(World.Layers)).Found
            && World.Physics.Ray(head, (sign - head).Unit(), Vector3.Distance(sign, head), MissionLayers.Structures(World.Layers)).Found;
    }

    /// <summary>Whether the hero stands in a room whose ceiling has that height, and on which floor.</summary>
    private bool IsCeiling(float height, out float floor)
    {
        // Starts two metres above the followed mark and looks up. With the mark at height 10 and a
        // ceiling found at 13.5, a hit at 14 from above is within a metre, so GroundAt puts the
        // goal on the floor at 10.
        var head = (Chart.Find(centerTargetID)?.Position ?? default) + Vector3.UnitY * 2;
        floor = head.Y - 2;
        return World.Physics.Ray(head, Vector3.UnitY, HighestCeiling, MissionLayers.Cover(World.Layers)) is { Found: true } above
            && MathF.Abs(above.Point.Y - height) < BeamHeight;
    }
}
