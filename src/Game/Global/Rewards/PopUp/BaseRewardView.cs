/*
 * Builds and runs the pop-up that shows granted rewards. A derived class calls Build once, before
 * any Open, since Build creates the labels, the rows and the scroll view that Open fills. The
 * other ways to open it go through Open(items) and then change what it has set: OpenBriefly adds a
 * deadline, which OnFrame checks, and the overload with a message swaps the title.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards.PopUp;

/// <summary>The reward pop-up: bunting, a title and a row of plates, one for each reward.</summary>
public abstract class BaseRewardView : BaseView, IRewardView, IBackButtonListener
{
    /// <summary>Number of plates up to which the row does not scroll.</summary>
    private const int ItemCountToShowArrows = 5;
    private const float Spacing = 24, Stagger = 0.07f;
    /// <summary>
    /// Key of the bunting's motion: Build registers the motion under it and Open plays it.
    /// </summary>
    private const string Arrive = nameof(Arrive);

    /// <summary>Real seconds for which claimed rewards are shown: for any, and for each more.</summary>
    private const float BriefSeconds = 2.5f, SecondsForEach = 0.5f;

    private static readonly Vector2 Cell = new(290, 236);

    [Inject] private ISoundManager soundManager = null!;

    private Label defaultTitle = null!, customTitle = null!, notes = null!;
    private ScrollView scroll = null!;
    private SceneObject[] arrows = [];
    private Motions bunting = null!;
    /// <summary>
    /// Unscaled time at which OnFrame closes the pop-up; infinity keeps it open until the player
    /// closes it.
    /// </summary>
    private double closesAt = double.PositiveInfinity;

    protected Rows<RewardItemView> RewardItemViews { get; private set; } = null!;

    /// <summary>The row of buttons below the plates.</summary>
    protected SceneObject Answers { get; private set; } = null!;

    public override ViewType GetViewType() => ViewType.PopUp;

    public virtual void Open(IReadOnlyList<RewardItem> items)
    {
        // Clears a deadline left by an earlier OpenBriefly, which would otherwise close this
        // showing too early.
        closesAt = double.PositiveInfinity;
        if (items.Count == 0) return;
        ShowTitle(null);
        foreach (var arrow in arrows) arrow.IsActive = items.Count > ItemCountToShowArrows;
        // The last plate has no gap after it, hence the subtraction. Three rewards need 3 × 314 −
        // 24 = 918; from five on the window stays at 1546 and the rest is reached by scrolling.
        scroll.Area.Size = new(Math.Min(items.Count, ItemCountToShowArrows) * (Cell.X + Spacing) - Spacing, Cell.Y);
        RewardItemViews.Show(items, (cell, item, index) =>
        {
            Sewing.AreaOf(cell).Size = Cell;
            cell.SetUp(item);
            // The plates arrive one after another: the third, with index 2, starts after 0.14
            // seconds.
            cell.Hoist(index * Stagger);
        });
        // Empty notes are left out, and a note that several rewards share appears once.
        notes.Text = string.Join('\n', items.Select(item => item.Note).Where(note => note.Length > 0).Distinct());
        // Drops the focus remembered from the last showing; the scope has the Take button as its
        // first control.
        Object.Get<FocusScope>().Last = null;
        Open();
        scroll.Offset = 0;
        bunting.Play(Arrive);
        soundManager.PlayOneShotUI(SoundType.Reward);
    }

    public void OpenBriefly(IReadOnlyList<RewardItem> items)
    {
        Open(items);
        // Must follow Open, which resets the deadline. Three rewards stay for 2.5 + 3 × 0.5 = 4
        // seconds.
        closesAt = Clock.UnscaledNow + BriefSeconds + items.Count * SecondsForEach;
    }

    public void Open(IReadOnlyList<RewardItem> items, string message)
    {
        Open(items);
        // Must follow Open, which puts the usual title back.
        ShowTitle(message);
    }

    public void BackButtonClicked(bool isSceneContext) => Close();

    protected override void OnFrame()
    {
        if (Clock.UnscaledNow >= closesAt) Close();
    }

    protected void Build(SceneObject canvas, float veil)
    {
        var cover = canvas.AddBackdrop("Reward", BackdropKind.Veil, veil).Fill().Object;
        cover.IsActive = false;
        cover.Add(this);

        var line = cover.AddArea("Bunting").Fill().Object;
        bunting = line.Add(new Motions()).With(Arrive, Moves.Dropped with { Shift = new(0, 260), Seconds = 0.4f });
        AddBunting(line, start: 0, from: new(-20, 40), to: new(0, 150));
        AddBunting(line, start: 0.5f, from: new(0, 150), to: new(20, 40));

        defaultTitle = AddTitle("DefaultTitle", "For you");
        customTitle = AddTitle("CustomTitle", "");

        var row = cover.AddLine("Row", Spacing, gather: 0.5f).Place(Spot.Middle, 0, 50, 1880, Cell.Y).Object;
        // The line holds its children in the order in which they are added: this arrow, the window
        // with the plates, then the other arrow.
        var before = AddArrow(row, "Earlier", "back", -1);
        var window = row.AddArea("Window").Object;
        window.Add(new ClipArea { Beyond = new(0, 32, 0, 32) });
        var content = window.AddLine("Rewards", Spacing).Place(Spot.UpperLeft, 0, 0, 0, Cell.Y).Fit(height: false);
        scroll = window.Add(new ScrollView { Content = content, IsRow = true });
        RewardItemViews = new(content.Object, RewardItemView.Template);
        arrows = [before, AddArrow(row, "Later", "next", 1)];

        Answers = cover.AddLine("Answers", spacing: 40, gather: 0.5f, align: 0.5f).Place(Spot.Middle, 0, 270, 1400, 72).Object;
        var take = Answers.AddButton("Take", "Take it", Close, Weight.Main);
        take.Area.Size = new(380, 72);
        notes = cover.AddLabel("Notes", "", Letters.Body, Palette.Cloth, wraps: true, align: TextAlign.Centre);
        Sewing.AreaOf(notes).Place(Spot.Middle, 0, 404, 1000, 170);
        cover.AddHints(Hint.Choose, Hint.Back);
        cover.Add(new FocusScope { First = take });

        Label AddTitle(string name, string key)
        {
            var label = cover.AddLabel(name, key, Letters.Title, Palette.Cloth, align: TextAlign.Centre);
            Sewing.AreaOf(label).Place(Spot.Middle, 0, -150, 1700, 96);
            return label;
        }
    }

    private static void AddBunting(SceneObject line, float start, Vector2 from, Vector2 to)
    {
        // Each half spans half of the width: a start of 0 covers 0 to 0.5, a start of 0.5 covers
        // 0.5 to 1.
        var half = line.AddArea("Half").Fill();
        (half.AnchorMin, half.AnchorMax) = (new(start, 0), new(start + 0.5f, 1));
        half.Object.Add(new Bunting("HURRAY") { From = from, To = to, FlagSize = 104, Sag = 52, ReachesAcross = true });
    }

    private SceneObject AddArrow(SceneObject row, string name, string icon, int way)
    {
        var holder = row.AddArea("Arrow");
        holder.Size = new(60, 0);
        // One press moves by a plate and its gap, 314. It counts from the scroll's target and not
        // from its present offset, so quick presses add up while it still glides.
        holder.Object.AddIconButton(name, "", icon, () => scroll.GlideTo(scroll.Target + way * (Cell.X + Spacing)));
        return holder.Object;
    }

    private void ShowTitle(string? message)
    {
        // Exactly one of the two titles is active: null picks the usual one, any other message the
        // custom one.
        defaultTitle.Object.IsActive = message == null;
        customTitle.Object.IsActive = message != null;
        customTitle.Text = message ?? "";
    }
}
