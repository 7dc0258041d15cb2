using Halyard.Game.Content;

namespace Halyard.Game.Mission.Activity.Encounters;

/// <summary>Groups of encounters. Those of one group never run at the same time.</summary>
public enum GroupType { One = 0, Two = 1 }

/// <summary>The settings of a random encounter.</summary>
[Database("encounters", "RandomEncounter")]
public abstract class BaseRandomEncounterInfo : ContentInfo
{
    public GroupType Group { get; init; }

    /// <summary>Probability within its group. If those of a group don't add up to 1, it may also draw none.</summary>
    public float ActivateChanceWeight { get; init; }

    /// <summary>Text that tells the player of it as it begins. Without one he has to notice it himself.</summary>
    public string Call { get; init; } = "";

    /// <summary>The location in which it may happen.</summary>
    public string RequiredScene { get; init; } = "MainLocation";

    /// <summary>Hours after a victory in which he is left alone with it; 0 for an encounter that may happen again at once.</summary>
    public float RestHours { get; init; }

    /// <summary>Whether a quest belongs to it.</summary>
    public virtual bool Has(string quest) => false;

    /// <summary>Creates the controller of one run.</summary>
    public abstract BaseRandomEncounterController CreateController();
}
