/*
 * Proves that skills and clothes change their stat and that the change can be felt in play. Both
 * sweeps pass their items to Hold, which finds a way to measure the stat in Measures or through
 * OfWeapon, reads it, puts the item on and reads it again. More always has to mean better, so
 * measures of a cost return it as a negative number. A sweep uses one yard throughout, so a
 * measure must set up the place, health or stamina that it depends on. TakeCar leaves him at the
 * wheel, which is why both sweeps sort the driver's items to the end.
 */
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Craft;
using Halyard.Game.Global.Storage;
using Halyard.Game.Launch.Previews;
using Halyard.Game.Mission.Equipment;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Displays;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Equipment;

/// <summary>Holds every skill and every piece of clothing against the thing in play that it promises to change.</summary>
public sealed class PromiseTests
{
    /// <summary>Above everything that stands in the yard.</summary>
    private const float RunwayHeight = 80;

    /// <summary>How to see a stat at work; more is better.</summary>
    private static readonly Dictionary<string, Func<Yard, float>> Measures = new()
    {
        [StatTypes.MaxHP] = yard => yard.World.Scenes.FindComponent<PlayerHPSliderDisplay>()!.Object.Get<VitalGauge>().Length,
        [StatTypes.MaxStamina] = yard => yard.Player.GetPlayerMaxStamina(),
        [StatTypes.HPRegen] = yard => Gain(yard, () => yard.Player.HealPlayer(-50), yard.Player.GetPlayerHP),
        [StatTypes.StaminaRegen] = yard => Gain(yard, () => yard.Player.AddStamina(-50), yard.Player.GetPlayerStamina),
        [StatTypes.BreathRegen] = yard => Gain(yard, () => Dive(yard), yard.Player.GetPlayerBreath),
        [StatTypes.MedKitPower] = yard => yard.Find<IMedKitHolder>().GetInstantlyRestoredHP() / yard.Player.GetPlayerMaxHP(),
        [StatTypes.StaminaKitPower] = SecondWind,
        [StatTypes.ArmorPower] = yard => Spared(yard, DamageType.Simple, armour: 50),
        [StatTypes.MeleeDefence] = yard => Spared(yard, DamageType.Blunt, isBlow: true),
        [StatTypes.BulletsDefence] = yard => Spared(yard, DamageType.Bullet),
        [StatTypes.ExplosionDefence] = yard => Spared(yard, DamageType.Explosion),
        [StatTypes.FireDefence] = yard => Spared(yard, DamageType.Fire),
        [StatTypes.ImpactDefence] = yard => Spared(yard, DamageType.Collision),
        [StatTypes.PoisonDefence] = yard => Spared(yard, DamageType.Acid),
        [StatTypes.FallDefence] = yard => Spared(yard, DamageType.Fall),
        [StatTypes.RunSpeed] = RunSpeed,
        [StatTypes.JumpForce] = JumpHeight,
        [StatTypes.Fly] = yard => Aloft(yard, () => yard.Place.Y > 0.5f ? 1 : 0),
        [StatTypes.FlySpeed] = yard => InFlight(yard, () => yard.Speed),
        [StatTypes.FlyMobility] = yard => InFlight(yard, () => yard.Body.Transform.Euler.Y),
        [StatTypes.AbilitySkateBoarding] = yard => After(yard, "E", () => yard.Actors.GetCurrentActor() is ISkateboardPlayerActor ? 1 : 0),
        [StatTypes.MeleeDamage] = yard => InHand(yard, "Weapon/Melee/Fist").Damage,
        [StatTypes.MeleeAttackSpeed] = BlowSpeed,
        [StatTypes.CarHealth] = yard => Errands.TakeCar(yard).GetVehicleMaxHP(),
        [StatTypes.CarAcceleration] = yard => Throttle(yard, from: 5),
        [StatTypes.CarSpeed] = yard => Throttle(yard, from: 27.5f),
        [StatTypes.EyeLaserStamina] = yard => AfterAction(yard, StaminaActionType.EyeLaser),
        [StatTypes.SwimmingStaminaCost] = yard => AfterAction(yard, StaminaActionType.FastSwimming),
        [StatTypes.Diving] = BreathOfADive,
        [StatTypes.SwimmingSpeed] = SwimmingSpeed,
        [StatTypes.GravityReduce] = JumpHeight,
        [StatTypes.RepairKitPower] = Mended,
        [StatTypes.DecreaseCraftResourcesPrice] = yard => -yard.Find<ICraftManager>().GetReducedCost(1000),
        [StatTypes.LootCommonResources] = yard => yard.Find<ICraftManager>().GetResourceByStat(1000, "Craft/Resources/Fiber"),
        [StatTypes.LootRareResources] = yard => yard.Find<ICraftManager>().GetResourceByStat(1000, "Craft/Resources/Steel"),
        [StatTypes.LootUltraRareResources] = yard => yard.Find<ICraftManager>().GetResourceByStat(1000, "Craft/Resources/RareMaterial"),
    };

