namespace Halyard.Game.Content;

[Database("car-sounds", "CarEngineInfo")]
public sealed class CarSound : ContentInfo;
