using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>Clears an area before something is spawned or teleported there.</summary>
internal sealed class QuestAreaCleaner(QuestReferencesContainer refs) : Helper
{
    private readonly Collider[] found = new Collider[256];
    private readonly List<int> people = [];

    /// <summary>Asks the owner of each thing in a sphere to move or remove it.</summary>
    public void Clear(Vector3 worldPos, float radius)
    {
        foreach (int id in GetAllObjectsIdsInSphere(worldPos, radius))
            refs.UniversalDialerInstance.Dial<IDynamicObjectHolder>(id).ClearAreaFromObject(id, worldPos, radius);
        refs.KerbParking.Clear(worldPos, radius);
    }

    public void ClearAllNPCs(Vector3 worldPos, float radius)
    {
        refs.NpcManagerInstance.GetIDsInSphereNonAlloc(worldPos, radius, people);
        foreach (int id in people) refs.NpcManagerInstance.ForcedRemoveObjectByID(id);
    }

    private int[] GetAllObjectsIdsInSphere(Vector3 worldPos, float radius)
    {
        var layers = refs.World.Layers.Mask(MissionLayers.Vehicle, MissionLayers.People, MissionLayers.Ragdoll, MissionLayers.Prop, MissionLayers.Debris);
        int count = refs.World.Physics.Overlap(Probe.Sphere(worldPos, radius), layers, found);
        return [.. found.Take(count).Select(collider => collider.Object.Root.Find<IWithID>()?.ID).OfType<int>().Distinct()];
    }
}
