/*
 * Tries weapon modifications from the bare numbers up to the screen that sells them. The first
 * tests let IWeaponModsManager change a Gun or a real weapon by an array of levels, indexed by
 * line and then by row. Others raise weapons through IWeaponProgressionTracker, whose levels give
 * the points that modifications cost, and click through the screen with mouse or gamepad. The last
 * one starts two desks in turn on one save file, to see what has reached the disk.
 */
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Game.Common.Facts;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment.Mods;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Tests.Global;

public sealed class WeaponModsTests : IDisposable
{
    private const string Pistol = "Weapon/Pistol/Pistol9mm", Rifle = "Weapon/Rifle/TF9", Shotgun = "Weapon/Shotgun/T4";

    private readonly MenuDesk desk = new();

    private IWeaponModsManager Mods => desk.Get<IWeaponModsManager>();

    private IWeaponProgressionTracker Progress => desk.Get<IWeaponProgressionTracker>();

    private IStorageManager Storage => desk.Get<IStorageManager>();

    [Fact]
    public void Each_modification_raises_its_own_number()
    {
        var plain = new Gun(Pistol);
        // Records compare all their properties, so each of these checks also proves that no other
        // number has moved.
        Assert.Equal(plain, Modded(plain, [[0, 0, 0], [0, 0], [0, 0]]));
        Assert.Equal(plain with { Damage = 12.5f, ReloadSpeed = 11, Stability = 22, CartridgeClipSize = 15, CritChance = 24, CritRate = 3.5f, RicochetCount = 2 },
            Modded(plain, [[9, 1, 3], [3, 2], [3, 2]]));

        var shotgun = new Gun(Shotgun);
        Assert.Equal(shotgun with { FireRate = 11, ExplosiveBulletType = ExplosionType.HeavyImpactBullet, ExplosiveBulletChance = 25 },
            Modded(shotgun, [[0, 0], [0, 2], [3]]));

        var bat = new Gun("Weapon/Melee/BaseballBat");
        // The levels are ignored for a weapon that has no such modifications.
        Assert.Equal(bat, Modded(bat, [[3]]));
        Assert.False(Mods.ItemIsModdable("Item/Armor"));

        Gun Modded(Gun gun, int[][] levels)
        {
            // GetModdedVersion writes into the object it is given, so it gets a copy and the plain
            // gun remains for comparison.
            var copy = gun with { };
            Mods.GetModdedVersion(copy, levels);
            return copy;
        }
    }

    [Fact]
    public void Each_level_of_each_modification_gives_every_gun_something()
    {
        var guns = desk.Get<IDatabaseManager>().GetAllInfoByType<RangeWeaponInfo>().Where(gun => Mods.ItemIsModdable(gun.GetName())).ToList();
        Assert.NotEmpty(guns);
        // Goes through each level of each row and compares it with the level below. What is left
        // are the levels that add nothing, by name, so a failure says which they are.
        var idle = from gun in guns
                   from line in Enumerable.Range(0, Mods.GetModMaxLevels(gun.GetName()).Length)
                   from row in Enumerable.Range(0, Mods.GetModMaxLevels(gun.GetName())[line].Length)
                   from level in Enumerable.Range(1, Mods.GetModMaxLevels(gun.GetName())[line][row])
                   where Worth(gun, line, row, level) <= Worth(gun, line, row, level - 1)
                   select $"{gun}: {Mods.GetModName(gun.GetName(), line, row)} {level}";
        Assert.Empty(idle);

        // The numbers that count in a fight, at the full rate of fire. All but the scatter are better when higher.
        double Worth(RangeWeaponInfo gun, int line, int row, int level)
        {
            var weapon = new RangedResultingWeapon(gun);
            // All levels at zero, in the same shape as the highest levels, so that only the one in
            // question counts.
            var levels = Array.ConvertAll(Mods.GetModMaxLevels(gun.GetName()), rows => new int[rows.Length]);
            levels[line][row] = level;
            Mods.GetModdedVersion(weapon, levels);
            // Adds up numbers of different units. That is enough here, since a sum is only
            // compared with that of the same gun one level lower. A smaller scatter is better,
            // hence the minus.
            return weapon.Damage + weapon.FireRate + weapon.ReloadSpeed + weapon.CartridgeClipSize + weapon.CritChance + weapon.CritRate + weapon.RicochetCount
                + weapon.ChainShotCount + weapon.ExplosiveBulletChance - ShotUtils.GetScatterValue(weapon, ShotUtils.GetAttackDelay(gun));
        }
    }

