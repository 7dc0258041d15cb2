namespace Halyard.Engine.Preferences;

/// <summary>Result of reading a <see cref="SafeFile"/> and the values in it, the worse the later.</summary>
public enum ReadTrouble
{
    None,

    /// <summary>Single values were damaged and start anew. A copy of the file was kept.</summary>
    DamagedValue,

    /// <summary>A newer version of the game wrote the file, and this one may not understand all of it. A copy was kept.</summary>
    Newer,

    /// <summary>The newest version was damaged or locked, and the one before it was loaded.</summary>
    OlderCopy,

    /// <summary>All versions were damaged. They were set aside, and the file starts empty.</summary>
    Damaged,

    /// <summary>No version could be read, though one may be whole. Nothing is written in this run.</summary>
    Unreadable,
}
