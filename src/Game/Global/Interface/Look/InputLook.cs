using System.Numerics;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>A field to write in: what is there, and while it is in focus a mark where the next letter goes.</summary>
public sealed class InputLook : Visual
{
    private const float Pad = 20, BlinkSeconds = 0.5f;

    private TextInput? input;
    private bool showsCaret;

    public bool IsOnCloth { get; init; }

    public override void Paint(IPaper paper, Vector2 size)
    {
        input ??= Object.Get<TextInput>();
        var (field, ink) = IsOnCloth ? (Palette.ClothFolded, Palette.Ink) : (Palette.InkRaised, Palette.Cloth);
        paper.Plate(Vector2.Zero, size, field);
        if (input.IsFocused) paper.Line(new(Pad, size.Y - 8), new(size.X - Pad, size.Y - 8), Palette.Amber, 4);
        // The words before the place of writing stay in sight, however long they are.
        var letters = World.Interface.Letters;
        float before = letters.Width(input.Text.AsSpan(0, input.Caret), Letters.Body);
        float shift = Math.Max(0, before - (size.X - Pad * 2));
        paper.Enter(Matrix3x2.Identity);
        paper.Clip([new(Pad, 0), new(size.X - Pad + 4, 0), new(size.X - Pad + 4, size.Y), new(Pad, size.Y)]);
        bool isEmpty = input.Text.Length == 0;
        paper.Text(isEmpty ? input.Caption : input.Text, Letters.Body, new(Pad - shift, size.Y / 2), isEmpty ? ink.Faded(0.5f) : ink);
        if (input.IsFocused && showsCaret) paper.Line(new(Pad + before - shift + 2, size.Y / 2 - 15), new(Pad + before - shift + 2, size.Y / 2 + 15), ink, 3);
        paper.Leave();
    }

    protected override void OnFrame() => Set(ref showsCaret, input is { IsFocused: true } && Clock.UnscaledNow % (BlinkSeconds * 2) < BlinkSeconds);
}
