using System.Reflection;

namespace Halyard.Game.Common.Version;

public enum BuildingType { Manual = 0, Auto = 1 }

/// <summary>The build of the running program, as the build itself wrote it down.</summary>
/// <param name="Commit">The source revision.</param>
/// <param name="BuildPackage">The platform that it was published for.</param>
/// <param name="BuildDate">The day, as year-month-day.</param>
/// <param name="BuildingType">Manual for whatever was not published.</param>
public sealed record BuildInfo(string Commit, string BuildPackage, string BuildDate, BuildingType BuildingType)
{
    public static BuildInfo Read()
    {
        var notes = Assembly.GetEntryAssembly()?.GetCustomAttributes<AssemblyMetadataAttribute>() ?? [];
        string Find(string key) => notes.FirstOrDefault(note => note.Key == key)?.Value ?? "";
        string date = Find(nameof(BuildDate));
        return new(BuildVersion.Revision, Find(nameof(BuildPackage)), date, date.Length > 0 ? BuildingType.Auto : BuildingType.Manual);
    }

    public override string ToString() => BuildingType == BuildingType.Auto ? $"rev. {Commit}, date: {BuildDate}, pkg: {BuildPackage} " : "Manual build ";
}
