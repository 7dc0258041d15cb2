namespace Halyard.Game.Content;

/// <summary>The ordinary person that animations, camera positions and the depths of water are made for.</summary>
public static class Person
{
    /// <summary>Height of an ordinary person in metres.</summary>
    public const float Height = 1.8f;
}
