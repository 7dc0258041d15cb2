using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest;

/// <summary>Resolves the points of quests in the loaded location.</summary>
public interface IQuestPlaces : IBean
{
    /// <summary>Finds a quest's point in the world. A place that this location does not have is an error.</summary>
    Standpoint Locate(QuestPoint point);
}

public sealed class QuestPlaces : Component, IQuestPlaces
{
    /// <summary>Metres by which paving may lie above the bare ground.</summary>
    private const float PavementHeight = 0.25f;

    /// <summary>Metres above and below that in which it is looked for.</summary>
    private const float Reach = 0.1f;

    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private IQuestVehicleAdapter questVehicleAdapter = null!;

    public Standpoint Locate(QuestPoint point)
    {
        var origin = new Standpoint(point.IsSource ? questDataAdapter.GetQuestPropertyContainer().GetQuestSourcePoint() : Vector3.Zero, Quaternion.Identity);
        if (point.IsLentVehicle && questVehicleAdapter.LentVehicle is { } vehicle) origin = vehicle;
        else if (point.Place != null)
        {
            var places = World.Scenes.FindComponent<MapPlacesHelper>();
            var place = Array.Find(places?.Places ?? [], place => place.Name == point.Place)
                ?? throw new KeyNotFoundException($"There is no place \"{point.Place}\" in this location.");
            if (point.IsExact)
            {
                var there = (place.Spot ?? place.PlacePoint.Position) + point.Offset;
                if (places!.GroundAt is { } groundAt) there.Y = FindPavement(there with { Y = groundAt(new(there.X, there.Z)) }) + point.Offset.Y;
                return new(there, point.Rotation);
            }
            origin = Standpoint.Of(place.PlacePoint);
        }
        return new(origin.Position + Vector3.Transform(point.Offset, origin.Rotation), origin.Rotation * point.Rotation);
    }

    /// <summary>Height of the pavement; where the ground is too far off to be solid, as high as it may lie.</summary>
    private float FindPavement(Vector3 ground)
    {
        var hit = World.Physics.Ray(ground + Vector3.UnitY * (PavementHeight + Reach), -Vector3.UnitY, PavementHeight + 2 * Reach,
            MissionLayers.FixedGround(World.Layers));
        return hit.Found ? hit.Point.Y : ground.Y + PavementHeight;
    }
}
