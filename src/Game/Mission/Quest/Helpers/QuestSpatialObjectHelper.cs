using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>Hides and shows objects of the location until the quest is over.</summary>
internal sealed class QuestSpatialObjectHelper(QuestReferencesContainer refs) : Helper
{
    private readonly Dictionary<SceneObject, bool> defaultValues = [];

    public void EnableObjectById(string id, bool status) => Enable(refs.SpatialObjectManagerInstance.GetSpatialObject(id)?.Object, status);

    /// <param name="thing">None where the location has no such thing.</param>
    public void Enable(SceneObject? thing, bool status)
    {
        if (thing == null) return;
        defaultValues.TryAdd(thing, thing.IsActive);
        thing.IsActive = status;
    }

    public override void ResetHelper()
    {
        foreach (var (thing, wasActive) in defaultValues)
            if (thing.IsAlive) thing.IsActive = wasActive;
        defaultValues.Clear();
    }
}

/// <summary>Disables jump pads until the quest is over.</summary>
internal sealed class QuestJumperHelper(QuestReferencesContainer refs) : Helper
{
    private bool? defaultValue;

    public bool AllObjectsEnable
    {
        get => refs.JumperManagerInstance.AllObjectsEnable;
        set
        {
            defaultValue ??= AllObjectsEnable;
            refs.JumperManagerInstance.AllObjectsEnable = value;
        }
    }

    public override void ResetHelper()
    {
        if (defaultValue is { } wasEnabled) refs.JumperManagerInstance.AllObjectsEnable = wasEnabled;
        defaultValue = null;
    }
}
