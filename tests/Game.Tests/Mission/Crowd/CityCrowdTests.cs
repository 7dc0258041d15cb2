using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Content;
using Halyard.Game.Global.Performance;
using Halyard.Game.Mission.Activity.Streets;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Things.Props;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.People;

namespace Halyard.Game.Tests.Mission.Crowd;

public sealed class CityCrowdTests(ITestOutputHelper output)
{
    /// <summary>A pavement of each quarter, where the hero looks, and somebody who belongs there.</summary>
    private static readonly (string Quarter, float X, float Z, float Yaw, string Local)[] Quarters =
    [
        ("Old Moorings", -95, -426, -99, "NPC/FatMan1"),
        ("The Masts", 100, 118, 79, "NPC/SimpleMan1"),
        ("The Stays", -411, -233, -54, "NPC/OldWoman1"),
        ("Lantern Row", 289, -83, 64, "NPC/Tourist1"),
        ("Ballast Quay", 373, -525, 174, "NPC/BodyBuilder1"),
        ("The Kilns", 652, 110, -5, "NPC/CanMan"),
        ("The Bunks", 694, 292, 82, "NPC/UrbanMan3"),
        ("Long Sands", -627, -744, 97, "NPC/Tourist2"),
        ("Patience Point", -1111, -102, -40, "NPC/OldMan1"),
        ("Crown Hill", 124, 518, 39, "NPC/Farmer"),
        ("Plumb Park", -216, 197, 19, "NPC/UrbanMan3"),
        ("College Green", -334, 536, -3, "NPC/UrbanMan3"),
        ("The Saucers", -730, 246, 180, "NPC/CanMan"),
        ("Upbeck", -635, 781, 79, "NPC/Farmer"),
        ("Windrow Field", 609, -592, 38, "NPC/OldMan1"),
    ];

    /// <summary>One test, for the city takes its time to load.</summary>
    [Fact, NeedsCity]
    public void The_streets_are_full_nobody_pops_or_sticks_and_the_Hole_is_guarded()
    {
        using var city = Yard.City(30);
        city.World.Commands.Run("freeze health on");
        CheckCrossings(city);
        CheckLanternRow(city);
        CheckHaste(city);
        CheckTheHole(city);
        CheckQuarters(city);
        CheckSprint(city);
        CheckSeats(city);
        // The last one, for it makes him a wanted man, from whom people run.
        CheckBlows(city);
    }

    /// <summary>Whom a newcomer strikes runs off; later he hits back.</summary>
    private static void CheckBlows(Yard city)
    {
        Assert.Equal("Run", Strike());
        city.World.Commands.Run("quest pass Main1/1");
        Assert.NotEqual("Run", Strike());

        string Strike()
        {
            int id = city.Find<PedestrianManager>().Held.ToArray().Select(one => one.Status)
                .First(one => one is { IsGuard: false, NPCInfo.Fraction: FractionType.Civilian, DefaultBehaviour: NPCBehaviourType.CommonNPCBehavior }).NPCID;
            using (city.World.Enter())
            {
                city.Find<IUniversalDialer>().Dial<IMeleeHitReceiverManager>(id)
                    .HitMelee(new() { OwnerId = id, OtherId = city.Player.GetPlayerID(), Damage = 2, HitDir = Vector3.UnitZ });
            }
            city.Run(1);
            return Ring.StateOf(city.Find<NPCRegistry>().Find(id)!);
        }
    }

    /// <summary>Nobody stays on a chair that is knocked away, and nobody sits down there before it is back.</summary>
    private static void CheckSeats(Yard city)
    {
        city.World.Picture.Hour = 13;
        city.World.Commands.Run("teleport -233 -520 0");
        city.Run(1);
        var (crowd, props) = (city.Find<PedestrianManager>(), city.Find<PDOManager>());
        var seated = crowd.Held.ToArray().Where(one => one.Place is { Seat: not null }).ToArray();
        var (guest, table) = seated.Select(one => (one, props.All.FirstOrDefault(prop => prop.IsShown && IsAt(prop, one.Place!.Seat!.Value.At))))
            .First(pair => pair.Item2 != null);
        using (city.World.Enter()) table!.MakeDynamic(PDOInteractionTypes.Any);
        city.Run(3);
        Assert.DoesNotContain(crowd.Held.ToArray(), one => one.Place?.Seat == guest.Place!.Seat);

        static bool IsAt(PseudoDynamicObject prop, Vector2 at) => Vector2.Distance(new(prop.GetInstancePosition().X, prop.GetInstancePosition().Z), at) < 0.1f;
    }

