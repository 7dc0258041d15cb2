/*
 * Selects a camera position by number. An unset value is MainMenu, not Default.
 */
namespace Halyard.Game.Content;

/// <summary>Camera positions of the shop's preview.</summary>
public enum PreviewCategory
{
    /// <summary>
    /// Default and Weapons are both 10, so comparisons and switches cannot tell them apart.
    /// </summary>
    MainMenu = 0, Default = 10, Weapons = 10, Clothes = 20, Accessories = 30, Items = 40, Skills = 50, Vehicles = 60, Customization = 70,
    SmallArchetype = 80, MediumArchetype = 90, LargeArchetype = 100,
}
