using Halyard.Engine;

namespace Halyard.Game.Common;

/// <summary>
/// All physics layers of the game, their collision matrix, and the masks of queries. A mask lists what it includes, never what it leaves out, so a
/// new layer collides with nothing and is found by nothing until it is entered here.
/// </summary>
public static class MissionLayers
{
    /// <summary>Static geometry such as houses and walls; also plain trigger zones.</summary>
    public const string Default = Layers.Default;

    /// <summary>Streets and open land.</summary>
    public const string Terrain = "Terrain";

    /// <summary>Bridges, piers, tunnels and the viaduct.</summary>
    public const string Deck = "Deck";

    /// <summary>Canopies, balconies and signs, which are part of a house but become see-through before the camera.</summary>
    public const string Ledge = "Ledge";

    /// <summary>Benches, crates, stalls and the like. They stand as firmly as a house, but become see-through before the camera.</summary>
    public const string Furniture = "Furniture";

    /// <summary>Poles, wires and leaves: they stop a body, but hide nobody.</summary>
    public const string Thin = "Thin";

    /// <summary>Street props that can be knocked about.</summary>
    public const string Prop = "Prop";

    /// <summary>Loose pieces, which wheels ignore.</summary>
    public const string Debris = "IgnoreWheelController";

    public const string Vehicle = "Vehicle";

    /// <summary>Colliders that collide with nothing, only for queries of free space.</summary>
    public const string NoCollision = "NoCollision";

    public const string Player = "PlayerCharacter";
    public const string People = "Default-IgnoreCameraCollision";

    /// <summary>Limbs of ragdolls.</summary>
    public const string Ragdoll = "Ragdoll";

    /// <summary>Lifting balloons, which only shots and rockets hit.</summary>
    public const string Balloon = "Balloon";

    /// <summary>Rockets and grenades in flight.</summary>
    public const string Projectile = "Projectile";

    public const string Pickup = "Pickup";

    /// <summary>Unseen walls at the end of a place, which hold back whoever moves and nothing else.</summary>
    public const string Limit = "Limit";

    /// <summary>Triggers with an id, by which people, vehicles and props are found.</summary>
    public const string Sources = "Sources";

    /// <summary>Triggers that detect <see cref="Sources"/>, such as the reach of a fist.</summary>
    public const string CollisionSensor = "CollisionSensor";

    /// <summary>Triggers with which drivers detect obstacles.</summary>
    public const string TrafficSensor = "TrafficSensor";

    /// <summary>Stop lines at red lights, which only drivers detect.</summary>
    public const string TrafficStop = "TrafficStop";

    /// <summary>Signs and lights in the world that only the player sees, and no picture that he takes.</summary>
    public const string Marker = "Marker";

    /// <summary>Models for a menu's camera.</summary>
    public const string UI = "UI";

    /// <summary>Things that only the map's camera draws.</summary>
    public const string Map = "Map";

    private static readonly string[] Scenery = [Default, Terrain, Deck, Ledge, Furniture, Thin];
    private static readonly string[] Solid = [.. Scenery, Prop, Vehicle];
    private static readonly string[] Alive = [Player, People, Ragdoll];

    /// <summary>The collision matrix, for contacts and triggers alike. A pair collides if either row names it.</summary>
    private static readonly (string Layer, string[] Meets)[] Matrix =
    [
        (Default, Scenery), (Terrain, Scenery), (Deck, Scenery), (Ledge, Scenery), (Furniture, Scenery), (Thin, Scenery),
        (Prop, Solid),
        (Debris, [.. Solid, Debris]),
        (Vehicle, Solid),
        (NoCollision, []),
        (Player, [.. Solid, .. Alive]),
        (People, [.. Solid, .. Alive]),
        (Ragdoll, [.. Solid, .. Alive]),
        (Projectile, [.. Solid, .. Alive, Balloon]),
        (Balloon, []),
        (Pickup, [.. Solid, Player, Ragdoll]),
        (Limit, [Vehicle, .. Alive]),
        (Sources, []),
        (CollisionSensor, [Sources]),
        (TrafficSensor, [Prop, Vehicle, .. Alive, TrafficStop]),
        (TrafficStop, []),
        (Marker, []),
        (UI, []),
        (Map, []),
    ];

