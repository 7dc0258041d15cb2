using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Localization;
using Halyard.Game.Mission.Player.Displays;

namespace Halyard.Game.Mission.Hud.Marks;

/// <summary>
/// Arranges the markers right before they are painted: those at the edge of the screen keep off the displays and stand side by side, and where two
/// distances would overlap, only the earlier marker writes its own.
/// </summary>
public sealed class MarkLayer : Visual, IBean
{
    private const int MostMoves = 8;

    /// <summary>Size of the lower corners: of the map with the messages above it, and of the weapon with the signs above it.</summary>
    private static readonly Vector2 MapCorner = new(300, 460), WeaponCorner = new(300, PlayerDisplays.EquipmentHeight);

    private readonly List<MarkRoom> taken = [];

    [Inject] private ILocalizationManager localizationManager = null!;

    private string behind = "";

    /// <summary>Objects whose children are displays that come and go.</summary>
    public IReadOnlyList<SceneObject> Displays { get; set; } = [];

    /// <summary>Object that holds the markers over people and things, above some of the displays.</summary>
    public required SceneObject Signs { get; init; }

    public override void Paint(IPaper paper, Vector2 size)
    {
        taken.Clear();
        taken.Add(new(new(0, size.Y - MapCorner.Y), new(MapCorner.X, size.Y)));
        taken.Add(new(size - WeaponCorner, size));
        for (int k = 0; k < Displays.Count; k++)
        {
            var group = Displays[k];
            if (!group.IsActiveInTree) continue;
            for (int i = 0; i < group.Children.Count; i++)
                if (group.Children[i] is { IsActive: true } display && display.Find<Rectangle>() is { } area) taken.Add(RoomOf(area, size));
        }

        int displays = taken.Count;
        Arrange(Object, size, displays);
        Arrange(Signs, size, displays);
    }

    protected override void OnEnable()
    {
        // The language may have changed in the menu.
        behind = localizationManager.Translate("Behind you");
        base.OnEnable();
    }

    private void Arrange(SceneObject place, Vector2 size, int displays)
    {
        for (int i = 0; i < place.Children.Count; i++)
        {
            if (place.Children[i] is not { IsActive: true } child || child.Find<TargetMarkObject>() is not { } mark) continue;
            mark.Side = mark.IsBehind ? behind : "";
            var room = mark.RoomIn(size);
            mark.Way = mark.IsAtEdge ? FindWay(room, size, displays) : FindWayBelow(place == Signs ? room : mark.FlagRoomIn(size), size, displays);
            room = room.Moved(mark.Way);
            mark.IsSilent = !mark.IsAtEdge && FindTaken(room) >= 0;
            taken.Add(room);
        }
    }

    /// <summary>Finds how far a marker at the edge has to move: past a display up or down, past another marker along its edge.</summary>
    private Vector2 FindWay(MarkRoom start, Vector2 size, int displays)
    {
        var room = start;
        // Past another marker it goes on as a display has sent it, or it would end up between the two.
        bool? isSentDown = null;
        for (int i = 0; i < MostMoves; i++)
        {
            int index = FindTaken(room);
            if (index < 0) break;
            var other = taken[index];
            bool isUpright = index < displays || Math.Min(room.Low.X, size.X - room.High.X) < Math.Min(room.Low.Y, size.Y - room.High.Y);
            if (index < displays) isSentDown = other.Middle.Y < size.Y / 2;
            bool goesOn = isUpright ? isSentDown ?? room.Middle.Y >= other.Middle.Y : room.Middle.X >= other.Middle.X;
            var way = goesOn ? other.High - room.Low : other.Low - room.High;
            room = room.Moved(isUpright ? new(0, way.Y) : new(way.X, 0));
        }

        return room.Low - start.Low;
    }

    /// <summary>
    /// Finds how far a flag, or the sign over somebody tall, has to move down, so that nothing that is written in the upper half lies over or behind it.
    /// </summary>
    private Vector2 FindWayBelow(MarkRoom start, Vector2 size, int displays)
    {
        var way = Vector2.Zero;
        for (int i = 0; i < displays; i++)
            if (taken[i].Middle.Y < size.Y / 2 && start.Moved(way).Meets(taken[i])) way.Y = taken[i].High.Y - start.Low.Y;
        return way;
    }

    /// <summary>Index of the first display or marker that a room overlaps; -1 without one.</summary>
    private int FindTaken(MarkRoom room)
    {
        for (int i = 0; i < taken.Count; i++)
            if (room.Meets(taken[i])) return i;
        return -1;
    }

    private MarkRoom RoomOf(Rectangle display, Vector2 size)
    {
        var corner = Object.Get<Rectangle>().FromCanvas(display.ToCanvas(Vector2.Zero));
        return new(new(corner.X, size.Y - corner.Y - display.Height), new(corner.X + display.Width, size.Y - corner.Y));
    }
}

/// <summary>The room that a marker or a display takes, from its upper left to its lower right corner.</summary>
public readonly record struct MarkRoom(Vector2 Low, Vector2 High)
{
    public Vector2 Middle => (Low + High) / 2;

    public bool Meets(MarkRoom other) => Low.X < other.High.X && other.Low.X < High.X && Low.Y < other.High.Y && other.Low.Y < High.Y;

    public MarkRoom Moved(Vector2 way) => new(Low + way, High + way);
}
