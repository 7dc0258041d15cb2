namespace Halyard.Game.Global.GameMode;

/// <summary>Names of game modes that the code knows. Quests may run others from the content.</summary>
public static class GameModeType
{
    /// <summary>No mode: the menu.</summary>
    public const string None = "None";

    public const string Tutorial = "Tutorial";
    public const string GlobalGame = "GlobalGame";
    public const string AssaultMission = "Mission/Assault";
    public const string ArenaBoss1 = "Mission/Arena/Boss1";
    public const string Casino = "Mission/Casino";
    public const string ExternalQuest0 = "Mission/External/Quest0";
}
