using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Mission.Activity.Streets;

/// <summary>Street scenes in play scripts: "cheat spawn streets/heavy-loaf" plays one before the hero, who sees it as from the street and may come near.</summary>
[Singleton]
internal sealed class StreetScripting : Component, ISpawnKind
{
    [Inject] private PseudoActivityManager manager = null!;

    public ISpawned? TrySpawn(string key, Vector3 place, Quaternion rotation)
    {
        if (Array.Find(StreetScenePlan.Read(World.Content, new(StreetScenePlan.File)), plan => plan.Timeline == key) is not { } plan) return null;
        var scene = (plan with { Approach = 0 }).Build(Object, place, Rotations.Yaw(180) * rotation);
        manager.Stage(scene);
        return new Spawned(scene);
    }

    private sealed class Spawned(TimelinePseudoActivity scene) : ISpawned
    {
        public bool IsGone => !scene.Player.IsPlaying;
        public Vector3 Centre => scene.Transform.Position + Vector3.UnitY;
        public float Health => scene.GetNpcCount();
        public string State => IsGone ? "Over" : "Playing";
    }
}
