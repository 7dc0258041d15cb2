using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Draws arrows before and after a list while there is more to scroll to.</summary>
public sealed class ScrollMarks : Visual
{
    private const float Size = 20, Distance = 14;

    private bool hasBefore, hasAfter;

    public required ScrollView View { get; init; }
    public required Colour Colour { get; init; }

    /// <summary>Horizontal position of the arrows from the start of the list; by default its middle.</summary>
    public float? At { get; init; }

    /// <summary>Adds the arrows outside of the list's clipping.</summary>
    public static void AddTo(SceneObject parent, ScrollView view, Edges place, Colour colour, float? at = null)
        => parent.AddArea("Marks").Fill(place.Left, place.Top, place.Right, place.Bottom).Object.Add(new ScrollMarks { View = view, Colour = colour, At = at });

    public override void Paint(IPaper paper, Vector2 size)
    {
        float x = At ?? size.X / 2;
        if (hasBefore) paper.Icon("up", new(x, -Distance), Size, Colour);
        if (hasAfter) paper.Icon("down", new(x, size.Y + Distance), Size, Colour);
    }

    protected override void OnFrame()
    {
        Set(ref hasBefore, View.Target > 1);
        Set(ref hasAfter, View.Target < View.MostOffset - 1);
    }
}
