using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Player.Displays;

public sealed class StarsLook : Visual
{
    private const float Pitch = 48;

    private int count;
    private bool isHollow;

    public int Count { get => count; set => Set(ref count, value); }

    /// <summary>Every other moment while nobody sees him.</summary>
    public bool IsHollow { get => isHollow; set => Set(ref isHollow, value); }

    public override void Paint(IPaper paper, Vector2 size)
    {
        for (int i = 0; i < count; i++)
            paper.Icon("star", new(size.X - 22 - i * Pitch, size.Y / 2), 42, isHollow ? Palette.Cloth : Palette.Red, Metrics.Hem);
    }
}
