/*
 * Checks how manned police helicopters hunt the hero: their way round a tower, their fire, when
 * they lose him or leave, and what does or does not harm them. Stars sets how much he is wanted,
 * and each test that sends a helicopter calls it first, since with fewer than three stars they fly
 * off. Send then builds one with its pilot and hands it to the manager behind Sky, which holds it
 * until it leaves or is shot down. Build adds a tower both as a solid block and as a height on the
 * roof map.
 */
using System.Numerics;
using Halyard.City.Land;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Smart.Hovering;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Tests.Mission.Vehicle;

namespace Halyard.Game.Tests.Mission.Smart;

public sealed class HelicopterTests(ITestOutputHelper output) : IDisposable
{
    private readonly Track track = new();

    private SmartHelicopterManager Sky => track.Yard.Find<SmartHelicopterManager>();
    /// <summary>
    /// Read anew at each use, so it moves with the hero. A test that needs his old place has to
    /// keep it before he is moved.
    /// </summary>
    private Vector3 Hero => track.Yard.Place;

    public void Dispose() => track.Dispose();

    [Fact]
    public void It_flies_round_a_tower_to_where_it_has_the_hero_in_sight_and_fires()
    {
        Stars(3);
        // The tower reaches 30 m to either side and from 45 to 75 m ahead of the hero. The
        // helicopter starts at 140 m, so the tower stands between the two.
        Build(Hero + new Vector3(0, 50, 60), new(60, 100, 30));
        var helicopter = Send(Hero + new Vector3(10, 30, 140));
        float least = float.MaxValue, highest = 0;
        double time = track.Until(() => track.Yard.Player.GetPlayerHP() < 100, 40, () =>
        {
            var offset = helicopter.Transform.Position - Hero;
            // Only while it passes the tower, from 40 to 80 m ahead, is its gap to the side wall
            // taken. At 38 m aside that is 38 - 30 = 8 m.
            if (offset.Z is > 40 and < 80) least = MathF.Min(least, MathF.Abs(offset.X) - 30);
            highest = MathF.Max(highest, offset.Y);
        });
        // Once the first hit has been seen, the hero is kept alive for ten more seconds, so that
        // the helicopter can settle at the distance it keeps from him.
        track.Yard.World.Commands.Run("freeze health on");
        track.Yard.Run(10);
        var apart = helicopter.Transform.Position - Hero;
        output.WriteLine($"hit him after {time:0.0} s, {least:0.0} m beside the tower, up to {highest:0} m; then {apart.Length():0} m off, {apart.Y:0} m above");
        Assert.InRange(least, 2, 40);
        // The tower is 100 m high, so a greatest height of 60 m proves that it flew round and not
        // over. Its full health at the end shows that it touched nothing.
        Assert.InRange(highest, 12, 60);
        Assert.InRange(apart.Length(), 44, 66);
        Assert.InRange(apart.Y, 11, 19);
        Assert.Equal(helicopter.Status.MaxHealth, helicopter.Status.CurrentHealth);
    }

    [Fact]
    public void It_fires_five_weak_shots_a_second_within_70_metres_in_short_bursts()
    {
        Stars(3);
        Send(Hero + new Vector3(0, 15, -53));
        track.Until(() => track.Yard.Player.GetPlayerHP() < 100, 15);
        var hits = new List<float>();
        long lastShot = 0;
        double shotAt = 0, burstAt = 0, longestBurst = 0;
        track.Yard.Run(10, () =>
        {
            double now = track.Yard.World.Clock.Now;
            // Shots are told from the sounds that are playing. A voice can last for several steps,
            // so only those that began after the last one counted are taken.
            foreach (var voice in track.Yard.World.Sound.Voices)
            {
                if (voice.Start <= lastShot || !voice.Clip.Name.StartsWith("attack/helicopter")) continue;
                // A pause of more than 0.9 s starts a new burst. Shots at 3.0, 3.2 and 3.4 s make
                // a burst of 0.4 s, and one at 4.8 s begins the next.
                if (now - shotAt > 0.9) burstAt = now;
                (lastShot, shotAt, longestBurst) = (voice.Start, now, Math.Max(longestBurst, now - burstAt));
            }
            float lost = 100 - track.Yard.Player.GetPlayerHP();
            // The hero is healed in each step, so the loss is that of one step alone, and anything
            // up to 0.5 is not taken for a hit.
            if (lost > 0.5f) hits.Add(lost);
            track.Yard.Player.HealPlayer(100);
        });
        output.WriteLine($"{hits.Count} hits in 10 s, {hits.DefaultIfEmpty().Average():0.0} each, the longest burst {longestBurst:0.0} s");
        Assert.InRange(longestBurst, 0.8, 3);
        // Five shots a second would make 50 in ten seconds, and one more can fall on the edge. The
        // lower bound allows for pauses and misses.
        Assert.InRange(hits.Count, 10, 51);
        Assert.InRange(hits.Average(), 1, 2.5f);
    }

