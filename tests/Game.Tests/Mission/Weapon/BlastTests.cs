/*
 * Checks what explosives do in a simulated mission: where grenades come down, whom a blast hurts
 * and pushes, how it shakes the camera, and how a rocket outlives its launcher. xUnit builds the
 * class anew for each case, so the hero in the field starts fresh and Dispose ends him afterwards.
 * The tests drive him by keys and text commands, let simulated time run, and then read the hits
 * that the dummies have collected. Blasts that need no weapon are set off directly at the
 * explosion manager while the world is entered.
 */
using System.Numerics;
using System.Reflection;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Storage;
using Halyard.Game.Launch.Previews.ShootingRange;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Controls;
using Halyard.Game.Mission.Weapon.Projectiles;

namespace Halyard.Game.Tests.Mission.Weapon;

public sealed class BlastTests : IDisposable
{
    private readonly Shooter hero = new();

    public void Dispose() => hero.Dispose();

    [Theory]
    [InlineData(9)]
    [InlineData(35)]
    public void A_grenade_lands_on_the_end_of_its_arc(float metres)
    {
        hero.Take("Throw/Grenade", 2);
        hero.Yard.Press("G");
        hero.Yard.Run(0.8);
        hero.Yard.Act(FormattableString.Invariant($"aim 0 0 {metres}"));
        hero.Yard.Run(0.2);
        var end = Single<ThrowTrajectoryLineRendererController>().LineRenderer.Points[^1].Position;
        // The tolerance grows with the distance, from 0.72 m at 9 m to 2.8 m at 35 m.
        Assert.InRange(Vector3.Distance(end, new(0, 0, metres)), 0, metres * 0.08f);
        Assert.Empty(hero.Shots);

        hero.Yard.Press("G", false);
        hero.Yard.Run(0.04);
        var grenade = Single<Grenade>();
        var last = grenade.Transform.Position;
        // The callback follows the grenade while it is active, so last keeps the place from before
        // it went off.
        hero.Yard.Run(2, () => last = grenade.Object.IsActiveInTree ? grenade.Transform.Position : last);
        // It is seen last one step before it lands.
        Assert.InRange(Vector3.Distance(last, end), 0, 0.55f);
        Assert.Equal(1, hero.Weapons.GetEquippedWeaponControl(ShotSlot.Throw)!.GetAmmo().GetTotalAmmo());
        Assert.Same(hero.Gun, hero.Weapons.GetLastUsedControl());
    }

    [Theory]
    [InlineData("aim 0 0 9", true)]
    [InlineData("aim 0 15 30", false)]
    public void A_ring_shows_where_a_throw_lands_and_none_hangs_in_the_air(string aim, bool isShown)
    {
        hero.Take("Throw/Grenade", 2);
        hero.Yard.Press("G");
        hero.Yard.Run(0.8);
        hero.Yard.Act("aim 0 0 12");
        hero.Yard.Run(0.2);
        // The aim has rested on the ground until now, so a ring drawn there has to vanish once the
        // arc ends in the air.
        hero.Yard.Act(aim);
        hero.Yard.Run(0.2);
        var arc = Single<ThrowTrajectoryLineRendererController>();
        Assert.False(arc.LineRenderer.Points.IsEmpty);
        Assert.Equal(isShown, !arc.Ring.Points.IsEmpty);
    }

    [Fact]
    public void A_blast_weakens_with_distance_spares_what_is_hidden_or_ignored_and_tells_one_target_a_frame()
    {
        using var _ = hero.Yard.World.Enter();
        Vector3 middle = new(0, 1, 30);
        // near stands 3.55 m aside of the middle and other 5 m behind it. hidden mirrors near, but
        // the wall at x = -2 lies between. spared is the closest at 3 m, and its colliders go into
        // the call as those to ignore.
        Dummy near = hero.Put(3.55f, 30), other = hero.Put(0, 35), hidden = hero.Put(-3.55f, 30), spared = hero.Put(0, 27);
        hero.Yard.Build(new(-2, 1.5f, 30), new(0.3f, 3, 2));
        // Both crates lie 2 m aside and 3 m behind or before the middle, equally far, so the tag
        // alone sets them apart.
        Body loose = Crate(new(2, 0.25f, 33)), tagged = Crate(new(2, 0.25f, 27));
        tagged.Object.Tag = ExplosionManager.IgnoreForceTag;
        hero.Yard.Run(0.2);

        hero.Yard.Find<IExplosionManager>().InitExplosion(-1, ExplosionType.Grenade, middle, HitCondition.None, spared.Model.Colliders);
        hero.Yard.Frame();
        // After one frame just one of the two has been told. The other follows within the next 0.2
        // s.
        Assert.Equal(1, near.Hits.Count + other.Hits.Count);
        Assert.True(loose.Velocity.Length() > 1 && tagged.Velocity.Length() < 0.1f);
        hero.Yard.Run(0.2);
        Assert.Equal(120, Assert.Single(near.Hits).Damage, 1f);
        Assert.Equal(66.5f, Assert.Single(other.Hits).Damage, 1f);
        Assert.Empty(hidden.Hits.Concat(spared.Hits));

        Body Crate(Vector3 place) => hero.Yard.Build(place, new(0.5f)).Add(new Body { Mass = 20 });
    }

