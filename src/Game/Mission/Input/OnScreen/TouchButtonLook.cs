using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Input.OnScreen;

/// <summary>A round piece of cloth that one can see the city through.</summary>
public sealed class TouchButtonLook : Visual
{
    private string icon = "";
    private bool isPressed;

    public string Icon { get => icon; set => Set(ref icon, value); }
    public InputButton? Button { get; init; }

    public override void Paint(IPaper paper, Vector2 size)
    {
        Span<Vector2> corners = stackalloc Vector2[8];
        for (int i = 0; i < corners.Length; i++)
        {
            var (sine, cosine) = MathF.SinCos((i + 0.5f) * MathF.Tau / corners.Length);
            corners[i] = size / 2 + new Vector2(sine, cosine) * size / 2;
        }

        paper.Fill(corners, (isPressed ? Palette.Amber : Palette.Ink).Faded(isPressed ? 0.7f : 0.35f));
        paper.Outline(corners, Palette.Cloth.Faded(0.6f), 3);
        if (Icon.Length > 0) paper.Icon(Icon, size / 2, size.Y * 0.5f, isPressed ? Palette.Ink : Palette.Cloth);
    }

    protected override void OnFrame()
    {
        if (Button != null) Set(ref isPressed, Button.IsHeld);
    }
}
