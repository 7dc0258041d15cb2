using System.Reflection;

namespace Halyard.Game.Common.Version;

public static class BuildVersion
{
    private const int RevisionLength = 7;

    /// <summary>The version of the running program, with the source revision, where the build knows it.</summary>
    public static string Version { get; } =
        Assembly.GetEntryAssembly()?.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? "";

    public static string Number => Version.Split('+')[0];

    /// <summary>Abbreviated source revision; empty where the build doesn't know it.</summary>
    public static string Revision => Version.Split('+') is [_, { Length: >= RevisionLength } revision] ? revision[..RevisionLength] : "";

    /// <summary>The version for players, with the source revision shortened.</summary>
    public static string Short => Revision.Length > 0 ? $"{Number} ({Revision})" : Version;
}
