using System.Numerics;

namespace Halyard.Game.Content;

/// <summary>The sRGB colours of a cape: its back, its lining and its hem.</summary>
public readonly record struct CloakColours(Vector4 Back, Vector4 Lining, Vector4 Hem);
