namespace Halyard.Game.Content;

public enum MeleeMoveType
{
    none = 0,
    usualMove = 1,

    /// <summary>A kick at somebody who lies, out of a crouch.</summary>
    finishMoveSit = 2,

    /// <summary>The same out of a stand.</summary>
    finishMoveStand = 3,
}
