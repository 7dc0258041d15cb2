/*
 * Checks status effects such as freezing, burning and poison, on a range dummy, a spawned man and
 * the hero himself. Effects arrive either through real shots from the Shooter or directly through
 * the effect manager, and are then read back from the manager, the target's recorded hits or its
 * health. Timings lean on the Shooter's default of 50 frames a second.
 */
using System.Numerics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Launch.Previews.ShootingRange;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Tests.Mission.Weapon;

public sealed class StatusEffectTests : IDisposable
{
    private readonly Shooter hero = new();
    private readonly IStatusEffectManager effects;
    private readonly Dummy dummy;

    /// <summary>
    /// xUnit creates a new instance for each test case, so hero, manager and dummy start afresh and
    /// no effect carries over between tests.
    /// </summary>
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
        // Ends between the eighth and the ninth touch. The short burst that follows adds just one,
        // which lifts the amount past 0.2.
        hero.Fire(0.78);
        Assert.Equal(8, dummy.Hits.Count);
        Assert.InRange(dummy.FreezeAmount, 0.1f, 0.2f);
        hero.Fire(0.08);
        Assert.Equal(9, dummy.Hits.Count);
        Assert.InRange(dummy.FreezeAmount, 0.2f, 0.5f);

        hero.Take("Unique/Flamer");
        // Changing weapons takes simulated time, so this makes sure that the ice is still there
        // for the flame to thaw.
        Assert.True(effects.IsThisStatusActive(Id, StatusEffectType.Freeze));
        dummy.Hits.Clear();
        hero.Fire(0.04);
        Assert.Equal(0, dummy.FreezeAmount);
        hero.Yard.Run(5);
        // The first hit is the flame itself, and the rest are burns. They come 0.5 s apart, give
        // or take one frame of 0.02 s.
        var burns = dummy.Hits.Skip(1).ToList();
        Assert.All(burns, burn => Assert.Equal((6, DamageType.Fire), (burn.Damage, burn.Type)));
        Assert.InRange(burns.Count, 8, 9);
        Assert.All(burns.Zip(burns.Skip(1)), pair => Assert.Equal(0.5, pair.Second.Time - pair.First.Time, 0.021));
        Assert.Equal(StatusEffectType.None, dummy.State);
    }

    [Fact]
    public void A_man_whom_the_freezer_has_turned_to_ice_breaks_at_a_kick()
    {
        using var _ = hero.Yard.World.Enter();
        hero.Take("Unique/Freezer");
        hero.Yard.Put(20, 0.05f, 0);
        hero.AimAt(new(20, 1.2f, 6));
        hero.Cheat("spawn NPC/Mafia1 6");
        List<int> people = [];
        hero.Yard.Find<INPCManager>().GetIDsInSphereNonAlloc(hero.Yard.Place, 10, people);
        int man = Assert.Single(people);
        hero.Yard.Press("MouseLeft");
        // The loop has no step of its own: it ends because the aim command advances the clock.
        // Aiming again each time keeps the stream on a man who may move.
        for (double end = hero.Now + 2; hero.Now < end;) hero.Yard.Act("aim spawned");
        hero.Yard.Press("MouseLeft", false);
        hero.Yard.Run(1.5);
        var dialer = hero.Yard.Find<IUniversalDialer>();
        // Freezing alone must not kill him, otherwise the kick would prove nothing.
        Assert.True(IsAlive());
        dialer.Dial<IKickableManager>(man).Kick(man, new(EntityType.NPC, Engine.Maths.Curve.Constant(300), 1), new(20, 1, 6), Vector3.UnitZ);
        hero.Yard.Run(0.2);
        Assert.False(IsAlive());

        bool IsAlive() => dialer.Dial<IHitReceiverManager>(man).IsHitTargetLivelyAndNotDead(man, default, default);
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
        // Goes on from the last case, which left Telekinetic and Flame. Dance is not active, and
        // asking for its removal does no harm.
        effects.RemoveTargetStatusEffects(Id, ["Telekinetic", "Dance"]);
        effects.GetStatuses(Id, left);
        Assert.Equal(["Flame"], left);

        // An id that belongs to nobody is ignored without an error, while an unknown effect name
        // throws.
        effects.AddStatus("Flame", 987654, -1, Vector3.Zero);
        Assert.False(effects.IsThisStatusActive(987654, "Flame"));
        var error = Assert.Throws<ArgumentException>(() => effects.AddStatus("Hiccups", Id, -1, default));
        Assert.Contains("no StatusEffectInfo with type 'Hiccups'", error.Message);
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
        // The fall comes while the poison is attached to the chest bone, so the health below shows
        // that it went on hurting him.
        hero.Yard.Do("push 0 2 3");
        hero.Yard.Run(2);
        Assert.Equal(91, player.GetPlayerHP(), 1f);
        hero.Yard.Do("wear Archetype/HumanMutant");
        Assert.False(effects.IsThisStatusActive(player.GetPlayerID(), StatusEffectType.Poison));
    }

    [Fact]
    public void Under_steady_fire_the_hero_reels_at_most_every_two_seconds_and_never_from_a_harmless_hit()
    {
        using var _ = hero.Yard.World.Enter();
        var player = hero.Yard.Player;
        List<double> staggers = [];
        bool wasReeling = false;
        Pelt(0);
        Assert.Empty(staggers);
        Pelt(0.1f);
        Assert.InRange(staggers.Count, 2, 5);
        // The limit is a little under 2 s because the start of a stagger is only noticed at the
        // end of a frame.
        Assert.All(staggers.Zip(staggers.Skip(1)), pair => Assert.True(pair.Second - pair.First > 1.95));

        // Hits him on every frame for 9 s. Only the change into the MeleeHit state is recorded, so
        // a stagger that lasts many frames counts once.
        void Pelt(float damage) => hero.Yard.Run(9, () =>
        {
            player.Hit(new() { OwnerId = player.GetPlayerID(), OtherId = -1, Damage = damage, DamageType = DamageType.Bullet });
            bool reels = hero.Yard.Body.State().Name == "MeleeHit";
            if (reels && !wasReeling) staggers.Add(hero.Now);
            wasReeling = reels;
        });
    }
}
