namespace Halyard.Game.Content;

public interface ICustomInfo
{
    string GetCustomRiggedModel(PersType persType);
}

/// <summary>Clothing with a model of its own for each of the bodies that the player can choose.</summary>
public sealed class CustomClothesInfo : ClothesInfo, ICustomInfo
{
    /// <summary>The hero's first clothes. Their model for another body also brings the head of that body.</summary>
    public const string First = "Clothes/Default/DefaultSkin";

    public CustomRiggedModel[] CustomRiggedModels { get; init; } = [];

    public override IEnumerable<string> GetModels() => [.. base.GetModels(), .. CustomRiggedModels.Select(model => model.RiggedModelPrefab)];

    public string GetCustomRiggedModel(PersType persType)
    {
        foreach (var model in CustomRiggedModels)
            if (model.PersType == persType) return model.RiggedModelPrefab;
        return RiggedModelPrefab;
    }
}
