using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Player.Displays;

public sealed class StarsLook : Visual
{
    private const float Pitch = 48, HalfPitch = Pitch / 2;

    private string seconds = "";

    public int Count { get; set => Set(ref field, value); }

    /// <summary>Whether only outlines are drawn, which alternates while nobody sees the hero.</summary>
    public bool IsHollow { get; set => Set(ref field, value); }

    /// <summary>Seconds until they go, which stand beside them; none while he is sought.</summary>
    public int? Countdown
    {
        get;
        set
        {
            if (field != value) seconds = $"{value}";
            Set(ref field, value);
        }
    }

    /// <summary>What to do until then, before the seconds.</summary>
    public string Advice { get; set => Set(ref field, value); } = "";

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (Count > 0) paper.DarkClothBehind(new(size.X - Count * Pitch, 2), new(Count * Pitch, size.Y - 4));
        for (int i = 0; i < Count; i++)
            paper.Icon("star", new(size.X - HalfPitch - i * Pitch, size.Y / 2), 42, IsHollow ? Palette.Cloth : Palette.Red, Metrics.Hem);
        var beside = new Vector2(size.X - Count * Pitch - Cloth.DarkPad, size.Y / 2);
        if (Countdown == null) return;
        var letters = World.Interface.Letters;
        paper.TextOnDark(seconds, Letters.Heading, beside, Palette.Cloth, letters, TextAlign.End);
        beside.X -= letters.Width(seconds, Letters.Heading) + Cloth.DarkPad;
        paper.TextOnDark(Advice, Letters.Small, beside, Palette.Cloth, letters, TextAlign.End);
    }
}
