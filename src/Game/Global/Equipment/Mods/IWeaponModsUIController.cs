/*
 * Takes the input of the modifications screen; the weapon's name must be set before the view
 * opens, since opening loads its levels.
 */
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Equipment.Mods;

public interface IWeaponModsUIController : IUIController
{
    void SetCurrentWeaponName(string weaponName);

    /// <summary>Selects a modification.</summary>
    void ChooseMode(int line, int row);

    void OnUpgradeButtonPressed();

    void OnBuyResetButtonPressed();

    void OnBuyLevelButtonPressed();

    void OnBuyPointButtonPressed();

    bool LineIsAvailable(int lineIndex);
}
