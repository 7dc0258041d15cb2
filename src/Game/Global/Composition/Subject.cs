using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Interface.Canvases;

namespace Halyard.Game.Global.Composition;

/// <summary>
/// The single entry of a subject of the game: it adds its services, screens, cheats and reported values to whatever is being built. A subject has no
/// state; Launch lists them all.
/// </summary>
internal abstract class Subject
{
    /// <summary>Adds what lives as long as the game; called once.</summary>
    public virtual void AddTo(GameSetup game) { }

    /// <summary>Adds what lives as long as a mission; called for each.</summary>
    public virtual void AddTo(MissionSetup mission) { }

    /// <summary>Adds its screens to the tour on which they are drawn and measured in every language.</summary>
    public virtual void AddTo(ScreenTour tour) { }

    /// <summary>Validates its own authored files. Tables of records are checked without this.</summary>
    public virtual void AddTo(ContentAudit audit) { }
}
