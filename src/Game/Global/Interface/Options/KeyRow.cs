/*
 * Draws one line of the key list: the name at the left, then key caps for the keyboard and the
 * gamepad. Paint calls PaintFor once per device; that looks up the binding and has PaintChord draw
 * one or two chords side by side. The binding is looked up at each painting and not kept here.
 */
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Interface.Options;

/// <summary>A row of the key list: an action with its keyboard and gamepad bindings.</summary>
public sealed class KeyRow(string action, string situation) : Visual
{
    /// <summary>
    /// The columns are distances from the right edge: in a row 1000 wide, the keyboard starts at
    /// 440 and the gamepad at 700.
    /// </summary>
    private const float Cap = 38, KeyboardColumn = 560, PadColumn = 300;

    /// <summary>Name of the action.</summary>
    public string Name { get; set => Set(ref field, value); } = "";

    public override void Paint(IPaper paper, Vector2 size)
    {
        float middle = size.Y / 2;
        // The name starts at 32 and has to end 16 before the keyboard column.
        Write(paper, Name, Letters.Body, new(32, middle), Palette.Ink, room: size.X - KeyboardColumn - 48);
        paper.Line(new(32, size.Y), new(size.X - 32, size.Y), Palette.ClothFolded, 2);
        PaintFor(paper, Device.Keyboard, new(size.X - KeyboardColumn, middle));
        PaintFor(paper, Device.Gamepad, new(size.X - PadColumn, middle));
    }

    private void PaintFor(IPaper paper, Device device, Vector2 at)
    {
        var binding = World.Input.Bindings.Find(action, situation);
        var (plus, minus) = (KeyCaps.For(binding, device), KeyCaps.For(binding, device, isMinus: true));
        at.X = PaintChord(paper, plus, at);
        // Equal chords are drawn once. A null one draws nothing and leaves the place where it is.
        if (minus != plus) PaintChord(paper, minus, at);
    }

    private float PaintChord(IPaper paper, Chord? chord, Vector2 at)
    {
        if (chord == null) return at.X;
        var letters = World.Interface.Letters;
        foreach (var held in chord.Held)
        {
            at.X += paper.PaintKey(held, at, Cap, World.Input, letters, isOnCloth: true) + 8;
            paper.Icon("plus", at + new Vector2(8, 0), 16, Palette.ClothQuiet);
            at.X += 24;
        }
        return at.X + paper.PaintKey(chord, at, Cap, World.Input, letters, isOnCloth: true) + 10;
    }
}
