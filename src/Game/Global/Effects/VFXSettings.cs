using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Effects;

/// <summary>Lifetime rules for the instances of one effect.</summary>
/// <param name="Type">The effect's name.</param>
/// <param name="RendererControllerPrefab">Makes a copy.</param>
public sealed record VFXSettings(string Type, Template RendererControllerPrefab)
{
    public int InitPoolCount { get; init; } = 1;

    /// <summary>Uses a single instance for all callers.</summary>
    public bool Singleton { get; init; }

    /// <summary>Returns a stopped instance to the pool at once, not only when nothing of it is visible any more.</summary>
    public bool Oneshot { get; init; }

    /// <summary>Creates an instance for each call, which ends only by its lifetime.</summary>
    public bool Instantiate { get; init; }

    /// <summary>Seconds after which it is stopped; 0 or less for never.</summary>
    public float LifeTime { get; init; } = -1;

    /// <summary>Updates it in every frame and step, without an end of its own.</summary>
    public bool UpdateAndIgnoreLifeTime { get; init; }
}