    /// <summary>Registers the layers and their matrix in a new world.</summary>
    public static void AddTo(World world)
    {
        var layers = world.Layers;
        foreach (var (layer, _) in Matrix)
            if (layer != Default) layers.Define(layer);
        for (int a = 0; a < Layers.Count; a++)
            for (int b = a; b < Layers.Count; b++) world.Physics.SetCollides(a, b, false);
        foreach (var (layer, meets) in Matrix)
            foreach (string other in meets) world.Physics.SetCollides(layers[layer], layers[other], true);
    }

    /// <summary>Everything that a person can stand on.</summary>
    public static LayerMask Ground(Layers layers) => layers.Mask(Solid);

    /// <summary>Static ground, without vehicles and props.</summary>
    public static LayerMask FixedGround(Layers layers) => Structures(layers) | layers.Mask(Furniture);

    /// <summary>Everything that no vehicle moves: static ground, and trunks, poles and fences.</summary>
    public static LayerMask Fixed(Layers layers) => layers.Mask(Scenery);

    /// <summary>Houses, streets, open land and bridges, without what stands about.</summary>
    public static LayerMask Structures(Layers layers) => layers.Mask(Default, Terrain, Deck, Ledge);

    /// <summary>Streets, open land and bridges, without houses and what stands about.</summary>
    public static LayerMask Land(Layers layers) => layers.Mask(Terrain, Deck);

    /// <summary>Everything that a person has to walk around.</summary>
    public static LayerMask Obstacles(Layers layers) => Ground(layers) | layers.Mask(People);

    /// <summary>People, standing or lying, and vehicles.</summary>
    public static LayerMask Moving(Layers layers) => Living(layers) | layers.Mask(Vehicle);

    /// <summary>Everything that a kick can move.</summary>
    public static LayerMask Kickable(Layers layers) => layers.Mask(Prop, Debris, Vehicle, People, Ragdoll);

    /// <summary>Everything that the camera avoids. Ledges, furniture, vehicles and trees are not among it: they become see-through.</summary>
    public static LayerMask CameraObstacles(Layers layers) => layers.Mask(Default, Terrain, Deck);

    /// <summary>Everything that the hero's shots can hit.</summary>
    public static LayerMask Shootable(Layers layers) => Ground(layers) | layers.Mask(Debris, People, Ragdoll, Balloon);

    /// <summary>Everything that the shots of others can hit, including the hero.</summary>
    public static LayerMask EnemyShootable(Layers layers) => Shootable(layers) | layers.Mask(Player);

    /// <summary>Everything that an explosion affects.</summary>
    public static LayerMask Blast(Layers layers) => EnemyShootable(layers);

    /// <summary>Everything that blocks a line of sight and gives cover from an explosion. People and poles do not.</summary>
    public static LayerMask Cover(Layers layers) => FixedGround(layers) | layers.Mask(Vehicle);

    /// <summary>Everything that a wheel can stand on.</summary>
    public static LayerMask WheelGround(Layers layers) => Ground(layers);

    /// <summary>Everything that blocks a vehicle's spawn position. The road is not among it.</summary>
    public static LayerMask FreeSpace(Layers layers) => Obstructions(layers) | layers.Mask(Debris, NoCollision, CollisionSensor);

    /// <summary>The hero and everybody else, whether he stands or lies.</summary>
    public static LayerMask Living(Layers layers) => layers.Mask(Alive);

    /// <summary>Everything that blocks getting out on one side.</summary>
    public static LayerMask ExitObstacles(Layers layers) => Obstacles(layers) | layers.Mask(Debris);

    /// <summary>Everything that a driver brakes for or steers round: not the road, and no ramp.</summary>
    public static LayerMask TrafficObstacles(Layers layers) => Obstructions(layers) | layers.Mask(TrafficStop);

    /// <summary>The same without red lights: for drivers who ignore them, and for walkers.</summary>
    public static LayerMask Obstructions(Layers layers) => layers.Mask(Default, Ledge, Furniture, Thin, Prop) | Moving(layers);
}