    /// <summary>At some of them he has to wait.</summary>
    private static void CheckCrossings(Yard city)
    {
        var (map, crossings) = (city.Find<RoadManager>().PedestrianMap, city.World.Scenes.FindComponent<FootCrossings>()!);
        int closed = Enumerable.Range(0, map.Count).Sum(i => map[i].LinkedPointIndexes.Count(link => !crossings.MayCross(map[i], map[link])));
        Assert.InRange(closed, 20, crossings.Count);
    }

    private void CheckLanternRow(Yard city)
    {
        var (crowd, people, scenes) = (city.Find<PedestrianManager>(), city.Find<NPCRegistry>(), city.Find<PseudoActivityManager>());
        city.World.Commands.Run("teleport 297.5 -23.9");
        city.Run(0.5);
        HashSet<int> known = [.. crowd.Held.ToArray().Select(one => one.GetInstanceID())];
        int first = known.Count, samples = 0, blocked = 0, atKerb = 0, least = int.MaxValue;
        city.Run(30, () =>
        {
            least = Math.Min(least, crowd.GetNpcCount() + people.Count + scenes.GetNpcCount());
            foreach (var one in crowd.Held)
            {
                samples++;
                atKerb += one.Controller.CurrentState == PedestrianController.State.WaitAtKerb ? 1 : 0;
                blocked += one.Controller.CurrentState is PedestrianController.State.WalkToNextPoint or PedestrianController.State.SetNewNextPoint
                    or PedestrianController.State.WaitAtKerb or PedestrianController.State.Linger ? 0 : 1;
                var head = one.GetInstancePosition() + Vector3.UnitY * 1.7f;
                if (!known.Add(one.GetInstanceID()) || one.Opacity < 0.2f || !city.Eye.IsInView(head)) continue;
                Assert.True(city.World.Physics.IsBlocked(city.Eye.Transform.Position, head, crowd.GroundLayerMask), $"Somebody popped up at {head}.");
            }
        });
        var looks = crowd.Held.ToArray().Select(one => one.Presenter.ModelHelperInstance.Figure).Select(figure => (figure.Model, figure.Outfit)).ToList();
        output.WriteLine($"{first} at first, {least} at least, {known.Count} in all, {looks.Distinct().Count()} of {looks.Count} looks, "
            + $"blocked {100f * blocked / samples:0.0} %, at a kerb {100f * atKerb / samples:0.0} %");
        Assert.InRange(least, city.Find<IQualityManager>().GetMaxNpcCount() - 5, int.MaxValue);
        Assert.InRange(looks.Distinct().Count(), looks.Count - 3, looks.Count);
        Assert.True(blocked < samples * 0.06);
        // The road before them may be free for a while.
        for (int second = 0; second < 60 && atKerb == 0; second++)
        {
            city.Run(1);
            foreach (var one in crowd.Held) atKerb += one.Controller.CurrentState == PedestrianController.State.WaitAtKerb ? 1 : 0;
        }

        Assert.True(atKerb > 0);
    }

    /// <summary>Faster than anybody sprints, from Lantern Row into the Masts, 18 metres at a time. Whoever is left behind is gone a second later.</summary>
    private static void CheckHaste(Yard city)
    {
        var crowd = city.Find<PedestrianManager>();
        int before = crowd.Held.Length;
        HashSet<int> behind = [];
        for (int leap = 1; leap <= 14; leap++)
        {
            city.World.Commands.Run(FormattableString.Invariant($"teleport {297 - 16 * leap} {-24 + 7 * leap}"));
            city.Run(1);
            Assert.All(crowd.Held.ToArray(), one => Assert.True(Vector3.Distance(one.GetInstancePosition(), city.Place) < 151 + 18));
            var far = crowd.Held.ToArray().Where(one => Vector3.Distance(one.GetInstancePosition(), city.Place) >= 151).Select(one => one.GetInstanceID()).ToHashSet();
            Assert.Empty(far.Intersect(behind));
            behind = far;
        }
        Assert.InRange(crowd.GetNpcCount(), before - 8, int.MaxValue);
    }

