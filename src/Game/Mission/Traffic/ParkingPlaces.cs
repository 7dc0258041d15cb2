using System.Numerics;
using Halyard.City.Look;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Mission.Vehicle.Models;

namespace Halyard.Game.Mission.Traffic;

/// <summary>The parked vehicles of a location, drawn as instances. Each can be hidden, and given a collider.</summary>
public sealed class ParkingPlaces(ParkedCar[] cars) : Component
{
    /// <summary>Distance from which on they are not drawn, in metres.</summary>
    public const float Reach = 300;

    private readonly (CopiesRenderer Copies, int Index)[] looks = new (CopiesRenderer, int)[cars.Length];
    private readonly SceneObject?[] solids = new SceneObject?[cars.Length];
    private readonly Stack<SceneObject> spare = [];

    public ParkedCar[] Cars => cars;

    public void SetShown(int car, bool isShown)
    {
        looks[car].Copies.SetHidden(looks[car].Index, !isShown);
        if (!isShown) SetSolid(car, false);
    }

    public void SetSolid(int car, bool isSolid)
    {
        if (isSolid == solids[car] is not null) return;
        if (isSolid) solids[car] = TakeSolid(cars[car]);
        else
        {
            solids[car]!.IsActive = false;
            spare.Push(solids[car]!);
            solids[car] = null;
        }
    }

    protected override void OnCreate()
    {
        foreach (var alike in Enumerable.Range(0, cars.Length).GroupBy(i => (cars[i].Kind, cars[i].Paint)))
        {
            string model = alike.Key.Kind.StillModel;
            var copies = new CopiesRenderer { Model = World.Models.Get(model), Places = [.. alike.Select(i => cars[i].Place)], Reach = Reach };
            if (alike.Key.Paint is { } paint) copies.Values.Set(LookNames.FirstPaint, paint.Light);
            copies.Values.Set(LookNames.Home, Vector4.UnitW);
            CarLights.Darken(copies);
            Object.AddChild(model).Add(copies);
            foreach (var (index, car) in alike.Index()) looks[car] = (copies, index);
        }
    }

    /// <summary>The colliders of a vehicle. PERF: those of one that the hero has left behind, if there are any.</summary>
    private SceneObject TakeSolid(in ParkedCar car)
    {
        if (!spare.TryPop(out var solid))
        {
            solid = Object.AddChild("Solid");
            solid.IsActive = false;
            solid.Layer = World.Layers[MissionLayers.Default];
            foreach (var _ in car.Kind.Boxes) solid.Add(new BoxCollider { Substance = Substance.Metal });
        }
        solid.Transform.Place(car.Place.Translation, car.Rotation);
        for (int i = 0; i < car.Kind.Boxes.Length; i++)
        {
            var (foot, size) = car.Kind.Boxes[i];
            var box = (BoxCollider)solid.Components[i];
            (box.Centre, box.Size) = (foot + Vector3.UnitY * (size.Y / 2), size);
        }
        solid.IsActive = true;
        return solid;
    }
}