    /// <summary>Parts of the names of stats that nothing in the game reads yet. Whoever makes one count moves it to the measures.</summary>
    private static readonly string[] Unread =
    [
        "Kits", "MaxArmorItems", "MaxAmmo", "Form/", "/Glide", "/Jetpack", "/ElectroGlove",
        "/EyeLaser",
    ];

    [Fact]
    public void Every_piece_of_clothing_keeps_its_promises_while_it_is_worn()
    {
        using var yard = new Yard(framesPerSecond: 25);
        // Those for a driver come last: he stays in the car.
        foreach (var clothes in yard.Find<IDatabaseManager>().GetAllInfoByType<ClothesInfo>()
            .OrderBy(clothes => clothes.StatsUpgrade.Any(upgrade => upgrade.StatName.Name == StatTypes.RepairKitPower)))
        {
            foreach (var upgrade in clothes.StatsUpgrade)
            {
                // A piece with several upgrades is put on once for each, since every reading
                // before needs him without it.
                Hold(yard, clothes, upgrade.StatName.Name, isMeasured: true);
                // Left on, the piece would already have raised the stat when its next upgrade is
                // read, and Hold would find no change.
                yard.Do($"doff {clothes}");
            }
        }
    }

    /// <summary>
    /// Skills stay with him, so each is held against what the ones before it have left. Only the
    /// first level is measured in play; for higher ones it is enough that the number of the stat
    /// changes.
    /// </summary>
    [Fact]
    public void Every_level_of_every_skill_keeps_its_promise()
    {
        using var yard = new Yard(framesPerSecond: 25);
        // The runway for Throttle. A slab 1 thick around a height of 79.5 has its top at 80, just
        // below where the car is set down.
        yard.Build(new(0, RunwayHeight - 0.5f, 0), new(100, 1, 20));

        // Those of a driver come last: he stays in the car.
        foreach (var skill in yard.Find<IDatabaseManager>().GetAllInfoByType<StatSkillInfo>().OrderBy(skill => skill.ShopCategory == ShopCategory.SkillCarControl))
            Hold(yard, skill, skill.StatTypeName.Name, isMeasured: skill.StatLvl == 1);
    }

    [Fact]
    public void Whoever_wears_the_kiln_suit_hardly_feels_fire_and_poison()
    {
        using var yard = new Yard();
        yard.Do("wear Clothes/Body/Arena_Chemical");
        // Of a hit of 10 he may lose 2 at most.
        foreach (var type in (DamageType[])[DamageType.Fire, DamageType.Acid]) Assert.InRange(Spared(yard, type), -2, 0);
    }

    [Fact]
    public void Health_from_a_skill_and_a_suit_is_there_after_a_restart()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        // This yard has to be closed before the next one opens the same folder.
        using (var yard = new Yard(saveFolder: folder))
        {
            yard.Do("wear Stat/MaxHP/lvl1");
            yard.Do("wear Clothes/Body/Skin5");
            yard.World.Quit();
        }

