using Halyard.Engine.Models;

namespace Halyard.Game.Content;

/// <summary>A mask with a replaceable texture.</summary>
public sealed class MaskInfo : ClothesInfo
{
    /// <summary>Replaces the texture of the model's last material, which changes every copy of the mask.</summary>
    public void ChangeMaterialTexture(ModelLibrary models, Image texture)
    {
        if (models.Get(RiggedModelPrefab).Materials is [.., var last]) last.ColourImage = texture;
    }
}