    [Fact]
    public void Kills_and_bought_levels_raise_a_weapon_up_to_its_last_level()
    {
        var kill = new HitNPCContainer { NPCWasDie = true, IsPlayerKill = true, WeaponName = Pistol };
        // None of these may count: the victim lives, somebody else killed him, a vehicle did it,
        // or no weapon is named.
        Send(kill with { NPCWasDie = false }, kill with { IsPlayerKill = false }, kill with { PlayerVehicleKill = true }, kill with { WeaponName = "" });
        // A kill is worth 5, so 19 of them make 95 of the 100 needed. The twentieth reaches the
        // level and leaves nothing over.
        Send([.. Enumerable.Repeat(kill, 19)]);
        Assert.Equal((0, 95, 100), Standing());
        Send(kill);
        Assert.Equal((1, 0, 100), Standing());
        Assert.Equal(0, Progress.CurrentLevel(Rifle));

        // 150 lifts level 1 to 2 with 50 left over. The forced level then leads to 3 and keeps
        // those 50.
        Progress.AddExp(Pistol, 150);
        Progress.ForcedLevelUp(Pistol);
        Assert.Equal((3, 50, 100), Standing());
        Progress.AddExp(Pistol, 9000);
        // Level 15 is the last. What is beyond it is lost, and zero means that there is no next
        // level.
        Assert.Equal((15, 0), (Progress.CurrentLevel(Pistol), Progress.ExpForLevelUp(Pistol)));
        Assert.Equal(21 - 15, Mods.GetAdditionalPointsLimit(Pistol));

        (int, int, int) Standing() => (Progress.CurrentLevel(Pistol), Progress.CurrentExp(Pistol), Progress.ExpForLevelUp(Pistol));
        void Send(params HitNPCContainer[] facts) => desk.Do(() => Array.ForEach(facts, desk.Get<IGlobalFactManager>().SendEvent));
    }

    [Fact]
    public void The_screen_grants_only_what_is_paid_for_and_opens_a_line_as_soon_as_its_level_is_bought()
    {
        var controller = desk.Get<IWeaponModsUIController>();
        // One gem short of the 30 that a reset costs below. The handlers are called directly, past
        // the state of their buttons, so they have to refuse by themselves.
        Storage.Gems = 29;
        Open(Pistol);
        Array.ForEach<Action>([controller.OnUpgradeButtonPressed, controller.OnBuyLevelButtonPressed, controller.OnBuyPointButtonPressed,
            controller.OnBuyResetButtonPressed], desk.Do);
        Assert.Equal((29, 0, 0), (Storage.Gems, Progress.FreeProgressionPoints(Pistol), Mods.GetInstalledModLevels(Pistol)[0][0]));

        Storage.Gems = 100;
        // Five levels of 100 each, and so five points.
        Progress.AddExp(Pistol, 500);
        desk.Click("Mod 1.0");
        Assert.False(Upgrade.IsInteractable);
        desk.Click("BuyLevel");
        for (int i = 0; i < 3; i++) desk.Click("Upgrade");
        // A fourth step, past the third and last level, must not take a point.
        desk.Do(controller.OnUpgradeButtonPressed);
        desk.Click("BuyPoint");
        // Points: 5 earned, 1 with the bought level, 3 spent and 1 bought make 4. The level and
        // the point cost 60 gems together.
        Assert.Equal((40, 4, 3), (Storage.Gems, Progress.FreeProgressionPoints(Pistol), Mods.GetInstalledModLevels(Pistol)[1][0]));
        Assert.Equal("Rounds in the magazine: +50%", Mods.GetModDescription(Pistol, 1, 0, 3));
        // This one has a chance of 15 % by itself.
        Assert.Equal("Chance of a critical hit: 29%\nNext level: 35%", Mods.GetModDescription("Weapon/Pistol/HeavyRevolver", 1, 1, 2));

        desk.Click("ResetMods");
        // The reset costs 30 gems and gives the three spent points back: 4 + 3 = 7.
        Assert.Equal((10, 7, 0), (Storage.Gems, Progress.FreeProgressionPoints(Pistol), Mods.GetInstalledModLevels(Pistol)[1][0]));
    }

