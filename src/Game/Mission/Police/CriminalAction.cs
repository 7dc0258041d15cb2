using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Mission.Police;

/// <summary>Severity of a crime.</summary>
public enum CriminalType { Minor = 1, Assault = 2, Eliminating = 3 }

/// <summary>The victim of a crime. All count alike.</summary>
public enum CriminalTargetType { Npc = 1, Vehicle = 2, Area = 3 }

/// <summary>The settings of a kind of crime.</summary>
[Database("crimes", "Criminal")]
public sealed class CriminalAction : ContentInfo
{
    public required CriminalType CriminalType { get; init; }
    public required CriminalTargetType TargetType { get; init; }

    /// <summary>Whether the search moves there even though no constable saw it, if it earns points.</summary>
    public bool CreateSearchRadius { get; init; }

    /// <summary>Largest number of stars at which it still counts.</summary>
    [MinMaxRange(0, 5)]
    public int MaxStarsCount { get; init; }

    /// <summary>Criminal points, where no constable saw it.</summary>
    public int Points => CriminalType switch { CriminalType.Minor => 0, CriminalType.Assault => 1, _ => 2 };
}
