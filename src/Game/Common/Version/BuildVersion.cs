using System.Reflection;

namespace Halyard.Game.Common.Version;

public static class BuildVersion
{
    /// <summary>The version of the running program, with the source revision, where the build knows it.</summary>
    public static string Version { get; } =
        Assembly.GetEntryAssembly()?.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? "";
}
