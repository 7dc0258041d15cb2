/*
 * Works the weapon selector, made of a ring and a list, and compares both with the weapon that
 * ends up in the player's hand. It can be opened in two ways: Open does it as a finger would and
 * it stays, while a key held past WeaponsKey.HoldSeconds shows it until the key is let go. Listed
 * and InRing read the weapons off the screen, and InHand asks the weapon manager. Other tests
 * cover weapons that a quest or a car rules out, and the levels and points that a weapon earns.
 */
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Equipment.Mods;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Lists;
using Halyard.Game.Mission.Equipment.Selector;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Player;

namespace Halyard.Game.Tests.Mission.Equipment;

public sealed class SelectorTests
{
    /// <summary>
    /// A new player has the fist and the pistol already, so expected lists name them though no test
    /// gives them.
    /// </summary>
    private const string Fist = "Weapon/Melee/Fist", Pistol = "Weapon/Pistol/Pistol9mm", Rifle = "Weapon/Rifle/TF9";

    [Fact]
    public void A_rented_weapon_that_runs_out_leaves_the_hand_the_ring_and_the_list()
    {
        using var yard = new Yard();
        yard.World.Commands.Run($"rent {Rifle} 1");
        // Grenades are owned too, but must turn up neither in the list nor in the ring.
        yard.World.Commands.Run("give Weapon/Throw/Grenade 2");
        var screen = Open(yard);
        Assert.Equal([Fist, Pistol, Rifle], Listed(screen));
        Assert.Equal([Fist, Pistol, Rifle], InRing(screen));
        Tap(yard, "Escape");

        // Longer than the rent of 1 lasts.
        yard.Run(1.2);
        Tap(yard, "Escape");
        Assert.NotEqual(Rifle, InHand(yard));
        // The result is not needed: the view shows the same object again, so the screen from
        // before can still be read.
        Open(yard);
        Assert.Equal([Fist, Pistol], Listed(screen));
        Assert.Equal([Fist, Pistol], InRing(screen));
    }

    [Fact]
    public void The_key_goes_through_his_weapons_as_they_stand_in_the_ring_however_he_came_by_them()
    {
        using var yard = new Yard();
        // Given in another order than that of the ring, so that a key going by the time of
        // purchase would be caught.
        foreach (string weapon in (string[])["Shotgun/T4", "Melee/Machete", "Rifle/TF9", "SMG/Chick"]) yard.World.Commands.Run("give Weapon/" + weapon);
        string[] ring = InRing(Open(yard));
        Tap(yard, "Escape");
        while (InHand(yard) != Fist) Tap(yard, "Q");
        var taken = new List<string?>();
        // One press for each field, starting from the fist, so that both sequences begin at the
        // same weapon.
        for (int i = 0; i < ring.Length; i++)
        {
            taken.Add(InHand(yard));
            Tap(yard, "Q");
        }

        Assert.Equal([Fist, "Weapon/Melee/Machete", Pistol, "Weapon/SMG/Chick", "Weapon/Shotgun/T4", Rifle], ring);
        Assert.Equal(ring, taken);
    }

    [Fact]
    public void While_he_has_to_keep_his_weapon_neither_ring_nor_list_changes_it()
    {
        using var yard = new Yard();
        yard.World.Commands.Run("give Weapon/Pistol/P20");
        // Locks the hand while it holds the P20. The ring then offers nothing else, although he
        // also owns the pistol.
        yard.Find<IPlayerWeaponManager>().SetLockSwitch(true, ShotSlot.Shoot);
        var screen = Open(yard);
        Assert.Equal(["Weapon/Pistol/P20"], InRing(screen));
        using (yard.World.Enter())
        {
            screen.AllBelow<OwnedWeaponButton>().Single(button => button.Weapon.GetName() == Pistol).Button.Push();
            // Tries the second way round the lock, straight through the controller, after the
            // click in the list.
            yard.Find<IWeaponSelectorController>().SelectItem(WeaponSlot.Fist);
        }

        Assert.Equal("Weapon/Pistol/P20", InHand(yard));
    }

