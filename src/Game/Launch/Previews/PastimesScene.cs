/*
 * Builds the two blueprints of a test square: Mission takes over the global game scene, and
 * Location lays out the floor, the places, a cash machine, a treadmill and a jail cell. The
 * standpoints of the cash machine and the treadmill are shared constants, so that what is seen and
 * what is played stay together. The cell is built before the map places, because the prison's
 * place needs its transform.
 */
using System.Numerics;
using Halyard.City.Look.Landmarks.Bunks;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;
using Halyard.Game.Common;
using Halyard.Game.Mission.Activity.MiniGames.CashMachine;
using Halyard.Game.Mission.Activity.MiniGames.Jail;
using Halyard.Game.Mission.Activity.MiniGames.Treadmill;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Things.Props;

namespace Halyard.Game.Launch.Previews;

/// <summary>A square with all mini-games of the street. The hero arrives in the middle.</summary>
internal static class PastimesScene
{
    private static readonly Vector4 Paving = new(0.42f, 0.40f, 0.37f, 1);

    /// <summary>
    /// The quaternion (0, 1, 0, 0) is a half turn about the y axis, so the cash machine faces
    /// opposite to the treadmill, which is not turned.
    /// </summary>
    private static readonly Standpoint CashMachine = new(new(0, 0, 8), new(0, 1, 0, 0)), Treadmill = new(new(8, 0, 0), Quaternion.Identity);

    public static SceneBlueprint Mission => new("PastimesMission", GlobalGameScene.Build);

    public static SceneBlueprint Location => new("PastimesLocation", scene =>
    {
        scene.AddObject("Surroundings").Add(new Surroundings { Places = [new(0, 4, 0)] });
        var floor = scene.AddObject("Floor");
        floor.Layer = scene.World.Layers[MissionLayers.Terrain];
        floor.Add(new ModelRenderer { Model = Shapes.Box("Floor", new(new(-60, -2, -60), new(60, 0, 60)),
            new Material { Name = "Paving", Colour = Paving, Roughness = 0.8f }) });
        // Centre -1 and height 2 put the top at y = 0, level with the visible floor.
        floor.Add(new BoxCollider { Centre = new(0, -1, 0), Size = new(120, 2, 120) });
        var start = scene.AddObject("Start").Transform;
        start.Position = new(0, 0.05f, 0);
        var cell = AddCell(scene);
        // Every place type needs an entry here: the prison leads to the cell, and all others share
        // the start in the middle.
        scene.AddObject("Places").Add(new MapPlacesHelper
        {
            Places = [.. Enum.GetValues<PlaceType>().Select(type => type == PlaceType.Prison ? new MapPlace(type, "The Brig", cell) : new(type, $"{type}", start))],
        });

        // The prop gets its matrix from the same standpoint as the mini-game below. Rotation comes
        // before translation, since the other order would swing the position around the origin.
        scene.AddObject("Props").Add(new PDOHelper
        {
            PseudoDynObjects = [new(new("Prop/CashMachine"), Matrix4x4.CreateFromQuaternion(CashMachine.Rotation) * Matrix4x4.CreateTranslation(CashMachine.Position))],
        });
        AtmObject.AddTo(scene.AddObject("Cash machine"), CashMachine);
        var treadmill = scene.AddObject("Treadmill");
        treadmill.Add(new ModelRenderer { Model = scene.World.Models.Get("city/treadmill") });
        // The belt is a low step, from the ground to 0.16 m; the next collider is the upright
        // console, 1.2 m high at the +z end.
        treadmill.Add(new BoxCollider { Centre = new(0, 0.08f, -0.1f), Size = new(0.78f, 0.16f, 1.92f) });
        treadmill.Add(new BoxCollider { Centre = new(0, 0.6f, 0.82f), Size = new(0.7f, 1.2f, 0.3f) });
        TreadmillObject.AddTo(treadmill, Treadmill);
    });

    /// <summary>A cell as large as the one in the Brig, and open above.</summary>
    private static Transform AddCell(Scene scene)
    {
        var floor = scene.AddObject("Cell").Transform;
        floor.Place(new(-12, 0.05f, 0), Rotations.Yaw(90));
        // Each wall's centre lies half a wall outside the room, so that its inner face falls on
        // the room's edge and the full room stays free. The back wall is two thicknesses wider, to
        // close the corners. The side at +z gets no wall, because the bars go there.
        var (room, wall) = (BrigCell.Room, 0.4f);
        (Vector3 Middle, Vector3 Size)[] walls =
        [
            (new(0, room.Y / 2, -(room.Z + wall) / 2), new(room.X + 2 * wall, room.Y, wall)),
            (new((room.X + wall) / 2, room.Y / 2, 0), new(wall, room.Y, room.Z)), (new(-(room.X + wall) / 2, room.Y / 2, 0), new(wall, room.Y, room.Z)),
        ];
        foreach (var (middle, size) in walls)
        {
            // As children with local positions, the walls follow the quarter turn of the cell's
            // floor.
            var block = floor.Object.AddChild("Wall");
            block.Transform.LocalPosition = middle;
            block.Add(new ModelRenderer { Model = Shapes.Box("Wall", new(-size / 2, size / 2), new Material { Name = "Stone", Colour = Paving, Roughness = 0.8f }) });
            block.Add(new BoxCollider { Size = size });
        }
        JailEscapeObject.AddTo(scene.AddObject("Bars"), Standpoint.Of(floor), BrigCell.ToBars, BrigCell.BarsSize);
        return floor;
    }
}
