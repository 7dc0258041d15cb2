using System.Reflection;

namespace Halyard.Game.Common.Version;

public static class BuildVersion
{
    /// <summary>The version of the running program, with the source revision, where the build knows it.</summary>
    public static string Version { get; } =
        Assembly.GetEntryAssembly()?.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? "";

    /// <summary>The version for players, with the source revision shortened.</summary>
    public static string Short => Version.Split('+') is [var number, { Length: >= 7 } revision] ? $"{number} ({revision[..7]})" : Version;
}
