namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>Hides and shows things of the location until the quest is over.</summary>
internal sealed class QuestSpatialObjectHelper(QuestReferencesContainer refs) : Helper
{
    private readonly Dictionary<string, bool> defaultValues = [];

    public void EnableObjectById(string id, bool status)
    {
        if (refs.SpatialObjectManagerInstance.GetSpatialObject(id) is { } thing) defaultValues.TryAdd(id, thing.Object.IsActive);
        refs.SpatialObjectManagerInstance.EnableObjectById(id, status);
    }

    public override void ResetHelper()
    {
        foreach (var (id, wasActive) in defaultValues) refs.SpatialObjectManagerInstance.EnableObjectById(id, wasActive);
        defaultValues.Clear();
    }
}

/// <summary>Takes the jump pads away until the quest is over.</summary>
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