    [Fact]
    public void It_loses_whoever_has_shaken_off_the_police_and_left_their_circle()
    {
        Stars(3);
        // Kept because Hero changes with the next Put, which takes him 100 m away from where he
        // was last wanted.
        var crime = Hero;
        track.Yard.Run(10);
        track.Yard.Put(crime.X, 0.05f, crime.Z + 100);
        // Subtracting -15 puts it 15 m above him and 50 m behind his new place, near enough to
        // fire if it still knew of him.
        Send(Hero - new Vector3(0, -15, 50));
        track.Yard.Run(10);
        Assert.False(track.Yard.Find<IPoliceManager>().PlayerInSearchRadius());
        Assert.Equal(track.Yard.Player.GetPlayerMaxHP(), track.Yard.Player.GetPlayerHP());
    }

    [Fact]
    public void It_is_neither_grabbed_nor_thrown_nor_tied_to_a_balloon_nor_taken_apart()
    {
        Stars(3);
        var helicopter = Send(Hero + new Vector3(0, 15, -30));
        int id = helicopter.ID;
        track.Do(() =>
        {
            // The calls go through the dialer by ID, as they would for any vehicle. The helicopter
            // has to answer each of them by refusing, and the balloon, whose call returns nothing
            // here, is checked by the missing controller afterwards.
            var dialer = track.Depot.Dialer;
            dialer.Dial<IAerostatAttacherManager>(id).AttachAerostat(id, helicopter.Transform.Position);
            Assert.Equal((null, false, false, false), (dialer.Dial<ITelekinesisReactable>(id).GetTransformForGrab(id),
                dialer.Dial<ITelekinesisReactable>(id).Grab(id, Vector3.UnitY * 20), dialer.Dial<ICarThrowable>(id).Throw(id, Vector3.UnitY * 20, true),
                dialer.Dial<IDropResources>(id).IsCanDrop(id)));
        });
        Assert.Null(helicopter.Status.AerostatController);
        Assert.Equal(helicopter.Status.MaxHealth, helicopter.Status.CurrentHealth);
    }

    [Fact]
    public void Whoever_flies_off_before_the_eyes_of_the_police_is_watched_for_a_while_and_then_lost()
    {
        track.Drive<HelicopterPlayerActor>("Vehicle/Special/Helicopter", Track.Start);
        Stars(4);
        track.Yard.Hold("Space", 4);
        track.Yard.Press("W");
        track.Yard.Run(6);
        var police = track.Yard.Find<IPoliceManager>();
        // After ten seconds of flight the police still have him in their circle, so the loss that
        // follows comes later and not at take-off.
        Assert.True(police.PlayerInSearchRadius());
        output.WriteLine($"lost {track.Until(() => !police.PlayerInSearchRadius(), 40):0} s later");
    }

    [Fact]
    public void It_flies_off_once_he_is_wanted_less_and_is_gone()
    {
        Stars(3);
        var helicopter = Send(Hero + new Vector3(0, 15, -55));
        track.Yard.Run(2);
        Assert.Contains(helicopter, Sky.Held.ToArray());
        // Stars resets before it counts up, so it can also lower the level from three to two.
        Stars(2);
        track.Until(() => Sky.Held.Length == 0, 30);
        // Leaving the manager is not enough: the vehicle must also be gone from those the depot
        // shows.
        Assert.DoesNotContain(track.Depot.Shown.ToArray(), vehicle => vehicle.ID == helicopter.ID);
    }

