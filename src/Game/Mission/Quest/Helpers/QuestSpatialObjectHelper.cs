/*
 * Switches scene objects and jump pads for the length of a quest and puts them back in
 * ResetHelper. Both helpers note the state they find just before their first change, so a reset
 * touches nothing that the quest left alone. After it they are empty and ready for the next quest.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Things.Jumpers;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>Hides and shows objects of the location until the quest is over.</summary>
internal sealed class QuestSpatialObjectHelper(QuestHelpersContainer helpers) : Helper(helpers)
{
    [Inject] private ISpatialObjectManager spatialObjectManager = null!;

    private readonly Dictionary<SceneObject, bool> defaultValues = [];

    public void EnableObjectById(string id, bool status) => Enable(spatialObjectManager.GetSpatialObject(id)?.Object, status);

    /// <param name="thing">None where the location has no such thing.</param>
    public void Enable(SceneObject? thing, bool status)
    {
        if (thing == null) return;
        // TryAdd keeps the first noted state: if an active thing is hidden, shown and hidden
        // again, the note still says active.
        defaultValues.TryAdd(thing, thing.IsActive);
        thing.IsActive = status;
    }

    public override void ResetHelper()
    {
        // A thing may have been destroyed since it was noted, so dead ones are skipped.
        foreach (var (thing, wasActive) in defaultValues)
            if (thing.IsAlive) thing.IsActive = wasActive;
        defaultValues.Clear();
    }
}

/// <summary>Disables jump pads until the quest is over.</summary>
internal sealed class QuestJumperHelper(QuestHelpersContainer helpers) : Helper(helpers)
{
    [Inject] private IJumperManager jumperManager = null!;

    private bool? defaultValue;

    public bool AllObjectsEnable
    {
        get => jumperManager.AllObjectsEnable;
        set
        {
            // Only the first write notes the old value; later ones must not replace it with the
            // quest's own.
            defaultValue ??= AllObjectsEnable;
            jumperManager.AllObjectsEnable = value;
        }
    }

    public override void ResetHelper()
    {
        if (defaultValue is { } wasEnabled) jumperManager.AllObjectsEnable = wasEnabled;
        defaultValue = null;
    }
}
