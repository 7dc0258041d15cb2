namespace Halyard.Game.Global.Interface.Canvases;

/// <summary>The menu screens that other subjects can open.</summary>
public enum GlobalView { Menu = 0, Shop = 1, Map = 2, IAPCredits = 3, Achievements = 4, DailyTasks = 5, DailyRewards = 6, Exchange = 7 }