    /// <summary>
    /// Six seconds along Lantern Row, both ways; one ends before a wall. He does not leave the people behind, and nobody appears right before him.
    /// </summary>
    private void CheckSprint(Yard city)
    {
        const float fadeIn = 45;
        int seen = 0;
        var (crowd, startled) = (city.Find<PedestrianManager>(), city.Find<NPCRegistry>());
        var (spawner, camera) = (city.Find<PedestrianSpawner>(), city.Find<ICameraManager>());
        foreach (var (x, z, yaw) in ((float, float, float)[])[(309.4f, -24.8f, 5), (303, 47, 184)])
        {
            city.World.Commands.Run(FormattableString.Invariant($"teleport {x} {z} {yaw}"));
            city.Run(2);
            HashSet<int> known = [.. crowd.Held.ToArray().Select(one => one.GetInstanceID())];
            city.Hold("W+Shift", 6, () =>
            {
                using var _ = city.World.Enter();
                foreach (var npc in startled) known.Add(npc.Id);
                foreach (var one in crowd.Held)
                    if (known.Add(one.GetInstanceID()) && Vector3.Distance(one.GetInstancePosition(), city.Place) < fadeIn)
                        Assert.False(camera.Shows(one.GetInstancePosition() + Vector3.UnitY * 1.6f), $"Somebody popped up at {one.GetInstancePosition()}.");
            });
            output.WriteLine($"{spawner.InPicture} in the picture after a sprint towards {yaw} degrees");
            seen += spawner.InPicture;
        }
        Assert.InRange(seen, 13, int.MaxValue);
    }

    private void CheckTheHole(Yard city)
    {
        var (crowd, police, people) = (city.Find<PedestrianManager>(), city.Find<PoliceManager>(), city.Find<NPCRegistry>());
        city.World.Commands.Run("teleport 25 700");
        city.Run(3);
        var guards = crowd.Held.ToArray().Where(one => one.Status.IsGuard).ToDictionary(one => one.GetInstanceID(), one => one.GetInstancePosition());
        city.Run(3);
        output.WriteLine($"{guards.Count} guards");
        Assert.True(guards.Count >= 5 && police.CurrentCriminalStars() == 0);
        Assert.All(guards, guard => Assert.True((crowd.GetInstancePosition(guard.Key) - guard.Value).Flat().Length() < 0.01f));
        Assert.All(crowd.Held.ToArray(), one => Assert.True(Vector3.Distance(one.GetInstancePosition(), city.Place) < 151));

        city.World.Commands.Run("teleport 25 742");
        city.Run(0.3);
        Assert.Equal(1, police.CurrentCriminalStars());
        city.Run(0.5);
        Assert.All(guards, guard => Assert.Equal(Vector3.Distance(guard.Value, city.Place) < 60, people.Find(guard.Key) != null));

        city.Run(12);
        Assert.NotEmpty(police.Ghosts.All);
        // They are heard from afar, as long as they know where he is.
        int Sirens(Vector3 hero, bool isTrailFresh) => police.Ghosts.FindSirens(hero, isTrailFresh)[0].Positions.Count;
        var nowhere = city.Place + Vector3.UnitY * 1000;
        Assert.Equal((police.Ghosts.All.Count, 0), (Sirens(nowhere, isTrailFresh: true), Sirens(nowhere, isTrailFresh: false)));
        city.World.Commands.Run("stars reset");
        Assert.Empty(police.Ghosts.All);
    }

    private void CheckQuarters(Yard city)
    {
        var crowd = city.Find<PedestrianManager>();
        foreach (var (quarter, x, z, yaw, local) in Quarters)
        {
            city.World.Commands.Run(FormattableString.Invariant($"teleport {x} {z} {yaw}"));
            city.Run(2);
            var (all, eye) = (crowd.Held.ToArray(), city.Eye);
            int seen = all.Select(one => one.GetInstancePosition() + Vector3.UnitY * 1.6f).Count(head => Vector3.Distance(head, city.Place) < 60
                && eye.IsInView(head) && !city.World.Physics.IsBlocked(eye.Transform.Position, head, crowd.GroundLayerMask));
            int locals = all.Count(one => one.Status.NPCInfo.GetName() == local);
            output.WriteLine($"{quarter}: {seen} in the picture, {all.Count(one => one.IsStanding)} stand about, {locals} {local}");
            Assert.True(seen >= 5 && locals >= 2, quarter);
        }
    }
}
