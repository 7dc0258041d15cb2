using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Input.OnScreen;

namespace Halyard.Game.Mission.Hud.Look;

/// <summary>A short text on dark cloth, with the key that it is about. On a touch screen it is a button.</summary>
public sealed class KeyPrompt : Visual, IContent
{
    private const float Cap = 40, Gap = 12;

    private string? action;
    private TextStyle style;

    public string Words
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Sewing.AreaOf(this).Changed();
        }
    } = "";

    private Chord? Chord => action == null ? null : World.Input.ChordOf(action);

    /// <param name="command">Null for the words alone, beside another prompt with the same key.</param>
    public static KeyPrompt AddTo(SceneObject row, InputType? command, Action? tapped, TextStyle? style = null)
    {
        var thing = row.AddArea("Prompt").Fit().Object;
        if (tapped != null) thing.Add(new TapButton(tapped));
        return thing.Add(new KeyPrompt { action = command?.ToString(), style = style ?? Letters.Lead });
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
}
