namespace Halyard.Game.Content;

[Database("shop-animations", "ShopPreviewAnim")]
public sealed class ShopPreviewAnimationInfo : ContentInfo;
