/*
 * Draws one goal of a list as a card and gives derived rows what they need to fill it. TemplateOf
 * puts a rectangle, a push button and the row on the same object, and the row finds that button
 * there. A derived row passes a goal's values to Show, which stores them and asks for a repaint;
 * Paint then works only from the stored values and the button's state. AddList supplies the
 * scrolling column that such rows can go into.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Rewards.Window;

/// <summary>The base of rows in a list of goals: icon, name, and a progress bar. The row is teal while its reward can be claimed.</summary>
public abstract class GoalRow : Visual
{
    public const float Height = 102;

    private const float TextStart = 88, FigureRoom = 180;

    private string icon = "", rateText = "";
    private float share;
    private bool hasReward, isSelected;

    public GameStatisticsType Type { get; private set; } = GameStatisticsType.None;
    /// <summary>
    /// Looked up on first use and then kept, so the button must already be on the object by then.
    /// </summary>
    public PushButton Button => field ??= Object.Get<PushButton>();

    public void SetSelected(bool selected) => Set(ref isSelected, selected);

    public override void Paint(IPaper paper, Vector2 size)
    {
        // Focus or a press outranks the other looks: a row with a waiting reward loses its teal
        // plate meanwhile, and only the gift icon still tells of the reward.
        bool flies = Button.State is ControlState.Focused or ControlState.Pressed;
        var card = size - new Vector2(32, 10);
        if (flies) paper.Flag(Vector2.Zero, card + new Vector2(30 * Moves.Arrive(Button.Unfurled), 0), Palette.Amber, 0.25f);
        else if (hasReward) paper.Plate(Vector2.Zero, card, Palette.Teal.Faded(isSelected ? 0.75f : 0.4f));
        else paper.Plate(Vector2.Zero, card, isSelected ? Palette.ClothFolded : Palette.ClothFolded.Faded(0.45f));

        float end = card.X - 20;
        paper.Icon(hasReward ? "gift" : icon, new(46, card.Y / 2), 46, Palette.Ink);
        // The marks come before the name because their width decides how much room the name has
        // left.
        float marks = PaintMarks(paper, new(end, 29));
        Write(paper, Button.Caption, Letters.Lead, new(TextStart, 29), Palette.Ink, room: end - TextStart - marks - 8);
        // The bar stops 12 short of the room kept for the figures, so long numbers can't run into
        // it.
        paper.Bar(new(TextStart, 58), new(end - TextStart - FigureRoom - 12, 14), share, Palette.Ink, Palette.Ink.Faded(0.16f));
        Write(paper, rateText, Letters.Small, new(end, 65), Palette.Ink, TextAlign.End, FigureRoom);
    }

    /// <summary>Adds a scrolling column for rows.</summary>
    public static SceneObject AddList(SceneObject panel, Edges place)
    {
        var window = panel.AddArea("Goals").Fill(place.Left, place.Top, place.Right, place.Bottom).Object;
        window.Add(new ClipArea());
        var list = window.AddColumn("List").FillAcross(0, 0).Fit(width: false);
        ScrollMarks.AddTo(panel, window.Add(new ScrollView { Content = list, RevealMargin = 0 }), place, Palette.ClothQuiet);
        return list.Object;
    }

    protected static Template TemplateOf<T>() where T : GoalRow, new() => new(typeof(T).Name, thing =>
    {
        thing.Add(new Rectangle()).Size = new(0, Height);
        thing.AddPushButton();
        thing.Add(new T());
    });

    /// <summary>Draws marks after the name, leftward from a point, and returns their width.</summary>
    protected abstract float PaintMarks(IPaper paper, Vector2 end);

    protected void Show(GameStatisticsType type, string title, string sign, int progress, int target, bool rewardWaits)
    {
        (Type, Button.Caption, icon, hasReward) = (type, title, sign, rewardWaits);
        rateText = $"{VelmorUtils.FormatNumber(progress)}/{VelmorUtils.FormatNumber(target)}";
        // A target below 1 gives an empty bar instead of a division by zero. The cast keeps the
        // fraction: 3 of 4 is 0.75, where whole numbers would give 0.
        share = target < 1 ? 0 : (float)progress / target;
        Repaint();
    }
}
