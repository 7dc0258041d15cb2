namespace Halyard.Game.Content;

public sealed class SkateBoardInfo : ClothesInfo
{
    /// <summary>The state machine of the body that rides it.</summary>
    public string AnimatorController { get; init; } = "";
}