    [Fact]
    public void It_falls_as_a_wreck_once_it_is_shot_down()
    {
        Stars(3);
        var helicopter = Send(Hero + new Vector3(0, 15, -55));
        var gunner = track.Yard.Player.GetPlayerID();
        // 849 damage leaves it alive and 2 more bring it down, which pins its health to just above
        // 849 and at most 851.
        track.Do(() => Sky.Hit(VehicleUtils.PlainHit(helicopter.ID, gunner, 849, DamageType.Explosion, helicopter.Transform.Position, Vector3.UnitY)));
        Assert.True(helicopter.Status.IsAlive);
        track.Do(() => Sky.Hit(VehicleUtils.PlainHit(helicopter.ID, gunner, 2, DamageType.Explosion, helicopter.Transform.Position, Vector3.UnitY)));
        Assert.Empty(Sky.Held.ToArray());
        // The manager lets go of it at once, but the depot still has it under the same ID, and
        // that wreck has to fall from 15 m to below 3 m.
        var wreck = track.Depot.Find(helicopter.ID)!;
        track.Until(() => wreck.Transform.Position.Y < 3, 8);
    }

    [Fact]
    public void Its_pilot_cannot_be_shot_out_of_it()
    {
        Stars(3);
        var helicopter = Send(Hero + new Vector3(0, 15, -55));
        var seat = helicopter.DriverSeat.DamageCheckSitPosition.Position;
        // The shot comes from 1 m before the pilot's seat, straight at him. All of its 200 damage
        // goes to the helicopter instead.
        track.Do(() => Sky.Hit(VehicleUtils.PlainHit(helicopter.ID, track.Yard.Player.GetPlayerID(), 200, DamageType.Bullet, seat + Vector3.UnitZ, -Vector3.UnitZ)));
        Assert.False(helicopter.Status.NPCs[SitPosition.Driver]!.IsDead);
        Assert.Equal(helicopter.Status.MaxHealth - 200, helicopter.Status.CurrentHealth);
    }

    private void Stars(int count)
    {
        // Starts from nothing and repeats the command until the level is reached, so the result
        // doesn't depend on the stars he had. The count must be one that the command can reach, as
        // the loop has no other end.
        track.Yard.World.Commands.Run("stars reset");
        while (track.Yard.Find<IPoliceManager>().CurrentCriminalStars() < count) track.Yard.World.Commands.Run("stars");
    }

    private void Build(Vector3 centre, Vector3 size)
    {
        // The block is what bodies and sight meet, while the height grid below gives its roof.
        // Both have to describe the same tower.
        track.Yard.Build(centre, size);
        var roofs = new HeightGrid();
        for (int i = 0; i < HeightGrid.Count; i++)
        {
            // The cell's place is flat, so its Y is the world's Z. Half the size plus the margin
            // marks the cells that get the height of the roof: a tower 60 m wide covers 30 m and
            // the margin to either side.
            var (spot, reach) = (HeightGrid.PlaceOf(i) - new Vector2(centre.X, centre.Z), size / 2 + new Vector3(Roofs.Margin));
            if (MathF.Abs(spot.X) < reach.X && MathF.Abs(spot.Y) < reach.Z) roofs[i] = centre.Y + size.Y / 2;
        }
        track.Do(() => track.Yard.World.Scenes.Active.AddObject("Roofs").Add(new CityRoofs { Heights = roofs }));
    }

    private HoverHunter Send(Vector3 place)
    {
        var status = track.Depot.CreateManned(track.Depot.Database.GetInfo(new Key<VehicleInfo>("Vehicle/Special/PoliceHelicopter")), place,
            Quaternion.Identity, [new("NPC/Police1Strong")]);
        track.Do(() => Sky.AddVehicleControl(status));
        // Expects exactly one helicopter in the air, so a test may send a second only after the
        // first has gone.
        return Assert.Single(Sky.Held.ToArray());
    }
}
