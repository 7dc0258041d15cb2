namespace Halyard.Game.Content;

public enum ShopPreviewAnimationType { IdleAfterFinish = 0, StayOnAnimation = 1 }

/// <summary>A move with which the shop's mannequin shows an item.</summary>
[Database("shop-animations", "ShopPreviewAnim")]
public sealed class ShopPreviewAnimationInfo : ContentInfo
{
    /// <summary>One of the people's clips.</summary>
    public required string Animation { get; init; }

    public ShopPreviewAnimationType AnimationType { get; init; }
}
