namespace Halyard.Game.Content;

/// <summary>What the hero must have done before the shop sells him a thing.</summary>
[Database("requirements", "SpecialRequirement")]
public class SpecialRequirement : ContentInfo
{
}