        // Current health is checked beside the maximum: he must come back full, not with the
        // health he would have without skill and suit.
        using (var yard = new Yard(saveFolder: folder)) Assert.Equal((132, 132), (yard.Player.GetPlayerHP(), yard.Player.GetPlayerMaxHP()));
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Fails if the item leaves the stat's number alone or, where it is measured, if the effect in
    /// play does not grow by more than a hundredth.
    /// </summary>
    private static void Hold(Yard yard, IInfo item, string stat, bool isMeasured)
    {
        var measure = Measures.GetValueOrDefault(stat) ?? OfWeapon(yard, stat);
        // A stat without a measure passes only if its name contains one of the parts in Unread. A
        // new stat therefore fails here until somebody measures it or lists it.
        Assert.True(measure != null || Unread.Any(stat.Contains), $"Nothing measures {stat}.");
        float value = yard.Find<IStatsManager>().GetStatValue(stat), before = Measure();
        yard.Do($"wear {item}");
        // Any difference will do, since some stats may get better by going down. The direction is
        // judged by the measure.
        Assert.True(yard.Find<IStatsManager>().GetStatValue(stat) != value, $"{item} leaves {stat} at {value}.");
        float after = Measure();
        // The margin is taken from the absolute value, so that it works for losses as well: 100
        // has to pass 101, and -10 has to pass -9.9. From 0 any gain is enough.
        Assert.True(float.IsNaN(before) || after - before > 0.01f * MathF.Abs(before), $"{item} takes {stat} in play from {before} to {after}.");

        // NaN stands for not measured and lets the comparison above pass.
        float Measure() => isMeasured && measure != null ? measure(yard) : float.NaN;
    }

    /// <summary>For the stats that a family of weapons names: that number of its first weapon, in the hand.</summary>
    private static Func<Yard, float>? OfWeapon(Yard yard, string stat)
    {
        var database = yard.Find<IDatabaseManager>();
        foreach (var weapon in database.GetAllInfoByType<WeaponInfo>())
        {
            var family = database.GetInfo(weapon.StatFamily);
            // Picks the number whose stat the family names. The casts run only when the weapon is
            // read, not during this search.
            Func<IWeapon, float>? read = stat == family.DamageStat.Name ? held => held.Damage
                : stat == family.FireRateStat.Name ? held => ((IRangedModable)held).FireRate
                : stat == family.ReloadSpeedStat.Name ? held => ((IRangedModable)held).ReloadSpeed
                : stat == family.CartridgeClipSizeStat.Name ? held => ((IRangedModable)held).CartridgeClipSize
                : null;
            // Fetches the weapon anew at each reading, so that the second one includes what the
            // item has changed.
            if (read != null) return yard => read(InHand(yard, weapon.GetName()));
        }

        // Hold takes null as a sign to look among the unread stats.
        return null;
    }

    private static IWeapon InHand(Yard yard, string weapon)
    {
        var weapons = yard.Find<IPlayerWeaponManager>();
        // Wears the weapon only if another is in his hand, so that repeated readings do not put it
        // on again.
        if (weapons.GetEquippedWeapon(ShotSlot.Shoot)?.GetName() != weapon) yard.Do($"wear {weapon}");
        // The resulting weapon has his stats worked in, which the bare record does not.
        return weapons.GetEquippedWeaponControl(ShotSlot.Shoot)!.GetResultingWeapon();
    }

    /// <summary>The shares of their clips that two blows cover in a moment. Some are quicker than others, so they have to be the same two each time.</summary>
    private static float BlowSpeed(Yard yard)
    {
        InHand(yard, "Weapon/Melee/Fist");
        yard.Put(0, 0.05f, -20, 90);
        float share = 0;
        for (int blow = 0; blow < 2; blow++)
        {
            // Lets the blow before come to its end, so that the next starts from rest.
            yard.Run(2);
            // Where he would repeat himself he takes the next one.
            yard.World.Random.Seed(1);
            yard.Hold("MouseLeft", 0.12);
            // Takes off the progress at the start and adds that at the end, 0.08 seconds later. A
            // clip that goes from 0.2 to 0.5 adds 0.3.
            share -= yard.Body.State().Progress;
            yard.Run(0.08);
            share += yard.Body.State().Progress;
        }
        return share;
    }

