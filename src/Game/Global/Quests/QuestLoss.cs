namespace Halyard.Game.Global.Quests;

/// <summary>Why a quest was lost. The player reads the text "Lost/" and the name of the cause.</summary>
public enum QuestLoss
{
    /// <summary>No cause that could be told.</summary>
    None,

    /// <summary>The quest can't be played. The player reads no more than without a cause.</summary>
    Error,

    /// <summary>The player has ended the quest himself, and needs no explanation.</summary>
    GivenUp,

    Clock, LeftArea, LeftGame,
    Beaten, Arrested, FriendBeaten,
    LeftCar, CarBroken, CarDrowned, CarDented, TheirCar,
    TooFar, TooNear, WreckedQuarry, WreckedPursuer, GotAway, Caught, NotFirst,
}
