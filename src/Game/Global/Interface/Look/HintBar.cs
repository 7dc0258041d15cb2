using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>The bar of key hints at the foot of every menu, for the input device in use.</summary>
public sealed class HintBar : Visual, IContent, IPointerTarget
{
    private const float Cap = 34, Gap = 32, Pad = 24, Height = 56;

    public IReadOnlyList<Hint> Hints
    {
        get;
        set
        {
            field = value;
            if (IsAlive) Object.Get<Rectangle>().Changed();
        }
    } = [];

    public PointerUse Uses => PointerUse.Press;

    public Vector2 Measure(float room)
    {
        float width = Pad * 2 - Gap;
        foreach (var hint in Hints) width += WidthOf(hint) + Gap;
        return new(width, Height);
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (Hints.Count == 0) return;
        var letters = World.Interface.Letters;
        paper.Plate(Vector2.Zero, size, Palette.Ink);
        float x = Pad;
        foreach (var hint in Hints)
        {
            if (FirstKeyOf(hint) is { } key) x += paper.PaintKey(key, new(x, Height / 2), Cap, World.Input, letters) + 6;
            if (SecondKeyOf(hint) is { } other) x += paper.PaintKey(other, new(x, Height / 2), Cap, World.Input, letters) + 6;
            x += 6;
            paper.Text(hint.Does, Letters.Note, new(x, Height / 2), Palette.Cloth);
            x += letters.Width(hint.Does, Letters.Note) + Gap;
        }
    }

    public void Clicked(Pointer pointer)
    {
        float at = Object.Get<Rectangle>().FromCanvas(pointer.Position).X - Pad + Gap / 2;
        foreach (var hint in Hints)
        {
            float width = WidthOf(hint) + Gap;
            if (at >= 0 && at < width)
            {
                hint.Action?.Invoke();
                return;
            }
            at -= width;
        }
    }

    private float WidthOf(Hint hint) => CapWidth(FirstKeyOf(hint)) + CapWidth(SecondKeyOf(hint)) + 6 + World.Interface.Letters.Width(hint.Does, Letters.Note);

    private float CapWidth(Chord? key) => key != null ? KeyCaps.Width(key, Cap, World.Input, World.Interface.Letters) + 6 : 0;

    private Chord? FirstKeyOf(Hint hint) => KeyOf(hint.Axis ?? (hint.Key.ToString(), "menu"));

    /// <summary>The second key of a hint; null where one stick does both.</summary>
    private Chord? SecondKeyOf(Hint hint)
    {
        var key = hint.Axis is { } axis ? KeyOf(axis, isMinus: true) : hint.Other is { } other ? KeyOf((other.ToString(), "menu")) : null;
        return key == FirstKeyOf(hint) ? null : key;
    }

    private Chord? KeyOf((string Action, string Situation) key, bool isMinus = false)
        => KeyCaps.For(World.Input.Bindings.Find(key.Action, key.Situation), World.Input.LastDevice, isMinus);
}
