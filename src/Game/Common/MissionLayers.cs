using Halyard.Engine;

namespace Halyard.Game.Common;

/// <summary>
/// All physics layers of the game, their collision matrix, and the masks of queries. A mask names what it holds, never what it leaves out,
/// so a new layer touches nothing and is seen by nothing until it is entered here.
/// </summary>
public static class MissionLayers
{
    /// <summary>Houses, walls and whatever else stands for good; also plain trigger zones.</summary>
    public const string Default = Layers.Default;

    /// <summary>Streets and open land.</summary>
    public const string Terrain = "Terrain";

    /// <summary>Bridges, piers, tunnels and the viaduct: built, but driven on.</summary>
    public const string Deck = "Deck";

    /// <summary>Poles, wires and leaves: they stop a body, but hide nobody.</summary>
    public const string Thin = "Thin";

    /// <summary>Things of the street that can be knocked about.</summary>
    public const string Prop = "Prop";

    /// <summary>Loose pieces, which no wheel rides up on.</summary>
    public const string Debris = "IgnoreWheelController";

    public const string Vehicle = "Vehicle";

    /// <summary>Takes up room, but touches nothing.</summary>
    public const string NoCollision = "NoCollision";

    public const string Player = "PlayerCharacter";
    public const string People = "Default-IgnoreCameraCollision";

    /// <summary>Limbs of somebody who lies.</summary>
    public const string Ragdoll = "Ragdoll";

    /// <summary>Lifting balloons: shots and rockets meet them, and nothing else.</summary>
    public const string Balloon = "Balloon";

    /// <summary>Rockets and grenades in flight.</summary>
    public const string Projectile = "Projectile";

    public const string Pickup = "Pickup";

    /// <summary>Triggers by which people, vehicles and props are found with their ids.</summary>
    public const string Sources = "Sources";

    /// <summary>Triggers that look for <see cref="Sources"/>, such as the reach of a fist.</summary>
    public const string CollisionSensor = "CollisionSensor";

    /// <summary>Triggers with which drivers look ahead.</summary>
    public const string TrafficSensor = "TrafficSensor";

    /// <summary>The line before a red light, which only drivers notice.</summary>
    public const string TrafficStop = "TrafficStop";

    /// <summary>Models that a menu's camera shows.</summary>
    public const string UI = "UI";

    /// <summary>What only the map's camera sees.</summary>
    public const string Map = "Map";

    private static readonly string[] Scenery = [Default, Terrain, Deck, Thin];
    private static readonly string[] Solid = [.. Scenery, Prop, Vehicle];
    private static readonly string[] Alive = [Player, People, Ragdoll];

    /// <summary>The collision matrix, for contacts and triggers alike. A pair that is named in either row meets; no other does.</summary>
    private static readonly (string Layer, string[] Meets)[] Matrix =
    [
        (Default, Scenery), (Terrain, Scenery), (Deck, Scenery), (Thin, Scenery),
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
        (Sources, []),
        (CollisionSensor, [Sources]),
        (TrafficSensor, [Prop, Vehicle, .. Alive, TrafficStop]),
        (TrafficStop, []),
        (UI, []),
        (Map, []),
    ];

    /// <summary>Gives a new world the layers and their matrix.</summary>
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

    /// <summary>All that carries a person.</summary>
    public static LayerMask Ground(Layers layers) => layers.Mask(Solid);

    /// <summary>The ground that stays where it is, without vehicles and props.</summary>
    public static LayerMask FixedGround(Layers layers) => layers.Mask(Default, Terrain, Deck);

    /// <summary>All that a person has to walk around.</summary>
    public static LayerMask Obstacles(Layers layers) => Ground(layers) | layers.Mask(People);

    /// <summary>All that comes and goes: people, standing or lying, and vehicles.</summary>
    public static LayerMask Moving(Layers layers) => layers.Mask(Alive) | layers.Mask(Vehicle);

    /// <summary>All that a kick can move.</summary>
    public static LayerMask Kickable(Layers layers) => layers.Mask(Prop, Debris, Vehicle, People, Ragdoll);

    /// <summary>All that hides somebody from the camera.</summary>
    public static LayerMask CameraObstacles(Layers layers) => layers.Mask(Default, Terrain, Deck, Vehicle);

    /// <summary>All that the hero's shots can hit.</summary>
    public static LayerMask Shootable(Layers layers) => Ground(layers) | layers.Mask(Debris, People, Ragdoll, Balloon);

    /// <summary>All that the shots of others can hit: the hero as well.</summary>
    public static LayerMask EnemyShootable(Layers layers) => Shootable(layers) | layers.Mask(Player);

    /// <summary>All that an explosion hurts or throws.</summary>
    public static LayerMask Blast(Layers layers) => EnemyShootable(layers);

    /// <summary>All that shelters from a blast. People and poles do not.</summary>
    public static LayerMask Cover(Layers layers) => CameraObstacles(layers);

    /// <summary>All that carries a wheel.</summary>
    public static LayerMask WheelGround(Layers layers) => Ground(layers);

    /// <summary>All that must not be where a vehicle appears. The road that it stands on is not among it.</summary>
    public static LayerMask FreeSpace(Layers layers)
        => layers.Mask(Default, Thin, Prop, Debris, Vehicle, NoCollision, CollisionSensor) | layers.Mask(Alive);

    /// <summary>All that keeps somebody from getting out on that side.</summary>
    public static LayerMask ExitObstacles(Layers layers) => Obstacles(layers) | layers.Mask(Debris);

    /// <summary>All that a driver brakes for or steers round: not the road, and no ramp.</summary>
    public static LayerMask TrafficObstacles(Layers layers) => Obstructions(layers) | layers.Mask(TrafficStop);

    /// <summary>The same for a driver who heeds no red light.</summary>
    public static LayerMask Obstructions(Layers layers) => layers.Mask(Default, Thin, Prop, Vehicle) | layers.Mask(Alive);
}
