namespace Halyard.Game.Global.Performance;

/// <summary>Parts of the picture that the player can switch for themselves. The names are part of saved settings.</summary>
public enum PictureEffect { Smoothing, Bloom, ContactShade, SunBeams, LampShadows, Reflections, WaterMirrors, EyeAdapts, Decals }
