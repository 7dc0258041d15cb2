/*
 * Lays out the seat of one side and slides its row of dice between home and the middle of the
 * table. Shake sets the target and starts the marked dice, Land stops them on their values, and
 * GoHome sets the target back to 0; OnFrame then eases the row towards whatever the target is.
 * BlockDices and Marks serve the choice of dice to roll again, which only the player's row offers.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Casino.Dices;

/// <summary>The five dice of one side, with their movement to the middle of the table and back.</summary>
public sealed class DiceTable : Component
{
    private const float Size = 124, Step = 148, GlideSeconds = 0.12f;

    private readonly List<InteractableDice> dices = [];

    private Rectangle row = null!;
    private Label handName = null!;
    private float toMiddle, shift, target, velocity;

    /// <summary>The name of the combination, beside the dice.</summary>
    public string Hand { get => handName.Text; set => handName.Text = value; }

    /// <summary>The die under the cursor.</summary>
    public InteractableDice? Focused => dices.Find(dice => dice.IsFocused);

    /// <summary>
    /// Builds a new array at each call, so a caller keeps the choice even after BlockDices has
    /// cleared the dice.
    /// </summary>
    public bool[] Marks => [.. dices.Select(dice => dice.IsSelected)];

    public static DiceTable AddTo(SceneObject felt, string nameKey, float top, float rollingTop, bool isPlayer)
    {
        var seat = felt.AddArea("Seat").FillAcross(top, Size).Object;
        // The way to the middle has a sign: with tops of 428 and 44 and a rolling top of 236 it is
        // 192 for the player and -192 for the opponent.
        var table = seat.Add(new DiceTable { toMiddle = top - rollingTop });
        Sewing.AreaOf(seat.AddLabel("Name", nameKey, Letters.Label, Palette.InkQuiet, align: TextAlign.Centre)).Place(Spot.Left, 16, 0, 236, 44);
        table.row = seat.AddArea("Dice").Fill();
        table.row.Object.Add(new Group { IsInteractable = false });
        table.handName = table.row.Object.AddLabel("Hand", "", Letters.Lead, Palette.Cloth, align: TextAlign.Centre);
        Sewing.AreaOf(table.handName).Place(Spot.Right, 12, 0, 248, 44);
        for (int i = 0; i < DiceRound.DiceCount; i++)
        {
            var place = table.row.Object.AddArea($"Die{i + 1}").Place(Spot.Middle, (i - 2) * Step, 0, Size, Size).Object;
            var dice = place.Add(new InteractableDice(i));
            table.dices.Add(dice);
            // The opponent's dice get no button, so they can be neither focused nor marked.
            if (!isPlayer) continue;
            place.AddPushButton(() => dice.IsSelected = !dice.IsSelected);
        }

        return table;
    }

    /// <summary>
    /// Puts the row home at once, without the glide that GoHome gives.
    /// </summary>
    public void Clear()
    {
        foreach (var dice in dices) dice.Lay();
        (Hand, shift, target, row.Shift) = ("", 0, 0, Vector2.Zero);
    }

    /// <summary>
    /// True enables the dice, whatever the name suggests. Either value drops the marks. Pass true
    /// only for the player's table, since the first die must have a button to take the focus.
    /// </summary>
    public void BlockDices(bool isInteractable)
    {
        row.Object.Get<Group>().IsInteractable = isInteractable;
        foreach (var dice in dices) dice.IsSelected = false;
        if (isInteractable) dices[0].Object.Get<PushButton>().TakeFocus();
    }

    public void Shake(bool[] marks)
    {
        (target, Hand) = (toMiddle, "");
        for (int i = 0; i < dices.Count; i++)
            if (marks[i]) dices[i].Tumble();
    }

    /// <returns>False if none was tumbling.</returns>
    public bool Land(int[] values)
    {
        bool anyFell = false;
        // The compound operator does not short-circuit, so the remaining dice still take their
        // values after one has reported a fall.
        for (int i = 0; i < dices.Count; i++) anyFell |= dices[i].Land(values[i]);
        return anyFell;
    }

    public void GoHome() => target = 0;

    protected override void OnFrame()
    {
        // The glide rests once it is within a tenth of a pixel, and the row is then left alone
        // until the target changes.
        if (MathF.Abs(shift - target) < 0.1f) return;
        shift = Numbers.SmoothDamp(shift, target, ref velocity, GlideSeconds, Clock.UnscaledDelta);
        row.Shift = new(0, shift);
    }
}