    /// <summary>"List" is a click in the selector, which then makes way for the notice.</summary>
    [Theory]
    [InlineData("Q", "Bare Hands")]
    [InlineData("List", "Small Pistol")]
    [InlineData("G", "Conker")]
    public void A_weapon_that_a_quest_keeps_from_him_says_so_when_he_wants_it(string way, string weapon)
    {
        using var yard = Yard.WithQuests();
        yard.World.Commands.Run("give Weapon/Throw/Grenade 2");
        yard.World.Commands.Run("quest start Yard/Porter");
        yard.Run(1);
        // Whatever the quest has put in his hand; it must still be there at the end.
        string? lent = InHand(yard);
        var strip = yard.Find<IGameNotificationsUIController>();
        // Makes sure that the notice is not up already, or the check at the end would pass without
        // his having asked.
        Assert.NotEqual("Fight/NotNow", strip.Shown?.LocalName.Key);
        if (way == "List")
        {
            var screen = Open(yard);
            using (yard.World.Enter()) screen.AllBelow<OwnedWeaponButton>().Single(button => button.Weapon.GetName() == Pistol).Button.Push();
        }
        else Tap(yard, way);
        yard.Run(0.2);
        // The first argument of the notice names the weapon he wanted, not the one he holds.
        Assert.Equal((lent, "Fight/NotNow", weapon), (InHand(yard), strip.Shown?.LocalName.Key, strip.Shown?.LocalName.Args?[0]));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_quest_that_forbids_other_weapons_says_so_in_the_list_too(bool isPointedAt)
    {
        using var yard = new Yard();
        yard.World.Commands.Run($"give {Rifle}");
        var conditions = yard.Find<IGameConditionManager>();
        // Both oracles say yes to every question: a quest is running, and it locks the change of
        // weapons.
        conditions.AddCondition(Oracle.Make<IQuestConditions>((_, _) => true));
        conditions.AddCondition(Oracle.Make<IWeaponChangeLocker>((_, _) => true));
        // Taken out of its slot first, so that choosing it in the list is a real request to equip
        // it.
        using (yard.World.Enter()) yard.Find<ISlotsManager>().UnequipItem(Rifle);
        if (isPointedAt)
        {
            // Here he holds the key, points and lets go; the other branch clicks in a selector
            // that stays open. Both must end at the same prompt.
            yard.Press("Q");
            yard.Run(1);
            PointAt(yard, Rifle);
            yard.Press("Q", false);
            yard.Run(0.1);
        }
        else
        {
            var screen = Open(yard);
            using (yard.World.Enter()) screen.AllBelow<OwnedWeaponButton>().Single(button => button.Weapon.GetName() == Rifle).Button.Push();
        }
        Assert.Equal((false, true), (yard.Find<ISlotsManager>().IsItemEquipped(Rifle), yard.Find<IYesNoView>().IsActive()));
        Tap(yard, "Enter");
        // The answer closes the prompt alone and leaves him in the selector.
        Assert.Equal((false, true), (yard.Find<IYesNoView>().IsActive(), yard.Find<IWeaponSelectorView>().IsActive()));
    }

    [Fact]
    public void At_a_wheel_only_weapons_that_fire_from_a_car_can_be_chosen()
    {
        using var yard = new Yard();
        yard.World.Commands.Run($"give {Rifle}");
        Errands.TakeCar(yard);
        var usable = Open(yard).AllBelow<WeaponButton>().Where(button => button.Button.IsInteractable);
        // The rifle and the fist may still be shown, but their buttons must not react.
        Assert.Equal([Pistol], usable.Select(button => button.Weapon!.GetName()));
    }

    [Fact]
    public void Down_goes_round_a_long_list_and_keeps_the_focus_in_its_middle()
    {
        using var yard = new Yard();
        foreach (var weapon in yard.Find<IDatabaseManager>().GetAllInfoByShopCategory<WeaponInfo>(ShopCategory.Melee))
            yard.World.Commands.Run($"give {weapon}");
        foreach (var weapon in yard.Find<IDatabaseManager>().GetAllInfoByShopCategory<WeaponInfo>(ShopCategory.Rifle))
            yard.World.Commands.Run($"give {weapon}");
        var screen = Open(yard);
        var focus = yard.World.Interface.Focus;
        // Moves the focus from the ring over to the list; more presses than needed do no harm.
        for (int i = 0; i < 5; i++) Tap(yard, "PadLeft");
        float middle = screen.FindBelow<LoopedVerticalSelectingScroll>()!.Object.Get<Rectangle>().Middle.Y;
        var seen = new List<string>();
        // As many presses as there are rows. Since he need not start at the top, he meets each row
        // once only if the list goes round at its end.
        for (int i = 0; i < Listed(screen).Length; i++)
        {
            Tap(yard, "PadDown");
            seen.Add(focus.Current!.Object.Get<OwnedWeaponButton>().Weapon.GetName());
            // The rows move past while the focus stays put, give or take 10.
            Assert.Equal(middle, focus.Current.Area.Middle.Y, 10.0);
        }

        // Compared in sorted order, because the row where he starts does not matter.
        Assert.Equal(Listed(screen).Order(), seen.Order());
    }

    [Fact]
    public void Three_points_in_damage_make_the_first_pistol_hit_for_17_and_a_half_also_after_a_restart()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        using (var yard = new Yard(saveFolder: folder))
        {
            Tap(yard, "Q");
            Assert.Equal(14, Damage(yard));
            // Enough practice for level 3, which is checked after the restart and gives the three
            // points to spend.
            yard.World.Commands.Run($"practise {Pistol} 300");
            Open(yard);
            foreach (string key in (string[])["R", "Enter", "Enter", "Enter", "Enter", "Escape", "Escape"]) Tap(yard, key);
            // Three points in damage add a quarter: 14 * 1.25 = 17.5. The clock at 1 shows that
            // the screens have closed again.
            Assert.Equal((17.5f, 1f), (Damage(yard), (float)yard.World.Clock.Scale));
            yard.World.Quit();
        }

        using (var yard = new Yard(saveFolder: folder))
        {
            // He still has it in his hand.
            Assert.Equal(17.5f, Damage(yard));
            Assert.Equal(3, yard.Find<IWeaponProgressionTracker>().CurrentLevel(Pistol));
        }

        // Only after both yards are closed, as they keep their saves there.
        Directory.Delete(folder, recursive: true);

        static float Damage(Yard yard) => yard.Find<IPlayerWeaponManager>().GetEquippedWeaponControl(ShotSlot.Shoot)!.GetResultingWeapon().Damage;
    }

