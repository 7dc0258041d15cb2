namespace Halyard.Game.Content;

public enum ShopPreviewAnimationType { IdleAfterFinish = 0, StayOnAnimation = 1 }

/// <summary>An animation with which the shop's mannequin demonstrates an item.</summary>
[Database("shop-animations", "ShopPreviewAnim")]
public sealed class ShopPreviewAnimationInfo : ContentInfo
{
    /// <summary>Name of the clip.</summary>
    public required string Animation { get; init; }

    public ShopPreviewAnimationType AnimationType { get; init; }
}
