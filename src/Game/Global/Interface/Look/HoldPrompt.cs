using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>
/// A prompt to hold a key until a bar has filled, for actions that must not happen by accident. A click triggers it at once. The key has to be pressed
/// anew once the prompt is there.
/// </summary>
public sealed class HoldPrompt : Visual, IContent, IPointerTarget
{
    private const float Seconds = 0.7f, Cap = 34, Pad = 24, Gap = 12, Height = 56;

    private float held;
    private bool isFresh;

    public required string KeyAction { get; init; }

    /// <summary>The key situation of the action; none for the present one.</summary>
    public string? Situation { get; init; }

    public required Action Done { get; init; }

    /// <summary>Called where the key was only pressed.</summary>
    public Action? Pressed { get; init; }

    public string Words
    {
        get;
        set
        {
            field = value;
            Sewing.AreaOf(this).Changed();
        }
    } = "";

    public PointerUse Uses => PointerUse.Press;

    private Binding? Binding => World.Input.Bindings.Find(KeyAction, Situation ?? World.Input.Situation);

    private Chord? Key => KeyCaps.For(Binding, World.Input.LastDevice);

    private float CapWidth => Key is { } key ? KeyCaps.Width(key, Cap, World.Input, World.Interface.Letters) + Gap : 0;

    /// <summary>Whether something else has the keys, such as a reward over a talk.</summary>
    private bool IsCovered => Object.FindUpwards<FocusScope>() is { } own
        && World.Interface.Focus.Current?.Object.FindUpwards<FocusScope>() is { } scope && scope != own;

    public Vector2 Measure(float room) => new(2 * Pad + CapWidth + World.Interface.Letters.Width(Words, Letters.Note), Height);

    public void Clicked(Pointer pointer) => Done();

    public override void Paint(IPaper paper, Vector2 size)
    {
        paper.Bar(Vector2.Zero, size, held / Seconds, Palette.TealDeep, Palette.Ink);
        if (Key is { } key) paper.PaintKey(key, new(Pad, Height / 2), Cap, World.Input, World.Interface.Letters);
        paper.Text(Words, Letters.Note, new(Pad + CapWidth, Height / 2), Palette.Cloth);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        (held, isFresh) = (0, false);
    }

    protected override void OnFrame()
    {
        bool isDown = Binding?.Read(World.Input) > 0.5f, isCovered = IsCovered, wasPressed = held is > 0 and < Seconds && !isDown && !isCovered;
        isFresh = isDown && !isCovered && (isFresh || Binding!.WasPressed(World.Input));
        Set(ref held, isFresh ? held + Clock.UnscaledDelta : 0);
        if (held >= Seconds) Done();
        else if (wasPressed) Pressed?.Invoke();
    }
}
