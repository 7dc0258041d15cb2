/*
 * Draws a framed city map within a talk's screen and marks on it the start points of quests that
 * are open. Enabling the component does the work: it gathers the quests, hides icons that don't
 * matter here, sets a mark for each quest, and moves the camera until all of them fit. Disabling
 * takes the marks, the highlight and the hidden icons back, so the two must stay mirror images.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Common.Ids;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Quests;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Map.Drawing;

namespace Halyard.Game.Mission.Quest.Dialogs;

/// <summary>A map of the city that somebody shows while he speaks, with the quests that wait there. That of the story stands out.</summary>
public sealed class TalkMap : MapCanvas
{
    private const float Width = 1000, Height = 660, Above = 330, Frame = 18;

    /// <summary>Share of the view around the flags that stays free.</summary>
    private const float Edge = 0.2f;

    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    [Inject] private IQuestPlaces places = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;

    private readonly List<int> marks = [];

    /// <summary>
    /// The frame is switched off before the map goes into it and is returned that way, so the
    /// caller shows the map by activating the frame.
    /// </summary>
    public static SceneObject AddTo(SceneObject screen)
    {
        var frame = screen.AddBackdrop("Map", BackdropKind.Plate).Place(Spot.LowerLeft, Metrics.Margin, Above, Width, Height).Object;
        frame.IsActive = false;
        var sheet = frame.AddArea("Chart").Fill(Frame, Frame, Frame, Frame).Object;
        sheet.Add(new TalkMap { MapRange = 600, RangeToMarkSizeDivider = 9, CanZoom = true });
        return frame;
    }

    protected override void PaintMap(IPaper paper, Vector2 size)
    {
        paper.Enter(Matrix3x2.Identity);
        paper.Clip([Vector2.Zero, new(size.X, 0), size, new(0, size.Y)]);
        base.PaintMap(paper, size);
        paper.Leave();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // Quests without a start point are dropped here, which is why the loop below may locate
        // each one.
        var waiting = globalQuestManager.Book.QuestLines.Where(line => line.GameMode == GameModeType.GlobalGame && line.IsListed)
            .SelectMany(line => line.GetOpenQuests(globalQuestManager, _ => false).Where(quest => quest.StartPoint != null).Select(quest => (line, quest))).ToList();
        // Hiding comes before showing: a type that is on the chart already and that a waiting
        // quest also uses is hidden first, then shown again.
        MapManager.HideIcons(Chart.Marks.Where(mark => mark.Type != MapIconType.PlayerIcon).Select(mark => mark.Type).ToHashSet());
        MapManager.ShowIcons(waiting.Select(entry => entry.line.MapIconOf(entry.quest)));
        foreach (var (line, quest) in waiting)
        {
            marks.Add(generatorID.GetUniqueID());
            MapManager.SetMapIcon(marks[^1], line.MapIconOf(quest), places.Locate(quest.StartPoint!).Position, Quaternion.Identity);
        }
        if (marks.Count == 0) return;

        // The highlight goes to the first mark, so the order of the quest lines in the book
        // decides which quest stands out.
        MapManager.SetHighlightedMarkID(marks[0]);
        var spots = marks.ConvertAll(id => Chart.Find(id)!.Position.To2D());
        var (least, most) = (spots.Aggregate(Vector2.Min), spots.Aggregate(Vector2.Max));
        var (middle, reach) = ((least + most) / 2, (most - least) / 2);
        Chart.Camera.ScrollBy(middle - Chart.Camera.Centre);
        // The wider need wins, with width converted to height by the window's proportions. Flags
        // 800 apart across and 200 apart upwards give a reach of 400 and 100; 400 * 0.66 = 264
        // beats 100, and 264 / 0.8 = 330 leaves the free edge.
        Chart.Camera.ZoomTo(Math.Max(reach.Y, reach.X * Height / Width) / (1 - Edge), middle);
    }

    protected override void OnDisable()
    {
        foreach (int id in marks) MapManager.RemoveMapMark(id);
        // Without this, the next enabling would look up marks that are already removed.
        marks.Clear();
        MapManager.SetHighlightedMarkID(MapMark.StaticId);
        MapManager.ResetHiddenIcons();
        base.OnDisable();
    }
}
