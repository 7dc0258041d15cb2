using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest;

/// <summary>Finds the points of quests in the loaded location.</summary>
public interface IQuestPlaces : IBean
{
    /// <summary>An error for a place that this location does not have.</summary>
    Standpoint Locate(QuestPoint point);
}

public sealed class QuestPlaces : Component, IQuestPlaces
{
    public Standpoint Locate(QuestPoint point)
    {
        var origin = new Standpoint(Vector3.Zero, Quaternion.Identity);
        if (point.Place != null)
        {
            var place = Array.Find(World.Scenes.FindComponent<MapPlacesHelper>()?.Places ?? [], place => place.Name == point.Place)
                ?? throw new KeyNotFoundException($"There is no place \"{point.Place}\" in this location.");
            origin = point.IsExact ? origin with { Position = place.Spot ?? place.PlacePoint.Position } : Standpoint.Of(place.PlacePoint);
        }
        return new(origin.Position + Vector3.Transform(point.Offset, origin.Rotation), origin.Rotation * Rotations.Yaw(point.Turn));
    }
}
