using Halyard.Engine.Models;

namespace Halyard.Game.Content;

/// <summary>A mask; its picture can be changed.</summary>
public sealed class MaskInfo : ClothesInfo
{
    /// <summary>Changes the model's last material itself, so everything that shows the mask changes with it.</summary>
    public void ChangeMaterialTexture(ModelLibrary models, Image texture)
    {
        if (models.Get(RiggedModelPrefab).Materials is [.., var last]) last.ColourImage = texture;
    }
}
