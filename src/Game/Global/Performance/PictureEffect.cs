namespace Halyard.Game.Global.Performance;

/// <summary>Effects that the player can switch individually. The names are part of saved settings.</summary>
public enum PictureEffect { Smoothing, Bloom, ContactShade, SunBeams, LampShadows, Reflections, WaterMirrors, EyeAdapts, Decals }
