namespace Halyard.Game.Bindora;

/// <summary>The contexts of one world.</summary>
internal sealed class LiveContexts
{
    private volatile Lifetime sceneLifetime = new();

    public GlobalContext? Global { get; set; }
    public SceneContext? Scene { get; set; }

    /// <summary>That of the living scene context, or between two scenes that of the next one. May be read from any thread.</summary>
    public Lifetime SceneLifetime
    {
        get => sceneLifetime;
        set => sceneLifetime = value;
    }
}