    [Theory]
    [InlineData(5, 0.75f)]
    [InlineData(25, null)]
    public void A_blast_shakes_the_camera_by_its_distance(float metres, float? power)
    {
        using var _ = hero.Yard.World.Enter();
        var explosions = (ExplosionManager)hero.Yard.Find<IExplosionManager>();
        var camera = Listener<ICameraManager>.InPlaceOf(explosions, "cameraManager");
        explosions.InitExplosion(-1, ExplosionType.Grenade, hero.Yard.Place + Vector3.UnitZ * metres);
        // The cast to a nullable turns "no call" into null, as expected at 25 m, and
        // SingleOrDefault throws if the camera was called twice.
        Assert.Equal(power, camera.Calls.Select(arguments => (float?)arguments[1]).SingleOrDefault());
    }

    [Fact]
    public void A_rocket_flies_on_and_explodes_after_its_launcher_was_put_away()
    {
        hero.Take("Launcher/RPG");
        var dummy = hero.Put(0, 40);
        hero.AimAt(dummy.Centre);
        hero.Fire(0.1);
        hero.Yard.Hold("WheelDown", 0.04);
        Assert.Equal(WeaponType.Melee, hero.Gun.GetWeaponType());
        hero.Yard.Press("MouseRight", false);
        hero.Yard.Run(3);
        // The rocket strikes first, for 420, and its blast adds a weaker second hit, though a
        // melee weapon is in hand by then.
        Assert.Equal(2, dummy.Hits.Count);
        Assert.Equal(420, dummy.Hits[0].Damage);
        Assert.InRange(dummy.Hits[1].Damage, 110, 120);
        Assert.Equal(499, hero.Yard.Find<IStorageManager>().GetItemCount("Ammo/RPGAmmo"));
    }

    [Theory]
    [InlineData(15)]
    [InlineData(40)]
    public void A_launched_grenade_comes_down_where_the_crosshair_points(float metres)
    {
        hero.Take("Launcher/GrenadeLauncher");
        var dummy = hero.Put(0, metres);
        hero.AimAt(dummy.Centre);
        hero.Fire(0.1);
        hero.Yard.Run(4);
        Assert.Equal(60, dummy.Hits[0].Damage);
    }

    [Fact]
    public void Every_explosion_can_be_shown_and_heard()
    {
        using var _ = hero.Yard.World.Enter();
        foreach (var type in Enum.GetValues<ExplosionType>())
        {
            hero.Yard.Find<IExplosionManager>().InitExplosion(-1, type, new(0, 1, 20));
            hero.Yard.Run(0.1);
        }
        Assert.DoesNotContain(hero.Yard.World.Log.Recent(), line => line.Severity >= Engine.Logging.Severity.Warning);
    }

    /// <summary>
    /// Walks the roots of all scenes and throws unless it finds exactly one T.
    /// </summary>
    private T Single<T>() where T : Component
        => hero.Yard.World.Scenes.All.SelectMany(scene => scene.Roots).SelectMany(root => root.AllBelow<T>()).Single();

    /// <summary>Takes the place of a service in one field of a bean, and notes the arguments of its calls.</summary>
    public class Listener<T> : DispatchProxy where T : class
    {
        public List<object?[]> Calls { get; } = [];

        /// <summary>
        /// DispatchProxy derives a class from this one at run time, which is why Listener must be
        /// neither sealed nor without a parameterless constructor. The field is looked up by name
        /// among the non-public ones of the bean's own class, so renaming it there breaks the
        /// caller with a null reference.
        /// </summary>
        public static Listener<T> InPlaceOf(object bean, string field)
        {
            var listener = Create<T, Listener<T>>();
            bean.GetType().GetField(field, BindingFlags.NonPublic | BindingFlags.Instance)!.SetValue(bean, listener);
            return (Listener<T>)(object)listener;
        }

        protected override object? Invoke(MethodInfo? targetMethod, object?[]? args)
        {
            Calls.Add(args!);
            // Null will do for methods that return nothing or a reference type.
            return null;
        }
    }
}
