/*
 * Empties a sphere of the world in three ways. Clear finds things by their colliders and lets each
 * owner decide what to do, while ClearAllNPCs and ClearPursuers take ids from the NPC manager and
 * remove people outright. The buffer and the list are shared scratch space, refilled by each
 * search.
 */
using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Shop;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>Clears an area before something is spawned or teleported there.</summary>
internal sealed class QuestAreaCleaner(QuestHelpersContainer helpers) : Helper(helpers)
{
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private KerbParking kerbParking = null!;
    [Inject] private VehicleDepot depot = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IVehicleDeliveryManager deliveryManager = null!;

    /// <summary>
    /// Its length caps one search at 256 colliders, and a thing with several colliders uses up
    /// several places.
    /// </summary>
    private readonly Collider[] found = new Collider[256];
    private readonly List<int> people = [];

    /// <summary>Asks the owner of each thing in a sphere to move or remove it.</summary>
    public void Clear(Vector3 worldPos, float radius)
    {
        foreach (int id in GetAllObjectsIdsInSphere(worldPos, radius))
            universalDialer.Dial<IDynamicObjectHolder>(id).ClearAreaFromObject(id, worldPos, radius);
        kerbParking.Clear(worldPos, radius);
    }

    /// <param name="fraction">
    /// None removes everybody. With the police go their cars, which would block a street after a chase, but not one that the hero has bought.
    /// </param>
    public void ClearAllNPCs(Vector3 worldPos, float radius, FractionType fraction = FractionType.None)
    {
        npcManager.GetIDsInSphereNonAlloc(worldPos, radius, people);
        foreach (int id in people)
            if (fraction == FractionType.None || npcManager.GetFraction(id) == fraction) npcManager.ForcedRemoveObjectByID(id);
        // Cars go only when the police are named; clearing everybody with None leaves them
        // standing.
        if (fraction != FractionType.Police) return;
        // Loops over a copy, since removing a car may change the depot's collection during the
        // loop.
        foreach (var car in depot.Shown.ToArray())
            if (car.Info.Kindred == Kindred.Police && Vector3.Distance(car.Transform.Position, worldPos) < radius
                && !playerManager.IsCarIDPlayer(car.ID) && !deliveryManager.IsDeliveredVehicle(car.ID))
                universalDialer.Dial<IVehicleManager>(car.ID).ForcedRemoveObjectByID(car.ID);
    }

    /// <summary>Removes whoever is after somebody.</summary>
    public void ClearPursuers(int target, Vector3 worldPos, float radius)
    {
        npcManager.GetIDsInSphereNonAlloc(worldPos, radius, people);
        foreach (int id in people)
            if (npcManager.IsPursuing(id, target)) npcManager.ForcedRemoveObjectByID(id);
    }

    private int[] GetAllObjectsIdsInSphere(Vector3 worldPos, float radius)
    {
        var layers = World.Layers.Mask(MissionLayers.Vehicle, MissionLayers.People, MissionLayers.Ragdoll, MissionLayers.Prop, MissionLayers.Debris);
        int count = World.Physics.Overlap(Probe.Sphere(worldPos, radius), layers, found);
        // Climbs from each collider to its root object to find the id, drops those without one,
        // and keeps each id once, so a body hit through three colliders is dialled once. The
        // result is a finished array, so the shared buffer may be reused while owners are being
        // called.
        return [.. found.Take(count).Select(collider => collider.Object.Root.Find<IWithID>()?.ID).OfType<int>().Distinct()];
    }
}
