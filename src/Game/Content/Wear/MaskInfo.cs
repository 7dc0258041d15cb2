namespace Halyard.Game.Content;

/// <summary>A mask; its picture can be changed.</summary>
public sealed class MaskInfo : ClothesInfo
{
    public string MaskTexture { get; init; } = "";
}
