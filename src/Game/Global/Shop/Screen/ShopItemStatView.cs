/*
 * Turns a stat, or a count with its limit, into a Face and paints that as one line of icon, name
 * and figure with a bar below. Callers build the Face with one of the Of methods and assign it to
 * Shown, from which alone Paint works. Shares are fractions of the bar, so the division by a
 * maximum is done before painting.
 */
using System.Globalization;
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Shop.Cards;

namespace Halyard.Game.Global.Shop.Screen;

/// <summary>A bar with name and value: a stat of an item, a stock, or the progress of a requirement.</summary>
public sealed class ShopItemStatView : Visual
{
    public const float Height = 50;

    public static readonly Template Template = new("Bar", thing =>
    {
        thing.Add(new Rectangle()).Size = new(0, Height);
        thing.Add(new ShopItemStatView());
    });

    /// <param name="Share">How full the bar is.</param>
    public sealed record Face(string Icon, string Name, string Figure, float Share)
    {
        /// <summary>Value with full skills.</summary>
        public float Upgraded { get; init; }

        /// <summary>Value of the equipped item, and the difference in the stat's own unit.</summary>
        public (float Share, float Difference)? Compared { get; init; }

        public bool IsLacking { get; init; }
    }

    public Face? Shown { get; set => Set(ref field, value); }

    /// <summary>
    /// All three values are divided by the same Max, so they can share one bar: 30 of 120 fills
    /// 0.25. A switch gets difference 0, for which Paint writes no figure.
    /// </summary>
    public static Face Of(ShopItemStat stat) => new(stat.Icon, stat.Name, stat.Figure ?? Figure(stat.Value), stat.Value / stat.Max)
    {
        Upgraded = stat.Upgraded / stat.Max,
        Compared = stat.Compared is { } other ? (other / stat.Max, stat.IsSwitch ? 0 : MathF.Round(stat.Value - other, 1)) : null,
    };

    /// <summary>
    /// The limit counts as at least 1, so a limit of 0 does not divide by zero.
    /// </summary>
    public static Face Of(string icon, string name, int count, int max) => new(icon, name, OutOf(count, max), count / (float)Math.Max(1, max));

    /// <summary>A number with its limit, which is left out where more is there.</summary>
    public static string OutOf(int count, int max) => count > max ? $"{count}" : $"{count}/{max}";

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (Shown == null) return;
        const float line = 14;
        // The right edge still free: each text written from the right moves it left, and the name
        // gets the room that remains.
        float end = size.X, difference = Shown.Compared?.Difference ?? 0;
        if (difference != 0)
            end -= 14 + Write(paper, (difference > 0 ? "+" : "-") + Figure(MathF.Abs(difference)), Letters.Small, new(end, line),
                difference > 0 ? Palette.TealDeep : Palette.RedDeep, TextAlign.End);
        end -= 12 + Write(paper, Shown.Figure, Letters.Small, new(end, line), Shown.IsLacking ? Palette.RedDeep : Palette.Ink, TextAlign.End);
        paper.Icon(Shown.Icon, new(13, line), 26, Palette.Ink);
        Write(paper, Shown.Name, Letters.Note, new(36, line), Palette.Ink, room: end - 36);

        Vector2 at = new(0, 32), bar = new(size.X, 12);
        float other = Shown.Compared?.Share ?? Shown.Share;
        paper.Bar(at, bar, Shown.Upgraded, Palette.Ink.Faded(0.16f), Palette.ClothFolded);
        // Ink reaches the smaller share and colour the larger: 0.5 against an equipped 0.7 is ink
        // to 0.5, then red to 0.7. Without a comparison both are equal and no coloured stretch is
        // left.
        paper.Bar(at, bar, Math.Min(Shown.Share, other), Palette.Ink, Palette.Ink.Faded(0), Math.Max(Shown.Share, other),
            other > Shown.Share ? Palette.Red : Palette.Teal);
    }

    private static string Figure(float value) => value.ToString("0.#", CultureInfo.CurrentCulture);
}
