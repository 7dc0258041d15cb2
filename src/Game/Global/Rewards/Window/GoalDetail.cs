/*
 * Builds the detail panel for a selected goal and refills it on demand. The constructor lays out
 * words, reward cells and the claim button once; ShowWords and ShowRewards then replace only the
 * contents, and a click on the button runs the action given by the owner.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards.Window;

/// <summary>The panel beside a list of goals: requirement and reward of the selected one, and the button that claims it.</summary>
public sealed class GoalDetail
{
    public const float Width = 452;

    private readonly Label title, description, rewardTitle;
    private readonly Rows<RewardItemView> cells;

    public GoalDetail(SceneObject panel, float top, float height, Action accept)
    {
        var place = panel.AddArea("Detail").Place(Spot.UpperRight, 48, top, Width, height).Object;
        var column = place.AddColumn("Words", spacing: 12).Fill().Object;
        title = column.AddLabel("Title", "", Letters.Figure, Palette.Ink, wraps: true);
        description = column.AddLabel("Description", "", Letters.Body, Palette.ClothQuiet, wraps: true);
        rewardTitle = place.AddLabel("RewardTitle", "", Letters.Small, Palette.ClothQuiet);
        Sewing.AreaOf(rewardTitle).Place(Spot.LowerLeft, 0, 246, Width, 36);
        // The lower parts are placed from the bottom edge: buttons at 0, cells from 88 to 238,
        // their heading at 246.
        cells = new(place.AddLine("Rewards", spacing: 10).Place(Spot.LowerLeft, 0, 88, Width, 150).Object, RewardItemView.Template);
        Buttons = place.AddColumn("Buttons").Place(Spot.LowerLeft, 0, 0, Width, Metrics.ButtonHeight).Object;
        AcceptButton = Buttons.AddButton("Claim", "Claim", accept, Weight.Main, "gift", isOnCloth: true).Shining();
    }

    public SceneObject Buttons { get; }
    public PushButton AcceptButton { get; }

    public void ShowWords(string heading, string text) => (title.Text, description.Text) = (heading, text);

    public void ShowRewards(string heading, IReadOnlyList<RewardItem> items)
    {
        // Without rewards the heading is blank, so it never stands above an empty row.
        rewardTitle.Text = items.Count > 0 ? heading : "";
        cells.Show(items, static (cell, item, _) =>
        {
            // Three cells and two gaps fill the panel exactly: 3 × 144 + 2 × 10 = 452.
            Sewing.AreaOf(cell).Size = new(144, 150);
            // RewardItemView counts up only plural items, so the flag is set here to animate each
            // amount of 1 or more. It is set on a copy, and the caller's item keeps its own value.
            cell.SetUp(item with { IsPlural = true });
        });
    }
}
