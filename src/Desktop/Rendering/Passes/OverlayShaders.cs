namespace Halyard.Desktop.Rendering.Passes;

/// <summary>The shaders for particles, sprites and ribbons.</summary>
internal sealed record OverlayShaders(OverlayShader Particle, OverlayShader LitParticle, OverlayShader Sprite, OverlayShader Strip);