    /// <summary>The speed that a moment at full throttle adds to one in metres a second.</summary>
    private static float Throttle(Yard yard, float from)
    {
        var car = Errands.TakeCar(yard);
        yard.Put(-40, RunwayHeight + 0.1f, 0, 90);
        car.ResetVelocity();
        // Gives the car, set down 0.1 above the runway with its speed taken away, time to come to
        // rest.
        yard.Run(1);
        var body = yard.Actors.GetPlayerColliders().Select(collider => collider.Body).First(body => body != null)!;
        // Starts it at exactly the given speed. From 5 the gain shows the acceleration, from 27.5
        // what is left near the top.
        body.Velocity = body.Transform.Forward * from;
        yard.Hold("W", 1.5);
        return yard.Speed - from;
    }

    /// <summary>What an action costs him, as a loss.</summary>
    private static float AfterAction(Yard yard, StaminaActionType action)
    {
        // No frame runs between filling, spending and reading, so nothing that comes back by
        // itself gets into the result.
        using var _ = yard.World.Enter();
        yard.Player.AddStamina(999);
        yard.Player.ConfirmStaminaAction(action, 1);
        // Zero for an action that costs nothing, and below zero by whatever it took from full
        // stamina.
        return yard.Player.GetPlayerStamina() - yard.Player.GetPlayerMaxStamina();
    }

    /// <summary>What a moment under water costs him, as a loss.</summary>
    private static float BreathOfADive(Yard yard)
    {
        // Ten seconds to get back the breath that an earlier measure may have used.
        yard.Run(10);
        using var _ = yard.World.Enter();
        float before = yard.Player.GetPlayerBreath();
        // Fifty in a row without a frame between them, so that a small saving adds up to a
        // difference that shows.
        for (int i = 0; i < 50; i++) yard.Player.ConfirmBreathAction(BreathActionType.Underwater);
        return yard.Player.GetPlayerBreath() - before;
    }

    private static float SwimmingSpeed(Yard yard)
    {
        yard.Put(YardScene.Dock.X - 8, YardScene.Dock.Y, YardScene.Dock.Z + 2, 90);
        yard.Run(1.5);
        yard.Hold("W", 2.5);
        float speed = yard.Speed;
        // Back on dry land before the speed is returned, or the next measure would start in the
        // water.
        yard.Put(60, 0.05f, -60);
        yard.Run(0.5);
        return speed;
    }

    /// <summary>The share of a car that a handful of bolts mends.</summary>
    private static float Mended(Yard yard)
    {
        const float left = 0.2f;
        var car = Errands.TakeCar(yard);
        // Sets the count instead of adding to it, so exactly one kit can be used however often
        // this is measured.
        Do(yard, () => yard.Find<IStorageManager>().SetItemCount(InventoryManager.RepairKit, 1, false));
        Do(yard, () => car.RepairVehicle(left * car.GetVehicleMaxHP() - car.GetVehicleHP()));
        yard.Hold("7", 0.05);
        yard.Run(0.05);
        // Only the part mended counts. An ordinary kit takes the car from 0.2 to 0.7, which gives
        // 0.5.
        return car.GetVehicleHP() / car.GetVehicleMaxHP() - left;
    }

    /// <summary>
    /// For changes made straight on the game's objects between frames, which need the world's scope
    /// around them.
    /// </summary>
    private static void Do(Yard yard, Action action)
    {
        using var _ = yard.World.Enter();
        action();
    }

