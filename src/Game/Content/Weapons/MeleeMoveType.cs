namespace Halyard.Game.Content;

public enum MeleeMoveType
{
    none = 0,
    usualMove = 1,

    /// <summary>A finishing kick from a crouch at somebody who lies.</summary>
    finishMoveSit = 2,

    /// <summary>The same from a standing position.</summary>
    finishMoveStand = 3,
}
