namespace Halyard.Engine.Preferences;

/// <summary>Result of reading a <see cref="SafeFile"/>.</summary>
public enum ReadTrouble
{
    None,

    /// <summary>The newest version was damaged or locked, and the one before it was loaded.</summary>
    OlderCopy,

    /// <summary>All versions were damaged. They were set aside, and the file starts empty.</summary>
    Damaged,

    /// <summary>No version could be read, though one may be whole. Nothing is written in this run.</summary>
    Unreadable,
}
