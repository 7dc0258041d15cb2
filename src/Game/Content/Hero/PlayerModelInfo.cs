using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>Model, size and mass of a form of the hero.</summary>
[Database("hero-models", "PlayerModel")]
public sealed class PlayerModelInfo : ContentInfo
{
    public const string Default = "PlayerModel/Default";

    /// <summary>The model; empty where the form has none of its own.</summary>
    public string Model { get; init; } = "";

    /// <summary>Whether clothes replace parts of it. A costume comes as a whole.</summary>
    public bool CanBeDressed { get; init; }

    /// <summary>Whether it shows parachutes and boards all the same.</summary>
    public bool ShowsTravelGear { get; init; }

    public float ModelHeight { get; init; }
    public float ModelMass { get; init; }

    /// <summary>The sound that plays while he is out of breath.</summary>
    [SelectiveString("SoundTypes")]
    public string LowStaminaSound { get; init; } = "None";

    /// <summary>Takes out of a list what cannot be seen on this model.</summary>
    public void RemoveHidden(List<ClothesInfo> clothes)
    {
        if (!CanBeDressed) clothes.RemoveAll(each => !ShowsTravelGear || !each.IsTravelGear);
    }
}
