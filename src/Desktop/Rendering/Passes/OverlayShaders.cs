namespace Halyard.Desktop.Rendering.Passes;

/// <summary>The three shaders for billboards and ribbons.</summary>
internal sealed record OverlayShaders(OverlayShader Sprite, OverlayShader LitSprite, OverlayShader Strip);
