/*
 * Registers what equipment needs at three levels: services, cheats and a report for the whole
 * game, pictures of weapon modifications for the screen tour, and components and views for each
 * mission. The mission's components share one holder named Equipment, while the views go on the
 * canvas. Both cheats turn their first word into a content key through ItemOf before they change
 * anything.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Content;
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Equipment.Mods;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Equipment.Selector;

namespace Halyard.Game.Mission.Equipment;

/// <summary>The hero's equipment in a mission.</summary>
internal sealed class EquipmentSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new SlotsManager());
        game.Services.Add(new WeaponProgressionTracker());
        game.Services.Add(new WeaponModsManager());
        WeaponModsView.AddTo(game.Canvas);
        game.Cheats.AddRange(new RentCheat(), new PractiseCheat());
        // With no selector at hand the comparison with true gives false, so the report needs no
        // null check.
        game.Report<IWeaponSelectorView>("selector", selector => selector?.IsActive() == true);
    }

    public override void AddTo(ScreenTour tour)
    {
        // Each modification once.
        var shown = new HashSet<string>();
        // HashSet.Add is false for an icon seen before, on this weapon or an earlier one, so that
        // modification is skipped. Numbering starts at 1, because the icon is in the set before
        // its count is read. The click action captures only the weapon's name, which is new for
        // each weapon; the texts with line and row are built at once, as those loop variables go
        // on changing.
        foreach (string weapon in (string[])["Pistol/P20", "SMG/Chick", "Shotgun/T4", "Rifle/TF9"])
        {
            string name = "Weapon/" + weapon;
            tour.Get<IWeaponProgressionTracker>().AddExp(name, 640);
            tour.Get<IWeaponModsManager>().UpgradeMode(name, 0, 1);
            var lines = tour.Get<IWeaponModsManager>().GetModMaxLevels(name);
            for (int line = 0; line < lines.Length; line++)
                for (int row = 0; row < lines[line].Length; row++)
                    if (shown.Add(tour.Get<IWeaponModsManager>().GetModIcon(name, line, row, 0)))
                        tour.Add($"mods-{shown.Count}", () => tour.Get<IWeaponModsView>().Open(name), $"Mod {line}.{row}");
        }
    }

    public override void AddTo(MissionSetup mission)
    {
        var holder = mission.AddHolder("Equipment");
        holder.Add(new InventoryManager());
        holder.Add(new WeaponLevelNews());
        holder.Add(new ArchetypeManager());
        holder.Add(new WeaponsKey());
        WeaponSelectorView.AddTo(mission.Canvas, mission.Screens);
        WeaponModsView.AddTo(mission.Canvas);
    }

    private sealed class RentCheat() : Cheat("rent", "KEY SECONDS: the hero has it, and has it equipped, for so long")
    {
        protected override string Do(CommandWords words)
        {
            // An unknown key throws here, before anything is rented or equipped.
            string item = ItemOf<ShopItemInfo>(Find<IDatabaseManager>(), words);
            Find<IRentManager>().RentItem(item, words.Number(1));
            Find<ISlotsManager>().EquipItem(item);
            return "";
        }
    }

    private sealed class PractiseCheat() : Cheat("practise", "WEAPON EXPERIENCE: the weapon gains it")
    {
        protected override string Do(CommandWords words)
        {
            string weapon = ItemOf<WeaponInfo>(Find<IDatabaseManager>(), words);
            // The cast drops a fraction, so 12.9 adds 12.
            Find<IWeaponProgressionTracker>().AddExp(weapon, (int)words.Number(1));
            return $"level {Find<IWeaponProgressionTracker>().CurrentLevel(weapon)}";
        }
    }

    /// <summary>
    /// Gives the found item's own name rather than the typed word. If nothing is found, the error
    /// names the wanted type, as in "abc" is no WeaponInfo.
    /// </summary>
    private static string ItemOf<T>(IDatabaseManager database, CommandWords words) where T : class, IInfo
        => database.FindInfo<T>(words[0])?.GetName() ?? throw new CommandException($"\"{words[0]}\" is no {typeof(T).Name}.");
}
