/*
 * Data of one recipe, whose result is keyed as IInfo, so that a record of any kind can be made.
 */
namespace Halyard.Game.Content;

/// <summary>A recipe of the workshop.</summary>
[Database("recipes", "CraftRecipes")]
public sealed class CraftRecipeInfo : ContentInfo
{
    public required Key<IInfo> CraftResultInfoName { get; init; }
    public int ResultItemCount { get; init; } = 1;
    public Reward[] RecipeResource { get; init; } = [];
    public bool CraftOneTime { get; init; }
}
