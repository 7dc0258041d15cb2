using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Equipment.Mods;
using Halyard.Game.Global.Interface.Canvases;

namespace Halyard.Game.Mission.Equipment;

/// <summary>What the hero wears, carries and improves.</summary>
internal sealed class EquipmentSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new SlotsManager());
        game.Services.Add(new WeaponProgressionTracker());
        game.Services.Add(new WeaponModsManager());
        WeaponModsView.AddTo(game.Canvas);
    }

    public override void AddTo(ScreenTour tour)
    {
        // Each modification once.
        var shown = new HashSet<string>();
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
    }
}