    [Fact]
    public void Twenty_kills_give_a_weapon_its_first_level()
    {
        const string revolver = "Weapon/Pistol/HeavyRevolver";
        using var yard = new Yard(framesPerSecond: 30);
        yard.World.Commands.Run($"give {revolver}");
        yard.World.Commands.Run("give Ammo/HeavyRevolverAmmo 500");
        var progress = yard.Find<IWeaponProgressionTracker>();
        for (int kills = 0; kills < 20; kills++)
        {
            // A kill is worth 5, so the count goes 0, 5, 10 up to 95, and the twentieth brings the
            // level.
            Assert.Equal((0, 5 * kills), (progress.CurrentLevel(revolver), progress.CurrentExp(revolver)));
            yard.Put(0, 0.05f, -20, 90);
            // Time to load again before the next target appears.
            yard.Hold("R", 2.5);
            yard.World.Commands.Run("spawn NPC/Tourist1 4");
            // Shoots until the kill is counted, 30 times at most. The level is watched as well as
            // the experience, as the last kill may change both. If none is counted, the check at
            // the top of the next round fails.
            for (int shots = 0; shots < 30 && progress.CurrentLevel(revolver) == 0 && progress.CurrentExp(revolver) == 5 * kills; shots++)
            {
                yard.Press("MouseRight");
                yard.Act("aim spawned");
                Tap(yard, "MouseLeft");
            }
        }

        // The new level also brings one point to spend.
        Assert.Equal((1, 1), (progress.CurrentLevel(revolver), progress.FreeProgressionPoints(revolver)));
    }

    /// <summary>
    /// Up finds the pistol, up and left the fist, and right the rifle.
    /// </summary>
    [Theory]
    [InlineData(0, 1, Pistol)]
    [InlineData(-1, 1, Fist)]
    [InlineData(1, 0, Rifle)]
    public void The_right_stick_points_at_a_weapon_of_the_ring_and_not_at_an_empty_field(float x, float y, string expected)
    {
        using var yard = new Yard();
        yard.World.Commands.Run($"give {Rifle}");
        yard.Press("PadRight");
        // A little longer than the limit, so that the press counts as holding and opens the ring.
        yard.Run(WeaponsKey.HoldSeconds + 0.1);
        yard.World.Input.Set(Axis.PadRightX, x);
        yard.World.Input.Set(Axis.PadRightY, y);
        yard.Run(0.1);
        // Letting go is what takes the weapon; the stick only points at it.
        yard.Press("PadRight", false);
        yard.Run(0.1);
        Assert.Equal(expected, InHand(yard));
    }

