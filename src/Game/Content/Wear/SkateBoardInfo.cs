namespace Halyard.Game.Content;

public sealed class SkateBoardInfo : ClothesInfo
{
    /// <summary>State machine of the body that rides it.</summary>
    public string AnimatorController { get; init; } = "";
}
