/*
 * Sorts characters into sides by explicit numbers; an unset value is Player, since None is 60.
 */
namespace Halyard.Game.Content;

public enum FractionType { Player = 0, Civilian = 1, Police = 10, Gangster = 20, Army = 30, Undead = 40, Transformer = 50, None = 60 }
