/*
 * Paints the card of one day from the values that SetItem last stored. SetItem asks for a repaint,
 * and Paint works out from the card's size how many rewards fit, so the ordinary days and the
 * taller last one share this code.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Rewards.PopUp;

namespace Halyard.Game.Global.Rewards.DailyRewards;

/// <summary>The card of one day, with a tick if it is claimed and a lock if it is to come.</summary>
public sealed class DayRewardsContainerUIItem : Visual
{
    public static readonly Template Template = new("Day", thing =>
    {
        thing.Add(new Rectangle());
        thing.Add(new DayRewardsContainerUIItem());
    });

    private const float Head = 64, RoomForOne = 230;

    private DayRewards day = new(false, []);
    private string dayText = "";
    private bool isFuture, isCurrent;

    public void SetItem(DayRewards rewards, bool isFutureReward, string dayNumberText, bool isCurrentReward)
    {
        (day, isFuture, dayText, isCurrent) = (rewards, isFutureReward, dayNumberText, isCurrentReward);
        Repaint();
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        // The current day is tested first, since the day claimed last is both current and accepted
        // until the next claim is possible.
        var ink = isCurrent ? Palette.Cloth : day.IsAccepted ? Palette.ClothQuiet : Palette.Ink;
        paper.Banner(Vector2.Zero, size, isCurrent ? Palette.Ink : day.IsAccepted ? Palette.Teal.Faded(0.22f) : Palette.ClothFolded, tail: 22);
        Write(paper, dayText, Letters.Small, new(20, Head / 2 + 2), ink, room: size.X - 76);
        if (day.IsAccepted) paper.Icon("check", new(size.X - 34, Head / 2 + 2), 34, isCurrent ? Palette.Teal : Palette.TealDeep);
        else if (isFuture) paper.Icon("lock", new(size.X - 32, Head / 2 + 2), 26, Palette.ClothQuiet);

        // A card shows as many of its rewards as it has room for.
        int count = Math.Clamp((int)((size.Y - Head) / RoomForOne), 1, Math.Max(1, day.Rewards.Count));
        // A card 300 high has (300 - 64) / 230 = 1 place and a picture of 84. One 616 high with
        // two rewards has 2 places, each 264 high, and pictures of 112.
        float step = (size.Y - Head - 24) / count, picture = count > 1 || step > RoomForOne ? 112 : 84;
        // The count is at least 1 even for a day without rewards, so the second test keeps the
        // index in range.
        for (int i = 0; i < count && i < day.Rewards.Count; i++)
        {
            var middle = new Vector2(size.X / 2, Head + step * (i + 0.5f));
            paper.Prize(day.Rewards[i].Icon, middle - new Vector2(0, 32), picture, isOnCloth: !isCurrent);
            Write(paper, $"×{day.Rewards[i].Amount}", Letters.Figure, middle + new Vector2(0, picture / 2 + 16), ink, TextAlign.Centre, size.X - 24);
        }
    }
}
