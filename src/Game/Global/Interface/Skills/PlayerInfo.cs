namespace Halyard.Game.Global.Interface.Skills;

/// <param name="Level">Of the player.</param>
/// <param name="Sp">Skill points to spend.</param>
/// <param name="Active">The next level of the chosen skill can be had.</param>
/// <param name="FullSkill">There is no next level.</param>
public readonly record struct PlayerInfo(int Level, int Sp, bool Active, bool FullSkill = false);
