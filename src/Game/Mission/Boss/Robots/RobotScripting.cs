/*
 * Turns a key into a robot or a car through ITransformerManager, and returns a handle that looks
 * him up by id whenever it is asked. The handle holds no body, so it stays valid while he changes
 * shape.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Mission.Boss;

/// <summary>Adds robots to "cheat spawn". With "+Vehicle" behind his key one comes as a car.</summary>
[Singleton]
internal sealed class RobotScripting : Component, ISpawnKind
{
    private const string AsVehicle = "+Vehicle";

    [Inject] private ITransformerManager transformerManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    public ISpawned? TrySpawn(string key, Vector3 place, Quaternion rotation)
    {
        // A key that loses its suffix here differs from name, and that difference asks for the car
        // below: "Key+Vehicle" becomes "Key".
        string name = key.Replace(AsVehicle, "");
        if (databaseManager.FindInfo<TransformerInfo>(name) == null) return null;
        rotation = Rotations.Yaw(180) * rotation;
        return new Spawned(transformerManager, key != name ? transformerManager.SpawnTransformVehicle(new(name), place, rotation)
            : transformerManager.SpawnTransformRobot(new(name), place, rotation), place);
    }

    private sealed class Spawned(ITransformerManager robots, int id, Vector3 place) : ISpawned
    {
        public bool IsGone => !robots.IsTransformer(id);
        /// <summary>
        /// Without a target transform, as when he drives, this stays at the place where he was
        /// spawned.
        /// </summary>
        public Vector3 Centre => (robots.GetTargetTransform(id)?.Position ?? place) + Vector3.UnitY * 1.5f;
        public float Health => 0;
        public string State => robots.GetTargetTransform(id) == null ? "Vehicle" : "Robot";
    }
}
