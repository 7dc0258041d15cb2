/*
 * Decides what can be done to the current weapon on the modifications screen, and does it. Opening
 * loads the highest levels, lets the view create its cells and selects the first. Each press goes
 * through Buy, which checks, charges, grants, saves and refreshes the view. Levels, points and
 * gems are read afresh from their services, so only the weapon's name, the selection and the
 * highest levels are kept here.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Equipment.Mods;

/// <summary>Spends a weapon's points on its modifications, and sells levels, points and a reset for gems.</summary>
public sealed class WeaponModsUIController : BaseUIController, IWeaponModsUIController
{
    /// <summary>Weapon levels between two lines of modifications.</summary>
    public const int WeightOfLine = 5;

    [Inject] private IWeaponModsView weaponModsView = null!;
    [Inject] private IWeaponProgressionTracker weaponProgressionTracker = null!;
    [Inject] private IWeaponModsManager weaponModsManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;

    private string currentWeaponName = "";
    private int chosenLine, chosenRow;
    /// <summary>
    /// Loaded by OnOpen for the current weapon; UpgradeAvailable indexes it by the selection, so it
    /// must be filled before anything is chosen.
    /// </summary>
    private int[][] modsMaxLevels = [];

    public int GemsForLevel { get; init; } = 30;

    public int GemsForPoint { get; init; } = 30;

    public int GemsForReset { get; init; } = 30;

    private int[][] InstalledModLevels => weaponModsManager.GetInstalledModLevels(currentWeaponName);

    private int SelectedModLevel => InstalledModLevels[chosenLine][chosenRow];

    private int CurrentFreePoints => weaponProgressionTracker.FreeProgressionPoints(currentWeaponName);

    private int CurrentWeaponLevel => weaponProgressionTracker.CurrentLevel(currentWeaponName);

    /// <summary>
    /// All three must hold: the modification is below its highest level, a point is free and the
    /// weapon's level has opened the line.
    /// </summary>
    private bool UpgradeAvailable => SelectedModLevel < modsMaxLevels[chosenLine][chosenRow] && CurrentFreePoints > 0 && LineIsAvailable(chosenLine);

    private bool BuyLevelIsAvailable => CurrentWeaponLevel < weaponProgressionTracker.MaxAchievableLevel(currentWeaponName) && EnoughGems(GemsForLevel);

    /// <summary>
    /// A weapon at level 0 can't be given points, and the bought ones are capped at what its
    /// modifications could still absorb beyond the points from levels.
    /// </summary>
    private bool BuyPointIsAvailable => CurrentWeaponLevel > 0 && EnoughGems(GemsForPoint)
        && weaponProgressionTracker.AdditionalProgressionPoints(currentWeaponName) < weaponModsManager.GetAdditionalPointsLimit(currentWeaponName);

    private bool ThereIsSomeProgress => InstalledModLevels.Any(line => line.Any(level => level > 0));

    private bool BuyResetIsAvailable => ThereIsSomeProgress && EnoughGems(GemsForReset);

    public void SetCurrentWeaponName(string weaponName) => currentWeaponName = weaponName;

    public override void OnOpen()
    {
        base.OnOpen();
        modsMaxLevels = weaponModsManager.GetModMaxLevels(currentWeaponName);
        // The cells must exist before ChooseMode, which has the view look up the selected one by
        // line and row.
        weaponModsView.CreateModsField(InstalledModLevels, modsMaxLevels);
        ChooseMode(0, 0);
    }

    public void ChooseMode(int line, int row)
    {
        (chosenLine, chosenRow) = (line, row);
        weaponModsView.SetSelectionFrame(line, row);
        UpdateView();
    }

    /// <summary>
    /// Costs no gems, but one of the weapon's points. The point is spent before the level rises, so
    /// it is already gone when the change is announced.
    /// </summary>
    public void OnUpgradeButtonPressed() => Buy(UpgradeAvailable, 0, weapon =>
    {
        weaponProgressionTracker.SpendProgressionPoint(weapon);
        weaponModsManager.UpgradeMode(weapon, chosenLine, chosenRow);
    });

    public void OnBuyResetButtonPressed() => Buy(BuyResetIsAvailable, GemsForReset, weapon =>
    {
        // Levels are cleared and the spent points released together; doing only one would leave
        // points and installed levels out of step.
        weaponModsManager.ResetInstalledMods(weapon);
        weaponProgressionTracker.ResetSpendProgressionPoints(weapon);
    });

    public void OnBuyLevelButtonPressed() => Buy(BuyLevelIsAvailable, GemsForLevel, weaponProgressionTracker.ForcedLevelUp);

    public void OnBuyPointButtonPressed() => Buy(BuyPointIsAvailable, GemsForPoint, weaponProgressionTracker.AddProgressionPoint);

    public bool LineIsAvailable(int lineIndex) => CurrentWeaponLevel > WeightOfLine * lineIndex;

    private bool EnoughGems(int cost) => storageManager.Gems >= cost;

    private void Buy(bool isAvailable, int gems, Action<string> grant)
    {
        // The condition was evaluated at the moment of the press, so a press that arrives when the
        // offer no longer holds changes nothing. Payment and goods are both in place before the
        // save, so that it holds the two together.
        if (!isAvailable) return;
        storageManager.Gems -= gems;
        grant(currentWeaponName);
        preferenceManager.EmergencySave();
        UpdateView();
    }

    private void UpdateView()
    {
        string weapon = currentWeaponName;
        var levels = InstalledModLevels;
        weaponModsView.UpdateModDescription(weaponModsManager.GetModName(weapon, chosenLine, chosenRow),
            weaponModsManager.GetModDescription(weapon, chosenLine, chosenRow, SelectedModLevel));
        weaponModsView.UpdateUpgradeButton(UpgradeAvailable);
        // The icons keep the jagged shape of the levels, because the view looks them up by each
        // cell's line and row.
        weaponModsView.UpdateModsIcons([.. levels.Select((rows, line) => rows.Select((level, row) => weaponModsManager.GetModIcon(weapon, line, row, level)).ToArray())]);
        weaponModsView.UpdateLinesStatuses([.. Enumerable.Range(0, levels.Length).Select(LineIsAvailable)]);
        weaponModsView.UpdateModsProgress(levels, modsMaxLevels);
        weaponModsView.UpdateBuyLevelButton(BuyLevelIsAvailable, GemsForLevel);
        weaponModsView.UpdateBuyPointButton(BuyPointIsAvailable, GemsForPoint);
        weaponModsView.UpdateResetButton(BuyResetIsAvailable, GemsForReset);
        weaponModsView.UpdateWeaponProgress(CurrentWeaponLevel, CurrentFreePoints, weaponProgressionTracker.CurrentExp(weapon),
            weaponProgressionTracker.ExpForLevelUp(weapon));
    }
}
