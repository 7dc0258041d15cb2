/*
 * Listens to the progression tracker from PostResolved until OnDestroy and turns its LevelGained
 * event into a message on the screen. Tell drops the event while the clock stands still, or when
 * the weapon can't be modified. Otherwise it translates the title first, then the sentence that
 * takes title and level as arguments.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment.Mods;
using Halyard.Game.Global.Localization;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;

namespace Halyard.Game.Mission.Equipment;

/// <summary>Announces that a weapon with modifications has gained a level.</summary>
[Singleton]
public sealed class WeaponLevelNews : Component, IPostResolved
{
    [Inject] private IWeaponProgressionTracker progressionTracker = null!;
    [Inject] private IWeaponModsManager weaponModsManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ICommonGameUIController commonGameUiController = null!;

    public void PostResolved() => progressionTracker.LevelGained += Tell;

    /// <summary>
    /// The tracker is still null if this is destroyed before injection, and then there is nothing
    /// to unsubscribe from.
    /// </summary>
    protected override void OnDestroy() => progressionTracker?.LevelGained -= Tell;

    private void Tell(string weaponName)
    {
        // A level that is bought in a menu is no news.
        if (Clock.Scale == 0 || !weaponModsManager.ItemIsModdable(weaponName)) return;
        string title = localizationManager.Translate(databaseManager.GetInfo<WeaponInfo>(weaponName).TitleKey);
        string text = localizationManager.Translate(new LocalizationManager.String("WeaponLevelGained", [title, progressionTracker.CurrentLevel(weaponName)]));
        commonGameUiController.CreateInGameMessage(text, MessageType.Weapon, "parts");
    }
}
