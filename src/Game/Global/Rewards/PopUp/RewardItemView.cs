/*
 * Draws one reward as a plate and counts its amount up. SetUp stores the reward and starts the
 * countdown in animateTime, OnFrame turns the time left into the amount text, and Paint draws
 * whatever text is current. DoubleAmount restarts the count with a higher end. The plate's height
 * decides the layout, so the same template serves large and small cells.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards.PopUp;

/// <summary>A reward with its picture, its name, and an amount that counts up in unscaled time.</summary>
public sealed class RewardItemView : Visual
{
    public const float TotalAnimationTime = 1;

    public static readonly Template Template = new("RewardItem", thing =>
    {
        thing.Add(new Rectangle()).Size = new(156, 150);
        thing.Add(new Group());
        thing.Add(new Motions()).With(nameof(Hoist), Moves.Hoisted);
        thing.Add(new RewardItemView { Picture = thing.AddArea("Picture").Place(Spot.Upper, 0, 30, 80, 80) });
    });

    /// <summary>Height of a plate from which on the name is shown.</summary>
    private const float NamedHeight = 200;

    private RewardItem item = new();
    /// <summary>
    /// Start and end of the count.
    /// </summary>
    private int oldAmount, amount;
    private float animateTime;
    private string amountText = "";

    /// <summary>The rectangle of the picture.</summary>
    public required Rectangle Picture { get; init; }

    public string AmountText => amountText;

    public void SetUp(RewardItem reward)
    {
        (item, oldAmount, amount) = (reward, 0, reward.Amount);
        // An amount below 1 has no text and no count.
        animateTime = amount < 1 ? 0 : TotalAnimationTime;
        amountText = amount < 1 ? "" : $"+{amount}";
        Repaint();
    }

    /// <summary>Animates the plate into its place after a delay.</summary>
    public void Hoist(float delay)
    {
        var motions = Object.Get<Motions>();
        motions.Delay = delay;
        motions.Play(nameof(Hoist));
    }

    public void DoubleAmount()
    {
        // The product is taken as a long and capped, so a large amount cannot wrap to a negative
        // one. After a finished count to 50 the text runs on from 50 to 100; during the first
        // count it starts from 0 again.
        if (item.IsPlural && amount > 0) (amount, animateTime) = ((int)Math.Min(amount * 2L, int.MaxValue), TotalAnimationTime);
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        bool isNamed = size.Y >= NamedHeight;
        float middle = size.X / 2;
        paper.Plate(Vector2.Zero, size, Palette.InkRaised, isNamed ? Metrics.SheetCut : Metrics.Cut);
        paper.Prize(item.Icon, new(middle, size.Y * (isNamed ? 0.3f : 0.36f)), size.Y * (isNamed ? 0.34f : 0.4f));
        Write(paper, amountText, isNamed ? Letters.Heading : Letters.Label, new(middle, size.Y * (isNamed ? 0.67f : 0.79f)), Palette.Cloth,
            TextAlign.Centre, size.X - 16);
        // The reward pop-up's cells are 236 high and get a name; the cells of 150 in GoalDetail
        // end here.
        if (!isNamed) return;
        // A long name shrinks to the room that there is.
        float width = World.Interface.Letters.Width(item.LocalizedTitle, Letters.Note), room = size.X - 20;
        // In a cell 290 wide the room is 270, so a name 300 wide gets 0.9 of the usual size,
        // rounded down.
        var style = width <= room ? Letters.Note : Letters.Note with { Size = MathF.Floor(Letters.Note.Size * room / width) };
        paper.Text(item.LocalizedTitle, style, new(middle, size.Y - 32), Palette.InkQuiet, TextAlign.Centre);
    }

    protected override void OnFrame()
    {
        if (!item.IsPlural || animateTime <= 0) return;
        // The time left runs from 1 to 0, so the ends are passed in reverse. For an amount of 80
        // the text starts at +0 and reads +40 at half time.
        Set(ref amountText, $"+{Math.Round(double.Lerp(amount, oldAmount, animateTime / TotalAnimationTime))}");
        animateTime -= Clock.UnscaledDelta;
        if (animateTime > 0) return;
        // Lets a later DoubleAmount count on from the figure now shown.
        oldAmount = amount;
        Set(ref amountText, "+" + VelmorUtils.FormatNumber(amount));
    }
}
