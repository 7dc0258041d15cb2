namespace Halyard.Desktop.Rendering.Passes;

/// <summary>The three ways of drawing what hangs in the air.</summary>
internal sealed record OverlayShaders(OverlayShader Sprite, OverlayShader LitSprite, OverlayShader Strip);
