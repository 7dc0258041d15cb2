/*
 * Plays a street scene in answer to a script's key. The key picks either the podium car or the
 * first plan in the scene file whose timeline has that name; the plan builds its stage below this
 * object, and the manager stages it. The caller gets a view of the scene that counts as gone once
 * the car or the timeline has stopped.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Scripting;
using Halyard.Game.Mission.Things.Props;

namespace Halyard.Game.Mission.Activity.Streets;

/// <summary>Adds street scenes to play scripts: "cheat spawn streets/heavy-loaf" plays one in front of the hero.</summary>
[Singleton]
internal sealed class StreetScripting : Component, ISpawnKind
{
    [Inject] private PseudoActivityManager manager = null!;
    [Inject] private PDOManager props = null!;

    public ISpawned? TrySpawn(string key, Vector3 place, Quaternion rotation)
    {
        if (key == "Podium")
        {
            var podium = (PodiumVehicleActivity)new StreetScenePlan("", default, []) { Room = 0, Podium = new("Vehicle/Car/LuxuryA") }.Build(Object, place, rotation);
            manager.Stage(podium);
            return new Spawned(podium, () => podium.HasCar);
        }
        if (Array.Find(StreetScenePlan.Read(World.Content, new(StreetScenePlan.File)), plan => plan.Timeline == key) is not { } plan) return null;
        rotation = Rotations.Yaw(180) * rotation;
        // The props go up before the scene is staged, because it looks them up by place once and
        // keeps what it found.
        props.Take([.. plan.PlaceProps(place, rotation)]);
        // With an approach of 0 the hero's presence alone does not end it.
        var scene = (TimelinePseudoActivity)(plan with { Approach = 0 }).Build(Object, place, rotation);
        manager.Stage(scene);
        return new Spawned(scene, () => scene.Player.IsPlaying);
    }

    private sealed class Spawned(PseudoActivity scene, Func<bool> isPlaying) : ISpawned
    {
        public bool IsGone => !isPlaying();
        public Vector3 Centre => scene.Transform.Position + Vector3.UnitY;
        public float Health => scene.GetNpcCount();
        public string State => IsGone ? "Over" : "Playing";
    }
}
