using Halyard.Engine.Objects;

namespace Halyard.Game.Common.Input;

/// <summary>
/// Marks a screen that is played with input channels, such as the map. While it is active, the bindings that name its situation raise their
/// channels, with a free pointer too, and all others rest. Of several such screens the last one opened counts.
/// </summary>
public sealed class KeyScreen : Component
{
    public required string Situation { get; init; }

    /// <summary>False for a screen over the running game, which a pause must stop like everything else.</summary>
    public bool WorksInPause { get; init; } = true;

    private List<KeyScreen> Open => World.Companion<OpenScreens>().All;

    /// <summary>The one that counts now, if any.</summary>
    public static KeyScreen? Of(Engine.World world) => world.Companion<OpenScreens>().All is [.., var last] ? last : null;

    protected override void OnEnable() => Open.Add(this);

    protected override void OnDisable() => Open.Remove(this);

    private sealed class OpenScreens
    {
        public List<KeyScreen> All { get; } = [];
    }
}