    [Fact]
    public void A_gamepad_fits_a_modification_and_is_never_left_on_a_button_that_costs_gems()
    {
        Storage.Gems = 100;
        Progress.AddExp(Shotgun, 160);
        Open(Pistol);
        desk.Click("Mod 2.1");
        desk.Press(Button.PadB);
        Open(Shotgun);
        desk.Press(Button.PadRight);
        // More presses than the two levels that get fitted. The others must not land on a button
        // that takes gems, which the unchanged 100 proves.
        desk.Press(Button.PadA, times: 6);
        Assert.Equal([[0, 2], [0, 0], [0]], Mods.GetInstalledModLevels(Shotgun));
        Assert.Equal(100, Storage.Gems);
        desk.Press(Button.PadB);
        Assert.False(desk.Get<IWeaponModsView>().IsActive());
    }

    [Fact]
    public void A_fitted_modification_is_on_the_disk_before_the_screen_shows_it()
    {
        var folder = Directory.CreateTempSubdirectory("halyard-mods-");
        string save = Path.Combine(folder.FullName, "preferences.json");
        using (var game = new MenuDesk(save))
        {
            game.Do(() => game.Get<IWeaponProgressionTracker>().AddExp(Pistol, 500));
            game.Do(() => game.Get<IWeaponModsView>().Open(Pistol));
            game.Click("Upgrade");
            // The write runs in the background, so the test waits for it, for 30 seconds at most.
            Assert.True(SpinWait.SpinUntil(() => game.World.Preferences.UrgentWrite.IsCompleted, TimeSpan.FromSeconds(30)));
            // As it would be if the game were killed now.
            File.Copy(save, save + ".killed");
        }
        File.Move(save + ".killed", save, overwrite: true);
        using (var game = new MenuDesk(save))
        {
            int left = game.Get<IWeaponProgressionTracker>().FreeProgressionPoints(Pistol);
            // Of the five points one was spent. Both the spending and what it bought have to be in
            // the file, or a player would lose one of them.
            Assert.Equal((4, 1), (left, game.Get<IWeaponModsManager>().GetInstalledModLevels(Pistol)[0][0]));
        }
        folder.Delete(recursive: true);
    }

    public void Dispose() => desk.Dispose();

    /// <summary>
    /// Looked up anew at each use in the view's present controls, by the name of its object.
    /// </summary>
    private Control Upgrade => desk.Get<IWeaponModsView>().GetViewObject()!.AllBelow<Control>().Single(control => control.Object.Name == "Upgrade");

    private void Open(string weapon) => desk.Do(() => desk.Get<IWeaponModsView>().Open(weapon));

    /// <summary>
    /// A weapon with round numbers in place of a real one. It is a record for the sake of
    /// comparison by value and of copies by "with".
    /// </summary>
    private sealed record Gun(string Name) : IRangedModable
    {
        public float Damage { get; set; } = 10;
        public float FireRate { get; set; } = 10;
        public float Stability { get; set; } = 10;
        public int CartridgeClipSize { get; set; } = 10;
        public float ReloadSpeed { get; set; } = 10;
        public int CritChance { get; set; } = 10;
        public float CritRate { get; set; } = 2;
        public int RicochetCount { get; set; }
        public int ChainShotCount { get; set; }
        public ExplosionType ExplosiveBulletType { get; set; } = ExplosionType.None;
        public int ExplosiveBulletChance { get; set; }

        public string GetName() => Name;
    }
}
