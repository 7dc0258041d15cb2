using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Global.Shop.Preview;

/// <summary>Builds the shop's set: a stretch of the street behind the menu, with parked cars, passers-by and gulls. It runs along x.</summary>
internal static class PreviewStreet
{
    private const float From = -112, To = 32, Middle = 7;

    private static readonly string[] Cars =
        ["vehicles/sedan_a", "vehicles/taxi", "vehicles/van", "vehicles/sedan_c", "vehicles/coupe_a", "vehicles/offroad"];

    private static readonly string[] People =
        ["people/skin_type_civilian_m_v1", "people/skin_type_civilian_w_v2", "people/skin_type_civilian_m_v3", "people/skin_type_civilian_w_v4"];

    /// <returns>The stage: the middle of the road, facing away from the street's end.</returns>
    public static SceneObject AddTo(SceneObject set)
    {
        set.World.Preload.Models([.. Cars, .. People]);
        var houses = new StreetHouses(set.World);
        var models = houses.Row(From, To, true).Concat(houses.Row(From, To, false)).Select(house => house.Model);
        foreach (var model in models.Append(houses.Ground(From, To + 24)).Append(houses.End(From)))
            set.AddChild(model.Name).Add(new ModelRenderer { Model = model, OwnsModel = true });

        foreach (var (kerb, turn) in ((float, float)[])[(StreetHouses.NorthKerb - 1.3f, 0), (StreetHouses.SouthKerb + 1.3f, 180)])
        {
            for (int i = 0; i < 10; i++)
            {
                Put(set, i % 3 == 2 ? "city/poplar" : "city/lime", new(-12 - i * 10, StreetHouses.KerbHeight, kerb), i * 77 + turn);
                if (i % 2 == 0) Put(set, "city/lamp", new(-17 - i * 10, StreetHouses.KerbHeight, kerb), turn);
            }
        }
        set.Add(new Surroundings { Places = [set.Transform.ToWorld(new(-8, 3.5f, Middle))] });
        set.Add(new PreviewObjectsMovingController
        {
            Cars = Cars,
            NPCs = People,
            Roads = [(new(To, 0, 3.2f), new(From + 4, 0, 3.2f)), (new(From + 4, 0, 10.8f), new(To, 0, 10.8f))],
            Footpaths = [(Pavement(-6, -3.2f), Pavement(-64, -3.2f)), (Pavement(-64, 17.2f), Pavement(-6, 17.2f))],
            ParkingPoints = [.. Enumerable.Range(0, 6).Select(i => (new Vector3(-22 - i * 7, 0, i % 2 == 0 ? 1.1f : 12.9f), i % 2 == 0 ? -90f : 90))],
        });
        for (int i = 0; i < 3; i++)
        {
            var circle = set.AddChild("Circling gull");
            (circle.Transform.LocalPosition, circle.Transform.LocalRotation) = (new(-12 - i * 5, 5 + i * 0.9f, Middle), Rotations.Yaw(i * 130));
            circle.Add(new RotatingPreviewObjectForUpdate { RotateVector = Vector3.UnitY, Speed = 44 - i * 7 });
            Put(circle, "city/gull_level", new(-3.5f - i * 0.5f, 0, 0), 0).Transform.LocalRotation = Rotations.Euler(0, 0, -22);
        }
        var stage = set.AddChild("Stage");
        (stage.Transform.LocalPosition, stage.Transform.LocalRotation) = (new(10, 0, Middle), Rotations.Yaw(90));
        return stage;

        static Vector3 Pavement(float x, float z) => new(x, StreetHouses.KerbHeight, z);
    }

    public static SceneObject Put(SceneObject set, string model, Vector3 place, float yaw)
    {
        var thing = set.AddChild(model);
        (thing.Transform.LocalPosition, thing.Transform.LocalRotation) = (place, Rotations.Yaw(yaw));
        thing.Add(new ModelRenderer { Model = set.World.Models.Get(model) });
        return thing;
    }
}
