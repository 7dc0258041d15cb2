namespace Halyard.Desktop.Rendering.Stores;

/// <summary>Why something waits for its upload.</summary>
internal enum Need { None, Expected, Seen }

/// <summary>Something of the game that is sent to the graphics card when it is first seen.</summary>
internal abstract class Stored
{
    public long LastUsed { get; set; }
    public Need Need { get; set; }

    /// <summary>It takes up room on the graphics card, though it may not be whole yet.</summary>
    public bool IsPresent { get; set; }

    public virtual bool IsDiscarded => false;

    /// <summary>It stays however long nobody sees it.</summary>
    public virtual bool IsLasting => false;

    /// <summary>It lies on the graphics card, perhaps in an older version.</summary>
    public abstract bool IsReady { get; }

    /// <summary>What lies there is what the game has now.</summary>
    public abstract bool IsCurrent { get; }
}
