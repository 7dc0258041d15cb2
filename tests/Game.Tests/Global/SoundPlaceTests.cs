/*
 * Checks that of several places with the same siren the manager plays the closest one, and how
 * loud it is over time. Two Point proxies stand in for the player manager and the sound service:
 * one supplies the hero's position, the other records place, volume and starts. Both are
 * registered before the scene begins, then the test moves hero or sirens, steps the world and
 * reads the recording proxy.
 */
using System.Numerics;
using System.Reflection;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Location.Sounds;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Tests.Global;

public sealed class SoundPlaceTests
{
    [Fact]
    public void Of_all_sirens_only_the_nearest_is_heard()
    {
        using var test = new TestWorld();
        // The created proxies implement the interface and derive from Point, so the casts below
        // reach their recorded state.
        var (player, sound) = (DispatchProxy.Create<IPlayerManager, Point>(), DispatchProxy.Create<ISoundManager, Point>());
        var (hero, siren) = ((Point)player, (Point)sound);
        Sirens traffic = new() { Places = { new(10, 0, 0) } }, police = new() { Places = { new(3, 0, 0) } };
        test.World.Companion<Mocks>().Add(player);
        test.World.Companion<Mocks>().Add(sound);
        test.Begin(scene =>
        {
            scene.AddObject("Traffic").Add(traffic);
            scene.AddObject("Police").Add(police);
            scene.AddObject("Places").Add(new SoundBehaviourManager());
        }, new() { IsTestContext = true });
        test.Step(15);
        Assert.Equal((new Vector3(3, 0, 0), 1), (siren.Place, siren.Volume));
        // One that stays close is not the loudest thing for good.
        test.Step(1000);
        // Down from 1 to the LastingVolume that Sirens declares.
        Assert.Equal(0.6f, siren.Volume, 3);
        // From 9 the police siren is 6 away and the other 1. The sound has to move there within
        // one step, and Starts stays 1 because it is not started again.
        hero.Place = new(9, 0, 0);
        test.Step();
        Assert.Equal((new Vector3(10, 0, 0), 1), (siren.Place, siren.Starts));
        // His own leaves room for his radio.
        Assert.InRange(siren.Volume, 0.3f, 0.5f);
        // At a hundred kilometres an hour it stays his own between two looks around.
        test.Step(60);
        traffic.Places.Clear();
        for (int step = 0; step < 60; step++)
        {
            hero.Place += new Vector3(0, 0, 0.5f);
            police.Places[0] = hero.Place.Value;
            test.Step();
            // The first 31 steps are left for the volume to settle at OwnVolume.
            if (step > 30) Assert.Equal(0.3f, siren.Volume);
        }
        police.Places.Clear();
        test.Step(12);
        Assert.Null(siren.Place);
    }

    /// <summary>A player who only stands somewhere, or a sound service with room for one sound.</summary>
    public class Point : DispatchProxy
    {
        public Vector3? Place { get; set; }
        public int Starts { get; private set; }
        public float Volume { get; private set; }

        /// <summary>
        /// Answers calls of both interfaces by method name. Calls not singled out are taken to
        /// carry a position as their second argument, as Play does.
        /// </summary>
        protected override object? Invoke(MethodInfo? targetMethod, object?[]? args)
        {
            string name = targetMethod!.Name;
            if (name == nameof(IPlayerManager.GetPlayerPosition)) return Place ?? Vector3.Zero;
            if (name == nameof(ISoundManager.IsPlaying)) return Place != null;
            if (name == nameof(ISoundManager.SetPitch)) return null;
            if (name == nameof(ISoundManager.SetVolume))
            {
                Volume = (float)args![1]!;
                return null;
            }
            Place = name is nameof(ISoundManager.Stop) or nameof(ISoundManager.CrossfadeTo) ? null : (Vector3)args![1]!;
            // Play returns the count of starts as its handle; other methods that return int get
            // -1.
            return name == nameof(ISoundManager.Play) ? ++Starts : targetMethod.ReturnType == typeof(int) ? -1 : null;
        }
    }

    [Singleton]
    private sealed class Sirens : Component, ISoundBehaviourHolder
    {
        /// <summary>
        /// Handed out as the list itself, so changes made by the test are seen at the manager's
        /// next look.
        /// </summary>
        public List<Vector3> Places { get; } = [];

        /// <summary>
        /// Both instances name the same sound, which is what makes them compete for it.
        /// </summary>
        public IReadOnlyList<SoundPlaces> GetInfoForSoundBehaviours()
            => [new("Car/CopSiren", SoundBehaviourType.Closest, Places, OwnVolume: 0.3f, LastingVolume: 0.6f)];
    }
}
