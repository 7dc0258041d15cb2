namespace Halyard.Desktop.Rendering.Stores;

/// <summary>Why something waits for its upload.</summary>
internal enum Need { None, Expected, Seen }

/// <summary>A resource that is uploaded when it is first seen.</summary>
internal abstract class Stored
{
    public long LastUsed { get; set; }
    public Need Need { get; set; }

    /// <summary>Whether it takes up graphics memory, though it may not be complete yet.</summary>
    public bool IsPresent { get; set; }

    public virtual bool IsDiscarded => false;

    /// <summary>Whether it is never evicted.</summary>
    public virtual bool IsLasting => false;

    /// <summary>Whether all of it is uploaded, so that it can be drawn.</summary>
    public abstract bool IsReady { get; }
}
