using System.Reflection;

namespace Halyard.Game.Common.Version;

public static class BuildVersion
{
    /// <summary>With the source revision, where the build knows it.</summary>
    public static string Version { get; } =
        typeof(BuildVersion).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? "";
}