    /// <summary>What comes back by itself in a moment, after a rest.</summary>
    private static float Gain(Yard yard, Action spend, Func<float> read)
    {
        // Starts both vitals from full, so that what is spent leaves the same gap each time.
        yard.Do("heal 999");
        Do(yard, () => yard.Player.AddStamina(999));
        Do(yard, spend);
        // Nothing comes back until he has rested for the idle time. The extra 0.08 makes sure that
        // the measured stretch lies after that.
        yard.Run(Vital.IdleTimeForRestore + 0.08);
        float before = read();
        yard.Run(0.2);
        return read() - before;
    }

    /// <summary>
    /// Uses up breath until 20 or less is left. It runs inside the scope that Do opens for Gain.
    /// </summary>
    private static void Dive(Yard yard)
    {
        while (yard.Player.GetPlayerBreath() > 20) yard.Player.ConfirmBreathAction(BreathActionType.Underwater);
    }

    private static float SecondWind(Yard yard)
    {
        Do(yard, () => yard.Find<IStorageManager>().SetItemCount(InventoryManager.StaminaKit, 1, false));
        // Empties him, at which the one kit opens by itself. The share of the maximum is returned,
        // so a larger maximum alone does not look like a stronger kit.
        Do(yard, () => yard.Player.AddStamina(-999));
        return yard.Player.GetPlayerStamina() / yard.Player.GetPlayerMaxStamina();
    }

    /// <summary>The health that a hit costs, as a loss; the difficulty, which grows with his health, is taken out.</summary>
    private static float Spared(Yard yard, DamageType type, float armour = 0, bool isBlow = false)
    {
        using var _ = yard.World.Enter();
        var player = yard.Player;
        player.HealPlayer(999);
        // Brings the armour to exactly the wanted amount, up or down, so that none left from
        // elsewhere softens the hit.
        player.AddArmor(armour - player.GetPlayerArmor());
        var hit = new HitParams { OwnerId = player.GetPlayerID(), OtherId = -1, Damage = 10, DamageType = type };
        if (isBlow) player.HitMelee(hit);
        else player.Hit(hit with { Damage = 10 / player.GetStatsMultiplier() });
        return player.GetPlayerHP() - player.GetPlayerMaxHP();
    }

    /// <summary>What can be read a second after a key. He is on foot again afterwards.</summary>
    private static float After(Yard yard, string key, Func<float> read)
    {
        yard.Put(60, 0.05f, -60);
        yard.Hold(key, 1);
        float value = read();
        yard.Put(60, 0.05f, -60);
        return value;
    }

    private static float Aloft(Yard yard, Func<float> read)
    {
        // Gives him the means to take off with key 2. Whether he really rises still depends on his
        // stats, which the measure for Fly makes use of.
        yard.World.Commands.Run("give Fly");
        return After(yard, "2", read);
    }

    private static float InFlight(Yard yard, Func<float> read)
    {
        const string suit = "Clothes/Accessory/SteelSuit";
        // Lent for the reading, so that he can fly before the item as well as after it. It comes
        // off again below.
        yard.Do($"wear {suit}");
        float value = Aloft(yard, () =>
        {
            // Turns the view a quarter round and reads only a moment later, while a nimbler flyer
            // has already come further round than a slow one.
            yard.Look(90, 0, 0.04);
            yard.Hold("W", 0.2);
            return read();
        });
        yard.Do($"doff {suit}");
        return value;
    }

    private static float RunSpeed(Yard yard)
    {
        yard.Put(0, 0.05f, -20, 90);
        yard.Hold("W", 1.2);
        return yard.Speed;
    }

    private static float JumpHeight(Yard yard)
    {
        yard.Put(0, 0.05f, -20, 90);
        // Full stamina each time, so that tiredness from an earlier measure cannot lower the jump.
        Do(yard, () => yard.Player.AddStamina(999));
        float top = 0;
        yard.Hold("Space", 0.1);
        // Keeps the highest point of the whole jump, as he may be down again when the time is
        // over. Less gravity shows in it as well as more force.
        yard.Run(1.6, () => top = MathF.Max(top, yard.Place.Y));
        return top;
    }
}
