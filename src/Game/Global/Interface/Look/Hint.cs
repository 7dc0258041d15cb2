using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>What a key does on this screen. A click on the hint does the same.</summary>
public sealed record Hint(InterfaceKey Key, string Does, Action? Action = null)
{
    /// <summary>A second key beside the first, as for "to the left and to the right".</summary>
    public InterfaceKey? Other { get; init; }

    /// <summary>For a hint of <see cref="Pages"/>: by how many pages, -1 or 1.</summary>
    public Action<int>? Turn { get; private init; }

    /// <summary>The two keys that turn the pages of a screen. The bar itself listens to them.</summary>
    public static Hint Pages(Action<int> turn, string does = "Page")
        => new(InterfaceKey.Previous, does, () => turn(1)) { Other = InterfaceKey.Next, Turn = turn };

    /// <summary>An axis of the game whose two keys are shown in place of the menu's.</summary>
    public (string Action, string Situation)? Axis { get; init; }
}
