using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Quests;
using Halyard.Game.Mission.Map.Drawing;
using Halyard.Game.Mission.Traffic;

namespace Halyard.Game.Mission.Map;

public enum MapIconTemplateType { Common = 0, StarableQuest = 10 }

/// <summary>Which panel a marker opens on the map screen.</summary>
public enum MapInfoType : byte { None = 0, Quest = 1, Property = 2, PropertyWithRevenue = 3, MetroStation = 4 }

/// <summary>Drawing order of circles and squares. Those of one order do not darken each other where they overlap.</summary>
public enum RenderOrder { Bottom = -2, Mid = -1, Upper = 0, Player = 1 }

/// <summary>The marker under a press.</summary>
public readonly record struct MapMarkContainer(MapIconType Type, int Id, MapInfoType InfoType)
{
    public static readonly MapMarkContainer Empty = new(MapIconType.None, MapMark.StaticId, MapInfoType.None);
}

public abstract class UserMarkAssignedEvent : BaseEvent;

/// <param name="TurnOfUserMark">True when the mark was removed, or the way there is no longer shown.</param>
public readonly record struct UserMarkAssignedEventParameters(Vector3 MarkCoords, int UserMarkId, bool TurnOfUserMark);

/// <summary>
/// The map, for both the minimap and the map screen. Whoever has something to show sets it by id again and again: markers and squares last half a
/// second, circles a fifth. Markers and squares with the id -1 stay as long as the location. Viewport points are fractions of the visible area, from
/// its lower left corner.
/// </summary>
public interface IMapManager : IBean, IEventController<UserMarkAssignedEvent, UserMarkAssignedEventParameters>
{
    /// <summary>Chart that the canvas paints.</summary>
    MapChart Chart { get; }

    /// <summary>Serves this canvas from now on, without zoom or scroll.</summary>
    void MapCanvasInFocus(MapCanvas mapCanvas);

    void MapCanvasLostFocus(MapCanvas mapCanvas);

    /// <summary>Sets the direction of the view, in degrees, for canvases that turn with it.</summary>
    void SetMapRotation(float yRotation);

    /// <summary>Lets the map follow the mark with this id.</summary>
    void SetCenterTarget(int id);

    /// <param name="name">Its name on the map screen, or else <paramref name="titleKey"/>, the key of the text that names it.</param>
    void SetMapIcon(int id, MapIconType iconType, Vector3 position, Quaternion rotation,
        MapIconTemplateType templateType = MapIconTemplateType.Common, string name = "", string? titleKey = null);

    /// <param name="hasRim">Whether a bright rim marks its edge, for a circle that the player has to find and leave.</param>
    void SetMapIconCircle(int id, Vector3 position, float radius, Colour colour, RenderOrder orderInLayer, bool hasRim = false);

    void SetMapIconSquare(int id, Vector3 position, Vector2 scaleXZ, Quaternion rotation, Colour colour, RenderOrder orderInLayer);

    /// <summary>Colours a piece of ground, given by the x and z of its corners, for as long as the location lasts.</summary>
    void AddMapOutline(Vector2[] corners, Colour colour, RenderOrder orderInLayer);

    /// <summary>Draws the route of a kind along points that its owner keeps up to date; none hides it.</summary>
    void SetRoute(GpsLineType type, IReadOnlyList<Vector3>? points);

    /// <summary>The player's own mark; null while he has set none.</summary>
    MapMark? UserMark { get; }

    /// <summary>
    /// Marks a place for the player, unless it lies so far out at sea that he can't get there. On the icon or the name of a place, that place is meant.
    /// </summary>
    void SetUserMark(Vector2 viewportPoint);

    /// <summary>Marks the exact position of what the map shows.</summary>
    void SetUserMark(Vector3 goal);

    void RemoveUserMark();

    /// <summary>Sets whether the way to the player's own mark is shown. Else the mark only stands on the map screen, until it is set anew.</summary>
    void ShowWayToUserMark(bool isShown);

    /// <summary>Finds the clickable mark under a point.</summary>
    bool GetPressedMark(Vector2 viewportPoint, out MapMarkContainer pressed);

    void HideIcons(IEnumerable<MapIconType> types);

    void ShowIcons(IEnumerable<MapIconType> types);

    void ResetHiddenIcons();

    /// <summary>True from the first location on.</summary>
    bool IsHaveMap();

    /// <summary>Highlights a mark by its id; -1 for none.</summary>
    void SetHighlightedMarkID(int id);

    Vector3 MapViewportToWorldXZ(Vector2 viewportPoint);

    void SetGPSManager(IGpsManager newGpsManager);

    void SetQuestManager(IQuestManager questManager);

    void AddAllowedToClickIconType(MapIconType type);

    void RemoveAllowedToClickIconType(MapIconType type);

    /// <summary>True where the location has no picture, and a blank sheet stands in.</summary>
    bool NoMapData();

    /// <summary>Points at the clickable mark at a place of the world: "you are here".</summary>
    void HighlightUniqueMark(Vector3 markPosition);

    void UnHighlightUniqueMark();

    /// <summary>Id of the mark that is pointed at; -1 for none.</summary>
    int GetUniqueMarkID();

    /// <summary>Shows the widest view, and eases in from there until the player zooms out.</summary>
    void RunPreview();

    /// <summary>Frames all stations, and keeps the view among them.</summary>
    void SetMetroZoom();

    void RemoveMapMark(int id);
}
