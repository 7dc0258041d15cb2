using Halyard.Engine;

namespace Halyard.Game.Common;

/// <summary>Layers by which things of a mission are told apart in collisions and queries.</summary>
public static class MissionLayers
{
    public const string Player = "Player";
    public const string People = "People";

    /// <summary>Limbs of somebody who lies.</summary>
    public const string Ragdoll = "Ragdoll";

    /// <summary>Poles, wires and leaves: they stop a body, but hide nobody.</summary>
    public const string Thin = "Thin";

    public const string Sources = "Sources";
    public const string CollisionSensor = "CollisionSensor";

    /// <summary>All that carries a person.</summary>
    public static LayerMask Ground(Layers layers) => ~layers.Mask(Player, People, Ragdoll, Sources, CollisionSensor);

    /// <summary>All that a person has to walk around.</summary>
    public static LayerMask Obstacles(Layers layers) => Ground(layers) | layers.Mask(People);

    /// <summary>All that hides somebody from the camera.</summary>
    public static LayerMask CameraObstacles(Layers layers) => Ground(layers) & ~layers.Mask(Thin);

    /// <summary>All that a shot can hit.</summary>
    public static LayerMask Shootable(Layers layers) => ~layers.Mask(Player, Sources, CollisionSensor);
}
