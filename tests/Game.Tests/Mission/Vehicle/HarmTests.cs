/*
 * Checks what blows, bullets, crashes, fire, frost and water do to vehicles and to whoever sits in
 * them. A test usually sets up a scene with Park or Drive, lets the yard run, and then reads the
 * vehicle's status, its look or the player's state. Changes to the game go through track.Do,
 * whereas keys and time go through the Yard. The track's Status, Vehicle and Id follow the vehicle
 * that was parked or driven last, so a test with two of them keeps the first one's status before
 * it makes the second.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Particles;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Actor.KnockedDown;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Moves.Swimming;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Smart;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Vehicle.Holders;
using Halyard.Game.Mission.Vehicle.Panel;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.StatusEffects;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Vehicle;

public sealed class HarmTests(ITestOutputHelper output) : IDisposable
{
    private readonly Track track = new();

    private Yard Yard => track.Yard;
    private IUniversalDialer Dialer => track.Depot.Dialer;
    /// <summary>
    /// Asked anew each time, so that a hit goes to the latest vehicle and not to the one the test
    /// began with.
    /// </summary>
    private int Id => track.Status.VehicleID;

    public void Dispose() => track.Dispose();

    [Fact]
    public void A_blast_that_a_vehicle_survives_is_a_crime_only_if_somebody_drives_it()
    {
        var police = Yard.Find<IPoliceManager>();
        // The empty car comes first, because points from the manned one would spoil the check for
        // zero.
        track.Park(Track.Saloon, Track.Start);
        Blow(Id);
        Assert.Equal(0, police.CurrentCriminalPoints());
        int manned = -1;
        track.Do(() => manned = Yard.Find<SmartCarManager>().SpawnSmartCar(new(Track.Saloon), [new("NPC/DefaultCowardNPC")], Track.Start + Vector3.UnitX * 9,
            Quaternion.Identity, -1));
        Blow(manned);
        Assert.True(police.CurrentCriminalPoints() > 0);

        // The blast is sent straight to the vehicle with this id, so the place passed along does
        // not decide who is hit.
        void Blow(int id) => track.Do(() => Dialer.Dial<IExplodableManager>(id)
            .Explode(id, Yard.Player.GetPlayerID(), Track.Start, Vector3.UnitX, 5, DamageType.Explosion, 0, ForceMode.Impulse, HitCondition.None));
    }

    [Theory]
    [InlineData(Track.Saloon)]
    [InlineData("Vehicle/Car/Van")]
    [InlineData(Track.SportsBike)]
    [InlineData(Track.Bicycle)]
    [InlineData("Vehicle/Special/Tank")]
    [InlineData("Vehicle/Special/Helicopter")]
    public void Whatever_the_dance_gun_hits_hops(string vehicle)
    {
        var place = Track.Start + Vector3.UnitZ * 9;
        track.Park(vehicle, place + Vector3.UnitY * 0.05f, yaw: 90);
        // He stands 9 m short of the vehicle, which is turned side on to him.
        Yard.Put(place.X, 0.05f, place.Z - 9);
        Yard.World.Commands.Run("give Weapon/Unique/DanceGun");
        Yard.World.Commands.Run("give Ammo/DanceGunAmmo 100");
        // The vehicle is dropped from 5 cm up and needs time to settle, or the rest height would
        // be wrong and throw off the hops.
        Yard.Run(3);
        float rest = track.Place.Y, highest = 0;
        int hops = 0;
        bool isUp = false;
        Yard.Press("MouseRight");
        Yard.Run(0.7);
        track.AimAt(track.Place + Vector3.UnitY * 0.6f);
        Yard.Hold("MouseLeft", 0.3);
        Yard.Run(5, () =>
        {
            float up = track.Place.Y - rest;
            highest = MathF.Max(highest, up);
            if (up > 0.1f && !isUp) hops++;
            // Two thresholds keep a tremble from counting twice: heights of 0.12, 0.07 and 0.12
            // are one hop, while 0.12, 0.04 and 0.12 are two.
            isUp = up > 0.1f || (isUp && up > 0.05f);
        });
        Assert.InRange(highest, 0.2f, 1);
        Assert.InRange(hops, 4, 12);
        Assert.InRange(track.Status.CurrentHealth / track.Status.MaxHealth, 0.95f, 1);
    }

    [Theory]
    [InlineData(54, 15)]
    [InlineData(144, 40)]
    public void A_wall_shakes_the_view_takes_a_point_for_each_metre_a_second_and_the_harm_stays(float kmh, float damage)
    {
        // The wall is 1 m thick, so its near side is 3.5 m from the car's place at the start, and
        // there is little way to gain or lose speed.
        Yard.Build(Track.Start + new Vector3(0, 2, 4), new(20, 4, 1));
        track.Drive(Track.Saloon);
        track.Launch(kmh);
        float roll = 0;
        // The right-hand axis of a level view has no height, so any Y in it is roll. The peak is
        // kept because the shaking is over before the run ends.
        Yard.Run(1, () => roll = MathF.Max(roll, MathF.Abs(Yard.Eye.Transform.Right.Y)));
        float health = track.Status.CurrentHealth;
        output.WriteLine($"{health:0.0}, the view rolls by {roll:0.0000}");
        Assert.Equal(440 - damage, health, 0.6);
        Assert.True(roll > 0.002f, "The view does not shake.");

        // Gets out, waits, and gets in again. The health must come back exactly, with no
        // tolerance, as a repair on entering would show here.
        Yard.Hold("E", 0.05);
        Yard.Run(4);
        Yard.Hold("E", 0.05);
        track.UntilActor<CarPlayerActor>(5);
        Assert.Equal(health, track.Status.CurrentHealth);
    }

    [Theory]
    [InlineData(0.4f)]
    [InlineData(1)]
    public void A_car_is_spared_as_far_as_its_driver(float kept)
    {
        track.Drive(Track.Saloon);
        track.Do(() => Yard.Player.FreezeHp(true, kept));
        var hit = VehicleUtils.PlainHit(Id, -1, track.Status.MaxHealth / 2, DamageType.Simple, track.Place, Vector3.UnitX);
        // Three hits of half its health would wreck the car one and a half times over, so what is
        // left is the part that is kept.
        for (int i = 0; i < 3; i++) track.Do(() => Dialer.Dial<IHitReceiverManager>(Id).Hit(hit));
        Assert.Equal(kept * track.Status.MaxHealth, track.Status.CurrentHealth, 1f);
    }

    [Fact]
    public void A_crash_a_blow_and_a_bullet_leave_marks_that_stay_until_the_car_is_repaired()
    {
        Yard.Build(Track.Start + new Vector3(0, 2, 4), new(20, 4, 1));
        track.Drive(Track.Saloon);
        track.Launch(54);
        Yard.Run(1);
        Yard.Hold("E", 0.05);
        Yard.Run(4);
        // Both strike the left side and go inwards along X, which tells their marks apart from the
        // crash at the front.
        foreach (var type in (DamageType[])[DamageType.Blunt, DamageType.Bullet])
            track.Do(() => Dialer.Dial<IHitReceiverManager>(Id).Hit(new()
            {
                OwnerId = Id,
                OtherId = Yard.Player.GetPlayerID(),
                Damage = 20,
                DamageType = type,
                HitPos = track.Place + new Vector3(-0.5f, 0.7f, 0.2f),
                HitDir = Vector3.UnitX,
            }));
        output.WriteLine(string.Join("; ", track.Status.Dents ?? []));
        // The crash came first, so it is the first entry: at the front, pointing backwards into
        // the car, and wide.
        Assert.True(track.Status.Dents![0] is { IsHole: false, Place.Z: > 1.5f, Inward.Z: < -0.8f, Size: > 0.6f });
        Assert.Collection(track.Status.Dents[^2..],
            blow => Assert.True(blow is { IsHole: false, Place.X: < -0.6f, Inward.X: > 0.8f }),
            bullet => Assert.True(bullet is { IsHole: true, Place.X: < -0.6f }));
        // One mark is the bullet's hole, shown as a decal; the rest are dents, which the model's
        // renderer shows.
        Assert.Equal((1, track.Status.Dents.Count - 1), CountShown());
        track.Do(() => track.Depot.Find(Id)!.SetHealth(track.Status.MaxHealth));
        Assert.Equal((0, 0), CountShown());
        // The car is at full health here, so a hit of nothing leaves it full. That alone must not
        // pass for a repair and wipe the marks.
        track.Status.Dents = [new(Vector3.Zero, Vector3.UnitZ, 1, IsHole: true)];
        track.Do(() => track.Vehicle.Damage(0));
        Assert.True(track.Status.Dents != null, "A bullet that bounces off has repaired the car.");

        (int Holes, int Dents) CountShown() => (
            Yard.World.Picture.Decals.All.ToArray().Count(decal => decal is { IsCarried: true, IsEnabled: true }),
            LookNames.Dents.Count(name => track.Vehicle.Model.Renderer.Values.Find(name) is { W: > 0 }));
    }

    [Theory]
    [InlineData(30, 0.04f, 0.2f, 2)]
    [InlineData(90, 0.3f, 0.5f, 0)]
    public void The_harder_two_cars_crash_the_deeper_both_are_bent_and_their_lamps_break(float kmh, float least, float most, int lampsLeft)
    {
        track.Park(Track.Saloon, Track.Start + new Vector3(0, 0, 6));
        // Has to be kept now, since Drive makes the other car the current one.
        var parked = track.Status;
        track.Drive(Track.Saloon);
        track.Launch(kmh);
        Yard.Run(1);
        var lights = track.Vehicle.Model.Lights!;
        output.WriteLine($"{string.Join("; ", track.Status.Dents!)} and {string.Join("; ", parked.Dents!)}");
        Assert.InRange(track.Status.Dents!.Max(dent => dent.Depth), least, most);
        Assert.InRange(parked.Dents!.Max(dent => dent.Depth), least, most);
        // The parked car is struck from behind, so its dents lie at the tail and point forwards.
        Assert.True(parked.Dents!.TrueForAll(dent => dent is { Place.Z: < -1.5f, Inward.Z: > 0.8f }));
        Assert.Equal(lampsLeft, lights.Heads.Count(lamp => lamp.IsActive));
        // Full health must bring back the lamps that broke, not just the shape of the body.
        track.Do(() => track.Vehicle.SetHealth(track.Status.MaxHealth));
        Assert.Equal(2, lights.Heads.Count(lamp => lamp.IsActive));
    }

    [Theory]
    [InlineData(Track.Saloon, "NPC/OldMan1", false)]
    [InlineData(Track.Saloon, "Prop/Bin", false)]
    [InlineData(Track.Saloon, "Prop/Hay", false)]
    [InlineData(Track.Saloon, "Transformer/TransformerCivilian Npc", true)]
    [InlineData(Track.SportsBike, "Transformer/TransformerCivilian Npc", false)]
    [InlineData("Vehicle/Special/Tank", Track.Saloon, true)]
    public void Panes_break_only_where_there_are_some_and_people_and_light_things_leave_a_car_whole(string own, string other, bool breaks)
    {
        // A tank puts the player into an actor of its own, so Drive has to be told which one to
        // wait for.
        if (own == "Vehicle/Special/Tank") track.Drive<TankPlayerActor>(own);
        else track.Drive(own);
        Yard.World.Commands.Run($"spawn {other} 8");
        track.Launch(75);
        bool isGlassSeen = false;
        // Looked for in each frame, because the burst may have gone by the end of the second.
        Yard.Run(1, () => isGlassSeen |= Yard.World.Picture.Particles.All.ToArray().Any(particles => particles.Object.Name.Contains(VisualEffectType.VehicleCrash)));
        Assert.Equal(breaks, isGlassSeen);
        // Slight marks are allowed where nothing breaks, up to a depth of 0.04, which is also the
        // least that a crash at 30 km/h between two cars must leave.
        if (!breaks) Assert.DoesNotContain(track.Status.Dents ?? [], dent => dent.Depth > 0.04f);
    }

    [Theory]
    [InlineData(Track.Saloon, 1, "Hit/Sparks")]
    [InlineData("Vehicle/Special/Tank", 0, "Vehicle/Glance")]
    public void A_bullet_goes_through_sheet_metal_and_glances_off_armour(string key, int holes, string effect)
    {
        Yard.Put(Track.Start.X - 8, 0.05f, Track.Start.Z, yaw: 90);
        track.Park(key, Track.Start);
        Yard.Run(0.5);
        // A point on the left flank, half the width from the middle, so that the shot along X
        // enters there.
        var side = track.Place + new Vector3(-track.Vehicle.Info.VehicleDimensions.X / 2, 0.7f, 0.2f);
        track.Do(() => Dialer.Dial<IHitReceiverManager>(Id).Hit(VehicleUtils.PlainHit(Id, -1, 20, DamageType.Bullet, side, Vector3.UnitX)));
        Assert.Equal(holes, track.Status.Dents?.Count ?? 0);
        // The effect is looked for after one frame, so that it has had a step in which to appear.
        Yard.Frame();
        Assert.Contains(Yard.World.Picture.Particles.All.ToArray(), particles => particles.Object.Name.Contains(effect));
    }

    [Theory]
    [InlineData("Vehicle/Special/Tank", 40)]
    [InlineData("Vehicle/Special/Tank", 8)]
    [InlineData("Vehicle/Special/Mech", 15)]
    [InlineData("Vehicle/Special/Ball", 25)]
    public void Heavy_vehicles_press_a_parked_car_flat_and_go_over_it(string key, float away)
    {
        // Kept as a status of its own, since the heavy vehicle becomes the current one in the next
        // step.
        var saloon = Park(Track.Start + Vector3.UnitZ * away);
        if (key == "Vehicle/Special/Tank") track.Drive<TankPlayerActor>(key);
        else track.Drive<RoamingPlayerActor>(key);
        Yard.Press("W");
        double time = track.Until(() => !saloon.IsAlive, 9);
        float nose = 0, rise = 0;
        // The climb lasts a moment only, so the highest values of the 0.8 s after the crushing are
        // kept.
        Yard.Run(0.8, () => (rise, nose) = (MathF.Max(rise, track.Place.Y), MathF.Max(nose, track.NoseUp)));
        // The wreck is found under the same id as the car it was.
        var wreck = track.Depot.Find(saloon.VehicleID)!;
        // Pressing shrinks the vertical scale, so the height left is that scale times the height
        // of the model.
        float height = wreck.Transform.Scale.Y * wreck.Info.VehicleDimensions.Y;
        output.WriteLine($"flat after {time:0.0} s, {height:0.00} m high; rises by {rise:0.00} m, nose up by {nose:0.0}");
        Assert.InRange(height, 0.3, 0.5);
        if (key == "Vehicle/Special/Tank") Assert.True(rise > 0.15f && nose is > 5 and < 15, "The hull does not climb over it.");
        // Being flat is not enough: the wreck must not hold the heavy one up, which has to get
        // half a metre past its middle.
        track.Until(() => track.Place.Z > wreck.Transform.Position.Z + 0.5f, 4);
        Assert.InRange(track.Status.CurrentHealth / track.Status.MaxHealth, 0.95, 1);
    }

    [Fact]
    public void A_car_that_drives_off_before_a_tank_is_flat_as_soon_as_it_is_caught()
    {
        var saloon = Park(Track.Start + Vector3.UnitZ * 11);
        var car = track.Depot.Find(saloon.VehicleID)!.Body;
        track.Drive<TankPlayerActor>("Vehicle/Special/Tank");
        Yard.Press("W");
        track.Launch(50);
        // The tank does 50 km/h, or 13.9 m/s, against 10 m/s for the car, so it gains about 4 m in
        // a second and touches it gently.
        car.Velocity = Vector3.UnitZ * 10;
        HashSet<float> health = [];
        track.Until(() => !saloon.IsAlive, 4, () => health.Add(saloon.CurrentHealth));
        output.WriteLine(string.Join(" ", health));
        // A set keeps each value once. Two of them mean full health and one other, so the car was
        // not worn down bit by bit.
        Assert.Equal(2, health.Count);
    }

    [Theory]
    [InlineData(false, "Prop/Lamp", 14)]
    [InlineData(true, "Prop/Parasol", 60)]
    public void A_tank_does_not_feel_a_lamp_post_nor_a_rolling_plane_a_parasol(bool isPlane, string prop, float way)
    {
        if (isPlane) track.Drive<AircraftPlayerActor>("Vehicle/Special/Plane");
        else track.Drive<TankPlayerActor>("Vehicle/Special/Tank");
        Yard.World.Commands.Run($"spawn {prop} {way}");
        Yard.Press("W");
        // The prop stands the given way ahead; 6 m beyond it the vehicle has surely met it and was
        // not stopped.
        track.Until(() => track.Place.Z > Track.Start.Z + way + 6, 15);
        output.WriteLine($"{track.Status.CurrentHealth}/{track.Status.MaxHealth}, {track.Kmh:0} km/h");
        Assert.InRange(track.Status.MaxHealth - track.Status.CurrentHealth, 0, 1);
    }

    [Fact]
    public void Whoever_drives_into_a_standing_tank_only_has_a_crash()
    {
        Yard.Put(Track.Start.X - 20, 0.05f, Track.Start.Z);
        track.Park("Vehicle/Special/Tank", Track.Start + Vector3.UnitZ * 12);
        var saloon = Park(Track.Start);
        Yard.Run(0.5);
        // The car is given its speed with nobody in it, and the tank stands still, so this is a
        // plain crash: it costs the car between 2 and 60 points.
        track.Depot.Find(saloon.VehicleID)!.Body.Velocity = Vector3.UnitZ * 12;
        Yard.Run(2);
        Assert.InRange(saloon.CurrentHealth, saloon.MaxHealth - 60, saloon.MaxHealth - 2);
    }

    [Fact]
    public void Whom_his_car_runs_over_he_has_not_beaten_with_his_fists()
    {
        track.Drive(Track.Saloon);
        var (people, statistics) = (Yard.Find<INPCManager>(), Yard.Find<IGameStatisticsManager>());
        track.Do(() =>
        {
            // Three people in the car's path, 12, 15 and 18 m ahead, so that several are run over
            // in a row.
            for (int i = 0; i < 3; i++)
                people.SpawnSmartNPC("NPC/StreetGangster1", track.Place + track.Vehicle.Transform.Forward * (12 + 3 * i), Quaternion.Identity);
        });
        track.Launch(80);
        Yard.Hold("W", 4);
        float beaten = statistics.GetRate(GameStatisticsType.KillPeople);
        Assert.True(beaten > 0);
        // All who were beaten must count as run over by a vehicle, and none as beaten by hand.
        Assert.Equal((beaten, 0), (statistics.GetRate(GameStatisticsType.KillPeopleOnVehicle), statistics.GetRate(GameStatisticsType.KillPeopleHandToHand)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whose_car_burns_is_not_told_to_drive_off(bool burnsFirst)
    {
        track.Drive(Track.Saloon);
        var people = Yard.Find<INPCManager>();
        var urgent = Yard.UrgentMessages;
        int cop = -1;
        track.Do(() => cop = people.SpawnSmartNPC("NPC/Police1Weak", track.Place + Vector3.UnitX * 10, Quaternion.Identity));
        Yard.World.Commands.Run("stars");
        Yard.Run(5);
        if (burnsFirst) Burn();
        bool isTold = false;
        for (int i = 0; i < 80 && !isTold; i++)
        {
            // Named again on each round, so that the officer stays the one in pursuit for as long
            // as the test waits for his words, up to 8 s.
            track.Do(() => people.IdChasingVehicleNPC = cop);
            Yard.Run(0.1);
            isTold = IsTold();
        }
        Assert.Equal(!burnsFirst, isTold);
        if (!burnsFirst) Burn();
        // Holds in both cases: the words must not come while it burns, and must go away if they
        // were there when the fire began.
        Assert.False(IsTold());

        bool IsTold() => urgent.Shown.Any(message => message.Text.Contains("drive off", StringComparison.Ordinal));

        void Burn()
        {
            while (!track.Vehicle.IsAblaze) Hit(track.Status.MaxHealth / 20, DamageType.Simple);
            // A short run after the car has caught fire gives the messages a chance to follow.
            Yard.Run(0.1);
        }
    }

    [Fact]
    public void Once_it_burns_he_is_told_and_has_time_to_get_out_before_it_blows_up_and_takes_him_along()
    {
        track.Drive(Track.Saloon);
        // A tank has rolled against it before: that must not press it flat now.
        track.Vehicle.Damage(1, crusherID: -1);
        List<string> effects = [];
        double burning = 0;
        while (track.Status.IsAlive)
        {
            effects.Add(track.Vehicle.DamageEffect);
            Yard.Run(0.25);
            // Adds up the time between catching fire and the end. It has to be about 5 s although
            // a hit of a twentieth comes with each round, as otherwise he could not get out.
            if (track.Vehicle.IsAblaze) burning += 0.25;
            Assert.Equal(track.Vehicle.IsAblaze ? SituationType.VehicleAblaze : SituationType.None, Yard.Find<Notification>().Current);
            Hit(track.Status.MaxHealth / 20, DamageType.Simple);
        }
        Assert.InRange(burning, 5, 5.3);
        // Taken in the order in which they came, with doubles dropped, so this checks that no
        // stage is skipped or comes back.
        Assert.Equal(["None", "LightSmoke", "MediumSmoke", "FireAndSmoke"], effects.Distinct().Select(Path.GetFileName));
        var seen = Yard.Find<ICameraManager>();
        float highest = 0;
        // The driver is thrown out 1.3 s after the end of the car. Until then the camera must keep
        // it in sight, even at the top of its leap.
        Assert.Equal(1.3, track.Until(() => Yard.Actor == nameof(RagdollPlayerActor), 2, () =>
        {
            highest = MathF.Max(highest, track.Place.Y);
            Assert.True(seen.IsInCameraFrustum(track.Place + Vector3.UnitY / 2));
        }), 0.05);
        Assert.InRange(highest, 0.5, 1.6);
        Assert.Equal(0, Yard.Player.GetPlayerHP());
        // Counted from the moment he is thrown out, so the wreck is gone 1.3 + 3.7 = 5 s after the
        // car's end.
        Assert.Equal(3.7, track.Until(() => track.Depot.Find(Id) == null, 6), 0.05);
        Assert.Equal(0, track.Holders);
    }

    [Fact]
    public void Barrels_that_burst_before_his_car_set_it_on_fire_and_leave_him_time_to_get_out()
    {
        track.Drive(Track.Saloon);
        track.Do(() => track.Vehicle.SetHealth(track.Status.MaxHealth * 0.7f));
        var before = track.Place + new Vector3(0, 0.6f, 2.4f);
        // Three barrels at once, 2.4 m before the middle of the car, which has been brought down
        // to 70 percent of its health.
        for (int i = 0; i < 3; i++) track.Do(() => Yard.Find<IExplosionManager>().InitExplosion(-1, ExplosionType.RedBarrel, before));
        Yard.Run(2.8);
        // After 2.8 s it burns but he is unhurt; after 4 s more, both are done for.
        Assert.Equal((true, Yard.Player.GetPlayerMaxHP()), (track.Vehicle.IsAblaze, Yard.Player.GetPlayerHP()));
        Yard.Run(4);
        Assert.Equal((false, 0), (track.Status.IsAlive, Yard.Player.GetPlayerHP()));
    }

    [Fact]
    public void A_burning_car_burns_out_though_nobody_hits_it_again()
    {
        track.Drive(Track.Saloon);
        while (!track.Vehicle.IsAblaze) Hit(track.Status.MaxHealth / 20, DamageType.Simple);
        // The fire alone has to end it, with no more hits, within 8 to 20 s.
        Assert.InRange(track.Until(() => !track.Status.IsAlive, 30), 8, 20);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_parked_car_burns_out_with_nobody_getting_in_unless_it_lies_under_water(bool isFlooded)
    {
        const float surface = 3;
        if (isFlooded) track.Flood(surface, width: 400);
        var place = Track.Start with { Z = -1000 };
        // In the flooded case he floats 1.4 m below the surface instead of standing on the ground.
        Yard.Put(place.X - 20, isFlooded ? surface - 1.4f : 0.05f, place.Z);
        var saloon = Park(place);
        Yard.Run(0.5);
        var car = track.Depot.Find(saloon.VehicleID)!;
        track.Do(() => car.Damage(saloon.MaxHealth * 0.9f));
        Assert.Equal(!isFlooded, car.IsAblaze);
        // A burning car refuses him, and the one under water, which does not burn, lets him in.
        Assert.Equal(isFlooded, Yard.Find<IUniversalDialer>().Dial<IVehicleManager>(saloon.VehicleID).IsPlayerCanGetInVehicle(saloon.VehicleID));
        // Longer than the 20 s that a fire is given at most in the test above, so a car that is
        // alive now is not burning down.
        Yard.Run(22);
        Assert.Equal(isFlooded, saloon.IsAlive);
    }

    [Fact]
    public void Nothing_burns_under_water_and_whoever_drives_there_is_not_told_of_a_fire()
    {
        track.Drive(Track.Saloon, Track.Start with { Z = -1000 });
        while (!track.Vehicle.IsAblaze) Hit(track.Status.MaxHealth / 20, DamageType.Simple);
        Yard.Run(0.1);
        Assert.Equal(SituationType.VehicleAblaze, Yard.Find<Notification>().Current);
        // The water comes only when the fire is already burning and he has been told, so both have
        // to be taken back.
        track.Flood(3, width: 400);
        for (int i = 0; i < 2; i++)
        {
            Yard.Run(0.5);
            Assert.Equal(VisualEffectType.None, track.Vehicle.DamageEffect);
            Assert.NotEqual(SituationType.VehicleAblaze, Yard.Find<Notification>().Current);
            // The second round sees what this hit has done: it must not light the fire again under
            // water.
            Hit(track.Status.MaxHealth / 20, DamageType.Simple);
        }
    }

    [Fact]
    public void Whoever_comes_to_a_fire_hears_it_whatever_else_burns()
    {
        var places = Enumerable.Range(0, 5).Select(i => Track.Start with { Z = -1000 + 25 * i }).ToArray();
        Yard.Put(places[2].X - 8, 0.05f, places[2].Z);
        // The array makes sure that all five cars are parked before the first is lit; without it
        // each would be parked just before its own turn.
        foreach (var car in places.Select(Park).ToArray())
        {
            Yard.Run(0.1);
            track.Do(() => track.Depot.Find(car.VehicleID)!.SetHealth(car.MaxHealth * 0.1f));
        }
        foreach (var place in places)
        {
            Yard.Put(place.X - 8, 0.05f, place.Z);
            Yard.Run(0.5);
            // Five cars burn, yet one voice plays, and it has to move to the fire he stands
            // beside. The cars are 25 m apart, so a distance under 3 m leaves no doubt which.
            var fire = Assert.Single(Yard.World.Sound.Voices, voice => voice.Clip.Name == "car/fire");
            Assert.InRange(Vector3.Distance(fire.Source.Transform.Position, place), 0, 3);
            Assert.Equal(1, fire.Source.Volume);
        }
    }

    [Fact]
    public void Once_the_hit_that_would_have_ended_it_has_come_a_burning_one_blows_up_without_another()
    {
        track.Drive(Track.Saloon);
        while (!track.Vehicle.IsAblaze) Hit(track.Status.MaxHealth / 20, DamageType.Simple);
        Hit(track.Status.MaxHealth, DamageType.Simple);
        // A hit as large as its full health stops at 1 point instead of wrecking a car that is
        // already burning.
        Assert.Equal(1, track.Status.CurrentHealth, 0.01f);
        Assert.Equal(6, track.Until(() => !track.Status.IsAlive, 8), 0.1);
    }

    [Fact]
    public void A_bicycle_breaks_under_its_rider_and_hurts_nobody()
    {
        track.Drive(Track.Bicycle);
        Hit(1000, DamageType.Simple);
        // He is off within a tenth of a second, gets up by himself, and may lose 5 points at most.
        track.UntilActor<RagdollPlayerActor>(0.1);
        track.Until(() => Yard.Actor == "DefaultPlayerActor", 6);
        Assert.InRange(Yard.Player.GetPlayerHP(), Yard.Player.GetPlayerMaxHP() - 5, Yard.Player.GetPlayerMaxHP());
    }

    [Fact]
    public void Nobody_stays_in_the_saddle_of_a_bike_that_stands_on_its_end_against_a_wall()
    {
        track.Drive(Track.SportsBike);
        var wall = Track.Start + Vector3.UnitZ * 20;
        Yard.Build(wall + Vector3.UnitY * 3, new(8, 6, 1));
        Yard.Press("W");
        track.Do(() =>
        {
            track.Vehicle.Body.Transform.Place(wall + new Vector3(0, 1.2f, -1.7f), Rotations.Euler(80, 0, 0));
            // Standing still, so that a crash into the wall cannot be what throws him off.
            track.Vehicle.Body.Velocity = Vector3.Zero;
        });
        track.UntilActor<RagdollPlayerActor>(0.4);
    }

    [Fact]
    public void A_wreck_sheds_its_tyres_blasts_its_neighbour_and_stays_while_he_looks()
    {
        Yard.Put(Track.Start.X - 20, 0.05f, Track.Start.Z);
        track.Park(Track.Saloon, Track.Start + Vector3.UnitX * 3);
        // Kept before the second car is parked 3 m away, since that one is then the current
        // vehicle and becomes the wreck.
        var neighbour = track.Status;
        track.Park(Track.Saloon, Track.Start);
        Yard.Run(1);
        // More than twice the 440 points of a whole saloon, so it is wrecked at once without a
        // time of burning.
        Hit(1000, DamageType.Bullet);
        Yard.Run(3);
        var tyre = track.Vehicle.Model.Object.Get<ModelParts>().Get("LooseTyreL").Transform.Position;
        Assert.InRange(Vector3.Distance(tyre, track.Place), 3, 25);
        Assert.InRange(tyre.Y, 0, 1);
        output.WriteLine($"{neighbour.CurrentHealth} at {track.Depot.Find(neighbour.VehicleID)!.Transform.Position - Track.Start}");
        Assert.InRange(neighbour.CurrentHealth, 230, 400);
        // It stood at 3 m, so anything beyond that is the push of the blast.
        Assert.InRange(track.Depot.Find(neighbour.VehicleID)!.Transform.Position.X - Track.Start.X, 3.05, 15);

        track.AimAt(track.Place);
        Yard.Run(10);
        Assert.Equal("None", track.Vehicle.DamageEffect);
        // Turning away is not enough to clear the wreck; he has to walk off as well, as the next
        // steps show.
        Yard.Look(180, 0, 0.2);
        Yard.Run(0.5);
        Assert.Equal(1, track.Holders);
        Yard.Hold("W+Shift", 3);
        Assert.Equal(0, track.Holders);
    }

    [Theory]
    [InlineData(Track.Saloon, 100, 140)]
    [InlineData("Vehicle/Special/Mech", 200, 200)]
    public void A_vehicle_takes_its_share_of_the_shots_through_the_seat(string key, int least, int most)
    {
        if (key == Track.Saloon) track.Drive(key);
        else track.Drive<RoamingPlayerActor>(key);
        var chest = track.Vehicle.DriverSeat.DamageCheckSitPosition.Position + Vector3.UnitY / 2;
        // The count fires the shots as it goes. Each takes 0.2, so 200 of them cost at most 40
        // points and the vehicle's state stays much the same.
        int onCar = Enumerable.Range(0, 200).Count(_ =>
        {
            float before = track.Status.CurrentHealth;
            track.Do(() => Dialer.Dial<IHitReceiverManager>(Id).Hit(VehicleUtils.PlainHit(Id, -1, 0.2f, DamageType.Bullet, chest - Vector3.UnitX,
                Vector3.UnitX)));
            return track.Status.CurrentHealth < before;
        });
        // A saloon catches 100 to 140 of the 200 and the driver is hurt by the rest; the mech
        // catches them all and he stays unhurt.
        Assert.InRange(onCar, least, most);
        Assert.Equal(least == 200, Yard.Player.GetPlayerHP() == Yard.Player.GetPlayerMaxHP());
    }

    [Fact]
    public void Frost_puts_its_fire_out_heat_wrecks_it_and_a_kick_sends_it_off()
    {
        Yard.Put(Track.Start.X - 20, 0.05f, Track.Start.Z);
        track.Park(Track.Saloon, Track.Start);
        // Leaves 40 of 440 points, which is low enough to burn and not yet the end.
        Hit(400, DamageType.Bullet);
        var receiver = Dialer.Dial<IStatusEffectReceiverManager>(Id);
        var frost = new FreezeStatusEffectStuff(Id, -1) { FreezeAmount = 1 };
        // The frost is renewed in each frame for as long as it is to last, and the fire is out by
        // the end.
        Yard.Run(3.1, () => track.Do(() => receiver.UpdateStatusEffect(frost)));
        Assert.Equal(VisualEffectType.None, track.Vehicle.DamageEffect);
        track.Do(() => receiver.RemoveStatusEffect(frost));
        // The frost only held the fire down: once it is gone, the same fire burns again, as the
        // health has not changed.
        Assert.Equal(VisualEffectType.VehicleFireAndSmoke, track.Vehicle.DamageEffect);

        var kick = new KickParameters(EntityType.Vehicle, Curve.Constant(100), 1);
        track.Do(() => Dialer.Dial<IKickableManager>(Id).Kick(Id, kick, track.Vehicle.Body.WorldCentreOfMass, Vector3.UnitZ));
        // 36 km/h is 10 m/s.
        Assert.Equal(36, track.Kmh, 0.5);
        Assert.True(Yard.Find<IPoliceManager>().CurrentCriminalPoints() > 0);

        // Just under the limit: at 0.89 the car lives, and at 0.9 it is a wreck at once.
        track.Do(() => receiver.UpdateStatusEffect(new HeatStatusEffectStuff(Id, -1) { HeatAmount = 0.89f }));
        Assert.True(track.Status.IsAlive);
        track.Do(() => receiver.UpdateStatusEffect(new HeatStatusEffectStuff(Id, -1) { HeatAmount = 0.9f }));
        Assert.IsType<DestroyedVehiclesManager.Wreck>(track.Vehicle);
    }

    [Fact]
    public void Flames_go_along_when_he_takes_it_and_never_pass_to_the_next_vehicle()
    {
        Yard.Put(Track.Start.X - 4, 0.05f, Track.Start.Z);
        track.Park(Track.Saloon, Track.Start);
        track.Do(() => Yard.Find<IStatusEffectManager>().AddStatus(StatusEffectType.Flame, Id, -1, Track.Start + Vector3.UnitY));
        Yard.Run(0.6);
        Assert.True(Burns());
        // Getting in must not lose the flames that are on the parked car.
        track.Do(() => Yard.Find<IDefaultPlayerActor>().ForceInteract(Id));
        Yard.Run(0.6);
        Assert.True(Burns());

        track.Park(Track.Saloon, Track.Start + Vector3.UnitX * 20);
        Yard.Run(0.1);
        // This is now asked of the new car, 20 m away, which must not have inherited the flames of
        // the first.
        Assert.False(Burns());

        // Looks for a particle system that is playing on the objects directly below the vehicle's
        // presenter.
        bool Burns() => track.Vehicle.Presenter.Object.Children.Any(child => child.Find<ParticleSystem>() is { IsPlaying: true });
    }

    [Fact]
    public void In_the_water_beacon_siren_and_radio_go_off_and_he_drowns()
    {
        var quay = Track.Start + Vector3.UnitY * 8;
        // The top of the block is level with the quay, 8 m above the usual ground.
        Yard.Build(quay - Vector3.UnitY * 4, new(20, 8, 20));
        track.Do(() =>
        {
            var harbour = Yard.World.Scenes.Active.AddObject("Harbour");
            harbour.Transform.Position = quay - Vector3.UnitY;
            // The water's upper side is at the harbour's own height, so its surface lies 1 m below
            // the quay and reaches 90 m out ahead.
            WaterHelper.AddTo(harbour, [new(new(-50, -8, -50), new(50, 0, 90))]);
            Yard.Find<WaterManager>().Take(harbour.Get<WaterHelper>());
        });
        track.Drive(Track.Police, quay);
        Yard.Hold("L", 0.3);
        Assert.Single(track.Depot.GetInfoForSoundBehaviours()[0].Positions);
        Assert.True(RadioPlays());

        Yard.Press("W");
        var camera = Yard.Find<ICameraManager>();
        track.Until(() => camera.GetCurrentMode().GetName() == CameraBehaviourNames.CarInWaterCameraName, 8);
        // The same key switched the siren on before; in the water it must stay off.
        Yard.Hold("L", 0.1);
        Assert.Empty(track.Depot.GetInfoForSoundBehaviours()[0].Positions);
        Assert.False(RadioPlays());
        Assert.Contains(((Component)Yard.Find<ICarView>()).Object.AllBelow<Label>(), label => label.Text == "Radio off");

        // A fire that the water puts out takes its notice along, and the strip keeps quiet for a while. Meanwhile the car floats up again, and then sinks.
        var notices = Yard.Find<Notification>();
        track.Do(() => notices.RemoveNotification(SituationType.None));
        Yard.Run(3.1);
        Assert.Equal(SituationType.EngineDrowned, notices.Current);
        track.Until(() => notices.Current == SituationType.Drowning, 8);
        float health = Yard.Player.GetPlayerHP();
        output.WriteLine($"breath for {track.Until(() => Yard.Player.GetPlayerHP() < health, 60):0.0} s");
        health = Yard.Player.GetPlayerHP();
        Yard.Run(2);
        // Drowning costs 5 points a second, so 10 in 2 s.
        Assert.Equal(10, health - Yard.Player.GetPlayerHP(), 0.5);
        Assert.Equal(SituationType.Drowning, notices.Current);

        // The key has been held down since the quay, and would go on steering him once he swims.
        Yard.Press("W", areDown: false);
        var view = Yard.Eye.Transform.Rotation;
        Yard.Hold("E", 0.1);
        track.UntilActor<UnderwaterSwimmingPlayerActor>(3);
        // The view must not jump by more than a degree as he leaves the car.
        Assert.InRange(Rotations.Angle(view, Yard.Eye.Transform.Rotation), 0, 1);
        output.WriteLine($"{Yard.Place} beside {track.Place}");

        // A fresh car on the quay shows that the silence belonged to the drowned one and does not
        // stay with the panel.
        track.Drive(Track.Saloon, quay);
        Assert.True(RadioPlays());

        // Judged by the button for the next station, which is active only while there is a radio
        // to tune.
        bool RadioPlays() => ((Component)Yard.Find<ICarView>()).Object.FindNamed(nameof(InputType.NextStation))!.IsActive;
    }

    private VehicleStatus Park(Vector3 place)
    {
        track.Park(Track.Saloon, place);
        return track.Status;
    }

    /// <summary>
    /// Dealt by nobody (-1) to the current vehicle, straight along the vertical axis, so the damage
    /// is not tied to a side.
    /// </summary>
    private void Hit(float damage, DamageType type)
        => track.Do(() => Dialer.Dial<IHitReceiverManager>(Id).Hit(VehicleUtils.PlainHit(Id, -1, damage, type, track.Place, Vector3.UnitY)));
}
