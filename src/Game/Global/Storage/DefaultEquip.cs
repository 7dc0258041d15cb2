namespace Halyard.Game.Global.Storage;

/// <summary>An item that every player has from the start.</summary>
/// <param name="Name">Item id.</param>
/// <param name="NeedEquip">Put on as well.</param>
/// <param name="SetDefault">What is worn when nothing else is.</param>
/// <param name="IsAbility">Given anew at every start, so that a lost one comes back.</param>
public readonly record struct DefaultEquip(string Name, int Count, bool NeedEquip = false, bool SetDefault = false, bool IsAbility = false);
