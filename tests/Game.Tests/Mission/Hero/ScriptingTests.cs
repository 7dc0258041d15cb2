/*
 * Checks the script commands and reports that other tests lean on, with a spawned subject that the
 * test itself supplies. Scarecrows is both the kind that answers "spawn" and the thing spawned, so
 * the test can compare its Centre with the report and remove it by a flag.
 */
using System.Numerics;
using Halyard.Engine.Development;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Tests.Mission.Hero;

public sealed class ScriptingTests
{
    private sealed class Scarecrows : Component, ISpawnKind, ISpawned
    {
        public bool IsGone { get; set; }
        public Vector3 Centre { get; private set; }
        public float Health => 7;
        public string State => "Standing";

        public ISpawned? TrySpawn(string key, Vector3 place, Quaternion rotation)
        {
            // Centre moves even for a key that is refused; the next accepted spawn overwrites it.
            Centre = place + Vector3.UnitY * 3;
            return key == "Scarecrow" ? this : null;
        }
    }

    [Fact]
    public void What_a_subject_spawns_can_be_aimed_at_gone_to_and_read_in_the_state()
    {
        var scarecrows = new Scarecrows();
        using var yard = new Yard(neighbours: scarecrows);
        yard.Put(60, 0.05f, -60, yaw: 90);
        Assert.Throws<CommandException>(() => yard.World.Commands.Run("spawn Nothing"));
        yard.World.Commands.Run("spawn Scarecrow 12");
        // He stands at x 60 and faces +X, so 12 m ahead is 72; the 3 is the height that TrySpawn
        // adds.
        Assert.Equal("[72,3,-60]", Spawned()!["position"]!.ToJsonString());

        yard.Look(150, -20, 0.3);
        yard.Act("aim spawned");
        var ray = yard.Find<ICameraManager>().GetShootRay();
        Assert.InRange(Vectors.Angle(ray.Direction, scarecrows.Centre - ray.Origin), 0, 0.6f);

        Assert.Contains("m short", Assert.Throws<CommandException>(() => yard.Act("go 60 -20 0.5")).Message);
        yard.Act("go spawned 10");
        Assert.InRange((double)Spawned()!["distance"]!, 0, 1.3);
        // The walk must also let go of its keys, or he would still be moving after this second.
        yard.Run(1);
        Assert.InRange(yard.Speed, 0, 0.1f);

        // The component stays in the scene; the flag alone must empty the report's entry.
        scarecrows.IsGone = true;
        Assert.Null(Spawned());

        System.Text.Json.Nodes.JsonNode? Spawned() => yard.World.Report.Take()["spawned"];
    }

    [Fact]
    public void No_vehicle_appears_where_the_hero_stands_and_no_layer_is_made_by_a_slip()
    {
        using var yard = new Yard();
        yard.Put(60, 0.05f, -60);
        using var _ = yard.World.Enter();
        // The first box is around the hero himself, the second 6 m beside him.
        Assert.False(VehicleUtils.IsSpaceFree(new(60, 1.2f, -60), Quaternion.Identity, Vector3.One));
        Assert.True(VehicleUtils.IsSpaceFree(new(66, 1.2f, -60), Quaternion.Identity, Vector3.One));
        Assert.Throws<ArgumentException>(() => yard.World.Layers["Terain"]);
    }
}
