namespace Halyard.Engine.Preferences;

/// <summary>What went wrong when a <see cref="SafeFile"/> was read.</summary>
public enum ReadTrouble
{
    None,

    /// <summary>The newest version was damaged or locked, and the one before it was read.</summary>
    OlderCopy,

    /// <summary>All versions were damaged. They were put aside, and the file begins anew.</summary>
    Damaged,

    /// <summary>No version could be read, though one may be whole. Nothing is written in this run.</summary>
    Unreadable,
}
