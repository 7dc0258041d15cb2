/*
 * Lays out key hints in one row, and runs a hint's action when it is clicked. KeysOf finds the
 * keys for the device used last, and WidthOf adds up keys and words. Measure and Clicked rely on
 * WidthOf while Paint advances by itself, so a change to the spacing in one has to be made in the
 * other.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Game.Common.Input;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>The bar of key hints at the foot of every menu, for the input device in use. It is not drawn while something lies over its screen.</summary>
public sealed class HintBar : Visual, IContent, IPointerTarget
{
    private const float Cap = 34, Gap = 32, Pad = 24, Height = 56;

    private bool isCovered;

    public IReadOnlyList<Hint> Hints
    {
        get;
        set
        {
            field = value;
            // The hints can be set before the bar is alive, and then there is no rectangle to
            // notify yet.
            if (IsAlive) Object.Get<Rectangle>().Changed();
        }
    } = [];

    public PointerUse Uses => PointerUse.Press;

    public Vector2 Measure(float room)
    {
        // Each hint adds a Gap after itself, so one is taken off beforehand: three hints have two
        // gaps.
        float width = Pad * 2 - Gap;
        foreach (var hint in Hints) width += WidthOf(hint) + Gap;
        return new(width, Height);
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (Hints.Count == 0 || isCovered) return;
        var letters = World.Interface.Letters;
        paper.Plate(Vector2.Zero, size, Palette.Ink);
        float x = Pad;
        foreach (var hint in Hints)
        {
            foreach (var key in KeysOf(hint)) x += paper.PaintKey(key, new(x, Height / 2), Cap, World.Input, letters) + 6;
            x += 6;
            paper.Text(hint.Does, Letters.Note, new(x, Height / 2), Palette.Cloth);
            x += letters.Width(hint.Does, Letters.Note) + Gap;
        }
    }

    public void Clicked(Pointer pointer)
    {
        // The count starts half a gap before the first hint, so each gap is shared equally by its
        // neighbours. A click at x = 24 gives 16.
        float at = Object.Get<Rectangle>().FromCanvas(pointer.Position).X - Pad + Gap / 2;
        foreach (var hint in Hints)
        {
            float width = WidthOf(hint) + Gap;
            if (at >= 0 && at < width)
            {
                // A hint without an action still ends the search; the click does nothing.
                hint.Action?.Invoke();
                return;
            }
            at -= width;
        }
    }

    /// <summary>
    /// Checked each frame. A bar with no FocusScope above it counts as uncovered.
    /// </summary>
    protected override void OnFrame() => Set(ref isCovered, Object.FindUpwards<FocusScope>() is { IsOpen: false });

    private float WidthOf(Hint hint) => KeysOf(hint).Sum(key => KeyCaps.Width(key, Cap, World.Input, World.Interface.Letters) + 6) + 6
        + World.Interface.Letters.Width(hint.Does, Letters.Note);

    /// <summary>The keys of a hint, each once: one stick may do what two keys do.</summary>
    private List<Chord> KeysOf(Hint hint)
    {
        List<Chord> keys = [];
        foreach (var axis in hint.Axes)
        {
            Add(KeyOf(axis));
            Add(KeyOf(axis, isMinus: true));
        }
        // Axes replace the menu keys altogether, even when none of them has a key to show.
        if (hint.Axes.Length > 0) return keys;
        Add(KeyOf((hint.Key.ToString(), KeySituations.Menu)));
        if (hint.Other is { } other) Add(KeyOf((other.ToString(), KeySituations.Menu)));
        return keys;

        void Add(Chord? key)
        {
            // A missing key is left out, so a hint may show its words alone.
            if (key != null && !keys.Contains(key)) keys.Add(key);
        }
    }

    private Chord? KeyOf((string Action, string Situation) key, bool isMinus = false)
        => KeyCaps.For(World.Input.Bindings.Find(key.Action, key.Situation), World.Input.LastDevice, isMinus);
}
