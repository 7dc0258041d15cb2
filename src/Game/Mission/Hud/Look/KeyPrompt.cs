using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Input.OnScreen;

namespace Halyard.Game.Mission.Hud.Look;

/// <summary>A key with a short text, on dark cloth. On a touch screen it is a button.</summary>
public sealed class KeyPrompt : Visual, IContent
{
    private const float Cap = 40, Gap = 12;

    private string action = "";
    private TextStyle style;

    public string Words { get; set => Change(ref field, value); } = "";

    public bool ShowsKey { get; set => Change(ref field, value); } = true;

    private Chord? Chord => ShowsKey ? World.Input.ChordOf(action) : null;

    public static KeyPrompt AddTo(SceneObject row, InputType command, Action? tapped, TextStyle? style = null)
    {
        var thing = row.AddArea("Prompt").Fit().Object;
        if (tapped != null) thing.Add(new TapButton(tapped));
        return thing.Add(new KeyPrompt { action = command.ToString(), style = style ?? Letters.Lead });
    }

    public Vector2 Measure(float room)
    {
        float cap = Chord is { } chord ? chord.Width(Cap, World) + (Words.Length > 0 ? Gap : 0) : 0;
        return new(cap + World.Interface.Letters.Width(Words, style), Cap);
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        float x = Chord is { } chord ? paper.PaintChord(chord, new(0, size.Y / 2), Cap, World) + Gap : 0;
        Write(paper, Words, style, new(x, size.Y / 2), Palette.Cloth);
    }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Sewing.AreaOf(this).Changed();
    }
}