    [Theory]
    [InlineData("Q", "D")]
    [InlineData("PadRight", "PadLeft")]
    public void Who_points_at_a_weapon_while_he_holds_the_key_has_it_when_he_lets_go(string key, string way)
    {
        using var yard = new Yard();
        yard.World.Commands.Run("give Weapon/SMG/Chick");
        yard.World.Commands.Run("give Weapon/Pistol/P20");
        yard.Press(key);
        yard.Run(WeaponsKey.HoldSeconds + 0.1);
        string? before = InHand(yard);
        Tap(yard, way);
        // Pointing alone must not change what he holds.
        Assert.Equal(before, InHand(yard));
        yard.Press(key, false);
        // One frame is enough: both the change and the closing have to happen at once.
        yard.Frame();
        Assert.NotEqual(before, InHand(yard));
        Assert.False(yard.Find<IWeaponSelectorView>().IsActive());
    }

    [Theory]
    [InlineData("", Fist)]
    [InlineData(Pistol, Pistol)]
    [InlineData(Fist, Fist)]
    public void Letting_go_of_the_key_takes_what_the_pointer_is_on_in_the_list_and_closes(string pointed, string expected)
    {
        using var yard = new Yard();
        yard.Press("Q");
        yard.Run(WeaponsKey.HoldSeconds + 0.1);
        // Without a pointed weapon, letting go must leave the fist that he began with.
        if (pointed != "") PointAt(yard, pointed);
        yard.Press("Q", false);
        yard.Run(0.1);
        Assert.Equal((expected, false), (InHand(yard), yard.Find<IWeaponSelectorView>().IsActive()));
    }

    [Fact]
    public void The_key_closes_a_ring_that_a_finger_has_opened_and_changes_no_weapon()
    {
        using var yard = new Yard();
        string? before = InHand(yard);
        Open(yard);
        Tap(yard, "Q");
        // The press is used up by closing. If it also moved on to the next weapon, the hand would
        // differ from before.
        Assert.Equal((false, 1.0, before), (yard.Find<IWeaponSelectorView>().IsActive(), yard.World.Clock.Scale, InHand(yard)));
    }

    /// <summary>Opens the selector as a finger does, so that it stays open.</summary>
    private static SceneObject Open(Yard yard)
    {
        var view = yard.Find<IWeaponSelectorView>();
        using (yard.World.Enter()) view.Open();
        // The buttons are read off the screen, so it gets a frame to fill them in.
        yard.Frame();
        return view.GetViewObject()!;
    }

    /// <summary>Moves the mouse to a weapon in the list.</summary>
    private static void PointAt(Yard yard, string weapon)
    {
        // Single also makes the test fail if the weapon is missing from the list or stands there
        // twice.
        var row = yard.Find<IWeaponSelectorView>().GetViewObject()!.AllBelow<OwnedWeaponButton>().Single(button => button.Weapon.GetName() == weapon);
        yard.World.Input.MovePointer(yard.World.Interface.PixelOf(row.Button.Area));
        yard.Run(0.1);
    }

    private static void Tap(Yard yard, string key)
    {
        // Short enough to count as a tap: on the weapons key it moves to the next weapon instead
        // of opening the ring.
        yard.Hold(key, 0.05);
        yard.Run(0.25);
    }

    private static string? InHand(Yard yard) => yard.Find<IPlayerWeaponManager>().GetEquippedWeapon(ShotSlot.Shoot)?.GetName();

    private static string[] Listed(SceneObject screen) => [.. screen.AllBelow<OwnedWeaponButton>().Select(button => button.Weapon.GetName())];

    /// <summary>
    /// Empty fields have no weapon and give null, which OfType drops, so only filled ones remain,
    /// in the order of the ring.
    /// </summary>
    private static string[] InRing(SceneObject screen) => [.. screen.AllBelow<WeaponButton>().Select(button => button.Weapon?.GetName()).OfType<string>()];
}
