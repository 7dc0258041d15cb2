namespace Halyard.Game.Bindora;

/// <summary>The contexts of one world.</summary>
internal sealed class LiveContexts
{
    private volatile Lifetime sceneLifetime = new();

    public GlobalContext? Global { get; set; }
    public SceneContext? Scene { get; set; }

    /// <summary>The nearest context, if the game has started.</summary>
    public BaseBindoraContext? Nearest => (BaseBindoraContext?)Scene ?? Global;

    /// <summary>The nearest bean of a type, or null.</summary>
    public T? Find<T>() where T : class, IBean => (T?)Nearest?.FindSingleton(typeof(T));

    /// <summary>The lifetime of the present scene context, or between two scenes that of the next one. May be read from any thread.</summary>
    public Lifetime SceneLifetime
    {
        get => sceneLifetime;
        set => sceneLifetime = value;
    }
}
