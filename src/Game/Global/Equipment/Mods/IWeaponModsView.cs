using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Equipment.Mods;

/// <summary>The screen on which a weapon's points are spent on modifications. Arrays have the shape of the weapon's composition.</summary>
public interface IWeaponModsView : IView
{
    /// <param name="weaponName">A weapon that takes modifications.</param>
    void Open(string weaponName);

    void CreateModsField(int[][] installedModLevels, int[][] modsMaxLevels);

    void SetSelectionFrame(int line, int row);

    void UpdateModsProgress(int[][] installedModLevels, int[][] modsMaxLevels);

    void UpdateModsIcons(string[][] icons);

    void UpdateUpgradeButton(bool state);

    void UpdateBuyLevelButton(bool interactable, int cost);

    void UpdateBuyPointButton(bool interactable, int cost);

    void UpdateResetButton(bool interactable, int cost);

    void UpdateWeaponProgress(int weaponLevel, int freePoints, int currentExp, int expForUp);

    void UpdateModDescription(string modName, string modDescription);

    void UpdateLinesStatuses(bool[] statuses);
}
