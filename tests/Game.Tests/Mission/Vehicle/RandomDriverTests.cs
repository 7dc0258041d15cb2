/*
 * Plays fifteen minutes at random for each seed and checks that hero and vehicles never end up in
 * a state that contradicts itself. Each pass of the loop draws keys and events, advances the yard
 * by a frame and then checks the current actor, while the holders of the vehicles are counted on
 * each tenth pass. All chance comes from one seeded Random, so an added, removed or reordered draw
 * changes the rest of the run for every seed.
 */
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Mission.Actor.KnockedDown;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Equipment.Selector;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Vehicle;

/// <summary>Any keys among vehicles and their crews, with blows, falls, arrests and changes of form. HALYARD_SEEDS=20 tries twenty orders.</summary>
public sealed class RandomDriverTests(ITestOutputHelper output)
{
    /// <summary>
    /// Together they give 15 × 60 × 50 = 45000 passes of the loop. Happens divides by the same
    /// frame rate, so a frame of another length would shift all rates.
    /// </summary>
    private const int FramesPerSecond = 50, Minutes = 15;

    private static readonly Button[] Keys = [Button.W, Button.A, Button.S, Button.D, Button.Space, Button.L, Button.V, Button.Q, Button.MouseLeft];
    /// <summary>
    /// The text is appended to the vehicle's name in the spawn command. Two of the four entries are
    /// empty, so about half of the vehicles come without a crew.
    /// </summary>
    private static readonly string[] Crews = ["", "", "+NPC/DefaultNPC", "+NPC/StreetGangster1+NPC/FatMan1"];
    private static readonly string[] Outfits = ["Archetype/Default", "Archetype/Default", "Archetype/HumanMutant", "Clothes/Body/Skin2"];

    [Theory]
    [MemberData(nameof(RandomHandsTests.Seeds), MemberType = typeof(RandomHandsTests))]
    public void Every_vehicle_always_has_one_holder_and_he_is_never_left_in_a_door(int seed)
    {
        using var track = new Track();
        var (yard, random) = (track.Yard, new Random(seed));
        var kinds = track.Depot.Database.GetAllInfoByType<VehicleInfo>().Where(track.Depot.CanMake).ToArray();
        var seated = yard.Find<SeatedHero>();
        var selector = yard.Find<IWeaponSelectorView>();
        var (actor, since, drives) = ("", 0.0, 0);
        for (int frame = 0; frame < Minutes * 60 * FramesPerSecond; frame++)
        {
            var input = yard.World.Input;
            // Keys go down far more often at a wheel than elsewhere. Releases pick among all nine
            // keys, held or not, so a given key is let go about 6 / 9 times a second and stays
            // down for some 1.5 s.
            if (Happens(yard.Actors.GetCurrentActor() is DrivingActor ? 2 : 0.25)) input.Set(Any(Keys), true);
            if (Happens(6)) input.Set(Any(Keys), false);
            // E is written on each frame, so a press usually lasts for one only. At a wheel it
            // comes about every 7 s, which leaves time to drive.
            input.Set(Button.E, Happens(yard.Actors.GetCurrentActor() is DrivingActor ? 0.15 : 1));
            if (Happens(0.2) && yard.Actor == nameof(DefaultPlayerActor) && track.Depot.Shown.Length < 12)
                yard.World.Commands.Run($"spawn {Any(kinds).GetName()}{Any(Crews)} 4");
            if (Happens(1 / 20.0)) yard.Put(Track.Start.X + random.Next(-300, 300), 0.1f, random.Next(-900, 900));
            if (Happens(1 / 40.0)) yard.Do($"push {random.Next(-8, 9)} 4 {random.Next(-8, 9)}");
            if (Happens(1 / 60.0)) yard.Do($"wear {Any(Outfits)}");
            if (Happens(1 / 200.0)) yard.World.Commands.Run("arrest");
            if (Happens(1 / 15.0) && track.Depot.Shown.Length > 0) Shoot(track.Depot.Shown[^1]);
            yard.Frame();
            // This hold lets time pass too, so the clock is read after it.
            if (selector.IsActive()) yard.Hold("Escape", 0.1);

            double now = yard.World.Clock.Now;
            // The timer restarts whenever the actor's name changes, and each change to a driving
            // actor counts as one drive. The two limits below measure from here.
            if (yard.Actor != actor) (actor, since, drives) = (yard.Actor, now, drives + (yard.Actors.GetCurrentActor() is DrivingActor ? 1 : 0));
            string moment = $"after {now:0.00} s in {actor}";
            Assert.False(yard.Actors.GetCurrentActor().IsStopped(), moment);
            Assert.False(seated.IsAttached && yard.Actors.GetCurrentActor() is not VehicleActor, moment);
            // The pattern binds tighter than the &&, so the 15 s apply to getting in and getting
            // out alike.
            Assert.False(actor is nameof(GoToCarPlayerActor) or nameof(GetOutFromCarPlayerActor) && now - since > 15, moment);
            Assert.False(actor == nameof(RagdollPlayerActor) && now - since > 40, $"{moment} with {yard.Player.GetPlayerHP()} at {yard.Place}");
            if (frame % 10 == 0) Assert.All(track.Depot.Shown.ToArray(), vehicle => Assert.True(track.HoldersOf(vehicle.ID) == 1, moment));
        }
        output.WriteLine($"{drives} times at a wheel");
        // A run in which he hardly ever drove would prove little, so at least six drives are
        // required.
        Assert.True(drives > 5);

        // Turns a rate per second into a chance per frame: 0.25 gives 0.005, on average once in 4
        // s.
        bool Happens(double timesASecond) => random.NextDouble() < timesASecond / FramesPerSecond;

        T Any<T>(T[] all) => all[random.Next(all.Length)];

        void Shoot(VehicleContainer at)
        {
            var hit = VehicleUtils.PlainHit(at.ID, -1, random.Next(600), DamageType.Bullet, at.Transform.Position, Vector3.UnitY);
            if (at.Status.IsAlive) track.Do(() => track.Depot.Dialer.Dial<IHitReceiverManager>(at.ID).Hit(hit));
        }
    }
}
