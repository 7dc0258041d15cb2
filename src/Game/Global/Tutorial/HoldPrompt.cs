/*
 * Fills a bar while the bound key is down, and calls Done when it is full or on a click. OnFrame
 * gathers the time in held, and Paint draws it as a share of Seconds; Measure and Paint both use
 * CapWidth, so that the words fit behind the key cap.
 */
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Tutorial;

/// <summary>A prompt to hold a key until a bar has filled, for actions that must not happen by accident. A click triggers it at once.</summary>
public sealed class HoldPrompt : Visual, IContent, IPointerTarget
{
    private const float Seconds = 0.7f, Cap = 40, Pad = 20, Gap = 12, Height = 64;

    private float held;

    public required string KeyAction { get; init; }

    public required Action Done { get; init; }

    public string Words
    {
        get;
        set
        {
            // The width from Measure depends on the words, so the area has to be told.
            field = value;
            Sewing.AreaOf(this).Changed();
        }
    } = "";

    public PointerUse Uses => PointerUse.Press;

    private Binding? Binding => World.Input.Bindings.Find(KeyAction, World.Input.Situation);

    private Chord? Key => KeyCaps.For(Binding, World.Input.LastDevice);

    /// <summary>
    /// Zero without a key to show, so that the words begin right at Pad.
    /// </summary>
    private float CapWidth => Key is { } key ? KeyCaps.Width(key, Cap, World.Input, World.Interface.Letters) + Gap : 0;

    public Vector2 Measure(float room) => new(2 * Pad + CapWidth + World.Interface.Letters.Width(Words, Letters.Body), Height);

    public void Clicked(Pointer pointer) => Done();

    public override void Paint(IPaper paper, Vector2 size)
    {
        paper.Bar(Vector2.Zero, size, held / Seconds, Palette.TealDeep, Palette.Ink);
        if (Key is { } key) paper.PaintKey(key, new(Pad, Height / 2), Cap, World.Input, World.Interface.Letters);
        paper.Text(Words, Letters.Body, new(Pad + CapWidth, Height / 2), Palette.Cloth);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // A hold from before it was hidden doesn't count.
        held = 0;
    }

    protected override void OnFrame()
    {
        // Letting go empties the bar at once, and unscaled time fills it in a pause too.
        Set(ref held, Binding?.Read(World.Input) > 0.5f ? held + Clock.UnscaledDelta : 0);
        if (held >= Seconds) Done();
    }
}
