using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>A hint that names a key and what it does on this screen. A click on the hint does the same.</summary>
public sealed record Hint(InterfaceKey Key, string Does, Action? Action = null)
{
    public static readonly Hint Choose = new(InterfaceKey.Choose, "Choose"), Back = new(InterfaceKey.Back, "Back");

    /// <summary>A second key, as for "to the left and to the right".</summary>
    public InterfaceKey? Other { get; init; }

    /// <summary>Changes the page by -1 or 1; only for a hint of <see cref="Pages"/>.</summary>
    public Action<int>? Turn { get; private init; }

    /// <summary>A hint with the two keys that change the page. The bar itself listens to them.</summary>
    public static Hint Pages(Action<int> turn, string does = "Page")
        => new(InterfaceKey.Previous, does, () => turn(1)) { Other = InterfaceKey.Next, Turn = turn };

    /// <summary>Axes of the game whose keys are shown instead of the menu's.</summary>
    public (string Action, string Situation)[] Axes { get; init; } = [];
}
