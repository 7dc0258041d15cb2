using System.Numerics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Mission.Weapon.ShootingRange;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Tests.Mission.Weapon;

public sealed class StatusEffectTests : IDisposable
{
    private readonly Shooter hero = new();
    private readonly IStatusEffectManager effects;
    private readonly Dummy dummy;

    public StatusEffectTests()
    {
        effects = hero.Yard.Find<IStatusEffectManager>();
        dummy = hero.Put(0, 4);
    }

    private int Id => dummy.Object.Get<ShootingRangeTarget>().ID;

    public void Dispose() => hero.Dispose();

    [Fact]
    public void The_ninth_touch_of_the_freezer_makes_ice_and_a_flame_thaws_it_and_burns_on()
    {
        hero.Take("Unique/Freezer");
        hero.AimAt(dummy.Centre);
        hero.Fire(0.78);
        Assert.Equal(8, dummy.Hits.Count);
        Assert.InRange(dummy.FreezeAmount, 0.1f, 0.2f);
        hero.Fire(0.08);
        Assert.Equal(9, dummy.Hits.Count);
        Assert.InRange(dummy.FreezeAmount, 0.2f, 0.5f);

        hero.Take("Unique/Flamer");
        Assert.True(effects.IsThisStatusActive(Id, StatusEffectType.Freeze));
        dummy.Hits.Clear();
        hero.Fire(0.04);
        Assert.Equal(0, dummy.FreezeAmount);
        hero.Yard.Run(5);
        var burns = dummy.Hits.Skip(1).ToList();
        Assert.All(burns, burn => Assert.Equal((6, DamageType.Fire), (burn.Damage, burn.Type)));
        Assert.InRange(burns.Count, 8, 9);
        Assert.All(burns.Zip(burns.Skip(1)), pair => Assert.Equal(0.5, pair.Second.Time - pair.First.Time, 0.021));
        Assert.Equal(StatusEffectType.None, dummy.State);
    }

    [Fact]
    public void Effects_block_remove_and_renew_each_other_by_the_table()
    {
        using var _ = hero.Yard.World.Enter();
        (string Added, string Left)[] cases =
        [
            ("Flame Flame None", "Flame"), ("Heat Freeze", "Heat"), ("Freeze Heat", "Heat"), ("Poison Dance Flame Freeze", "Poison Freeze"),
            ("Freeze Slow Dance", "Freeze"), ("Slow Telekinetic Flame", "Telekinetic Flame"),
        ];
        List<string> left = [];
        foreach (var (added, expected) in cases)
        {
            effects.RemoveTargetStatusEffects(Id);
            foreach (string effect in added.Split(' ')) effects.AddStatus(effect, Id, -1, Vector3.Zero);
            effects.GetStatuses(Id, left);
            Assert.Equal(expected, string.Join(' ', left));
        }
        effects.RemoveTargetStatusEffects(Id, ["Telekinetic", "Dance"]);
        effects.GetStatuses(Id, left);
        Assert.Equal(["Flame"], left);

        effects.AddStatus("Flame", 987654, -1, Vector3.Zero);
        Assert.False(effects.IsThisStatusActive(987654, "Flame"));
        Assert.Contains("no StatusEffectInfo with type 'Hiccups'", Assert.Throws<ArgumentException>(() => effects.AddStatus("Hiccups", Id, -1, default)).Message);
    }

    [Fact]
    public void Poison_on_a_bone_of_the_hero_follows_him_into_a_fall_and_ends_with_a_new_form()
    {
        using var _ = hero.Yard.World.Enter();
        var player = hero.Yard.Player;
        var chest = player.GetCurrentPlayerPresenter().GetModelHelper().GetBodyBone(Engine.Animation.HumanBone.Chest);
        effects.AddStatus(StatusEffectType.Poison, player.GetPlayerID(), -1, Vector3.Zero, chest);
        hero.Yard.Run(0.1);
        Assert.True(hero.Hears("Hit/Poison"));
        hero.Yard.Do("push 0 2 3");
        hero.Yard.Run(2);
        Assert.Equal(91, player.GetPlayerHP(), 1f);
        hero.Yard.Do("wear Archetype/HumanMutant");
        Assert.False(effects.IsThisStatusActive(player.GetPlayerID(), StatusEffectType.Poison));
    }
}
