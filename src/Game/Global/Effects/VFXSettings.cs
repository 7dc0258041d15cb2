using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Effects;

/// <summary>How the copies of one effect come and go.</summary>
/// <param name="Type">The effect's name.</param>
/// <param name="RendererControllerPrefab">Makes a copy.</param>
public sealed record VFXSettings(string Type, Template RendererControllerPrefab)
{
    public int InitPoolCount { get; init; } = 1;

    /// <summary>One copy for everybody.</summary>
    public bool Singleton { get; init; }

    /// <summary>A stopped copy goes back to the pool at once; any other when nothing of it is seen any more.</summary>
    public bool Oneshot { get; init; }

    /// <summary>Each call shows a copy of its own; only its time ends it.</summary>
    public bool Instantiate { get; init; }

    /// <summary>Seconds after which it is stopped; 0 or less for never.</summary>
    public float LifeTime { get; init; } = -1;

    /// <summary>It follows every frame and step, and has no end of its own.</summary>
    public bool UpdateAndIgnoreLifeTime { get; init; }
}
