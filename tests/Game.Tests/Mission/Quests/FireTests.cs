/*
 * Plays a quest of two fires in a test yard and checks how water, the quest timer and the score
 * hang together. The test puts the hero at the origin, begins the quest from task text and works
 * through the Water helpers below, which read the timer, find the burning fire and hit it. The
 * fires burn one after the other, so the burning one has to be looked up again once the last is
 * out.
 */
using System.Numerics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Quest.Fires;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Quests;

public sealed class FireTests
{
    [Fact]
    public void Twenty_hits_of_water_put_a_fire_out_and_the_next_gives_time_by_its_distance()
    {
        using var yard = Yard.WithQuests();
        yard.Put(0, 0, 0);
        var ends = yard.Ends();
        yard.Begin("""
            { 'task': 'ExtinctionFireTask', 'fireTasks': [{ 'spawnPrefab': 'city/crate', 'at': [0, 0, 60] }, { 'spawnPrefab': 'city/crate', 'at': [20, 0, 0] }] },
            { 'task': 'EmptyWaitTask' }
            """);
        float left = yard.TimeLeft();
        Assert.Equal(22, left, 0.2);
        var fire = yard.Fire();
        // The nearer fire, 20 away against 60, burns first although it is listed second.
        Assert.Equal(new Vector3(20, 0, 0), fire.GetInstancePosition());
        yard.Douse(fire, 30, DamageType.Bullet);
        Assert.Equal(FireHittable.MaxHealth, fire.CurrentHealth);
        // Each hit does 1 damage, so 19 leave it burning and the twentieth ends it.
        yard.Douse(fire, 19, DamageType.Water);
        Assert.False(fire.IsCompleted);
        yard.Douse(fire, 1, DamageType.Water);
        Assert.True(fire.IsCompleted);

        yard.Run(0.1);
        Assert.Equal(left + 26, yard.TimeLeft(), 0.3);
        yard.Douse(yard.Fire(), 20, DamageType.Water);
        yard.Run(0.1);
        // 22 and 26 seconds make 48, less what the two short runs have used up.
        Assert.Equal(47, yard.Quests.Helpers.ScoreHelper.Score);
        Assert.False(yard.Quests.Helpers.TimerHelper.IsTimerActive());
        yard.Run(3);
        Assert.Equal([true], ends);
    }
}

file static class Water
{
    extension(Yard yard)
    {
        public float TimeLeft() => yard.Quests.Helpers.TimerHelper.GetQuestTimer(out float left) ? left : 0;

        /// <summary>The one that burns.</summary>
        public FireHittable Fire() => yard.World.Scenes.All.SelectMany(scene => scene.Roots).Where(thing => thing.IsActiveInTree)
            .Select(thing => thing.Find<FireHittable>()).OfType<FireHittable>().Single(fire => !fire.IsCompleted);

        public void Douse(FireHittable fire, int times, DamageType with)
        {
            for (int i = 0; i < times; i++)
                yard.In(() => yard.Find<IUniversalDialer>().Dial<IHitReceiverManager>(fire.ID).Hit(new() { OwnerId = fire.ID, DamageType = with, Damage = 1 }));
        }
    }
}
