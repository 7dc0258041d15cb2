using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Interface.Canvases;

namespace Halyard.Game.Global.Composition;

/// <summary>
/// The one entry of a subject of the game: it adds its services, screens, cheats and reported values to whatever is being put together.
/// A subject keeps no state; Launch lists them all.
/// </summary>
internal abstract class Subject
{
    /// <summary>Once, at the start: what lives as long as the game.</summary>
    public virtual void AddTo(GameSetup game) { }

    /// <summary>For each mission: what ends with it.</summary>
    public virtual void AddTo(MissionSetup mission) { }

    /// <summary>Its screens, so that they are painted and measured in every language.</summary>
    public virtual void AddTo(ScreenTour tour) { }

    /// <summary>Checks its own authored files. Tables of records are checked without this.</summary>
    public virtual void AddTo(ContentAudit audit) { }
}
