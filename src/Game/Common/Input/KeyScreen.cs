using Halyard.Engine;
using Halyard.Engine.Objects;

namespace Halyard.Game.Common.Input;

/// <summary>
/// A screen that is controlled by input channels, such as the map. While it is active, only the bindings of its situation raise channels, with a free
/// pointer too. Of several such screens the last one opened counts.
/// </summary>
public sealed class KeyScreen : Component
{
    public required string Situation { get; init; }

    /// <summary>Whether it works in a pause. False for a screen over the running game.</summary>
    public bool WorksInPause { get; init; } = true;

    private List<KeyScreen> Open => World.Companion<OpenScreens>().All;

    /// <summary>The active screen of this kind, if any.</summary>
    public static KeyScreen? Of(World world) => world.Companion<OpenScreens>().All is [.., var last] ? last : null;

    protected override void OnEnable() => Open.Add(this);

    protected override void OnDisable() => Open.Remove(this);

    private sealed class OpenScreens
    {
        public List<KeyScreen> All { get; } = [];
    }
}
