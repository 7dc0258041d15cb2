/*
 * Makes single props, pickups, zones and jumpers on request, and finds the one of a kind that is
 * nearest to the hero. TrySpawn tests its key against the props, then the pickups, then the zone
 * prefix and last the word Jumper, so the first match decides and null means that none fits. What
 * it returns only watches the thing: SpawnedProp reads the prop itself, while Lying has a fixed
 * place and a test for being gone.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Scripting;
using Halyard.Game.Mission.Things.Jumpers;
using Halyard.Game.Mission.Things.Props;
using Halyard.Game.Mission.Things.Zones;

namespace Halyard.Game.Mission.Things;

/// <summary>
/// Adds props, pickups, hazard zones ("Zone/Fire") and a "Jumper" to "cheat spawn". The cheats "aim" and "go" find the nearest "pickup", "Prop/Bin"
/// or "Zone/Lava" of the city through it.
/// </summary>
internal sealed class ThingSpawns : Component, ISpawnKind, IScriptTargets
{
    private const string ZonePrefix = "Zone/";
    private const int MoneyAmount = 100;
    private const float ZoneRadius = 3, SearchRadius = 100;

    private readonly List<int> near = [];

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPickupManager pickupManager = null!;
    [Inject] private VoidZoneManager voidZoneManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private PDOManager pdoManager = null!;
    [Inject] private JumperManager jumperManager = null!;

    public ISpawned? TrySpawn(string key, Vector3 place, Quaternion rotation)
    {
        if (databaseManager.FindInfo<PDOInfo>(key) is { } kind)
        {
            // The half turn is applied first, about the prop's own upright axis, so a tilt in the
            // given rotation is kept.
            var prop = kind.Create(Rotations.Compose(place, rotation * Rotations.Yaw(180), Vector3.One));
            // Must come before TogglePDO, which works through the prop's links, and those are null
            // until it is set up.
            pdoManager.SetUpPDO(prop);
            prop.TogglePDO(true);
            return new SpawnedProp(prop);
        }
        if (databaseManager.FindInfo<PickupInfo>(key) is { } pickup)
        {
            int id = pickupManager.CreatePickupNonConsumable(key, pickup is CurrencyPickup ? MoneyAmount : 1, place, rotation, false, join: false);
            return new Lying(place, () => !pickupManager.IsContainsParentId(id));
        }
        if (key.StartsWith(ZonePrefix, StringComparison.Ordinal) && databaseManager.FindInfo<VoidZoneInfo>(key[ZonePrefix.Length..]) is { } zone)
        {
            voidZoneManager.CreateMultiEffectVoidZone(RuntimeIDUtils.UndefinedID, zone.GetName(), place, ZoneRadius);
            // Creating a zone returns nothing to watch, so the clock alone tells when it is gone,
            // by the lifetime that the zone manager also goes by.
            double end = Clock.Now + zone.LifeTime;
            return new Lying(place, () => Clock.Now > end);
        }
        if (key != "Jumper") return null;
        jumperManager.Adopt(SimpleJumper.AddTo(Object, place, rotation), isOn: true);
        return new Lying(place, () => false);
    }

    public Vector3? Find(string name)
    {
        var hero = playerManager.GetPlayerPosition();
        // Searches the zones placed in the location, not those that were created during play.
        if (name.StartsWith(ZonePrefix, StringComparison.Ordinal)) return voidZoneManager.AllObjects.Where(zone => zone.VoidZoneName == name[ZonePrefix.Length..])
            .MinBy(zone => Vector3.Distance(zone.Transform.Position, hero))?.Transform.Position;
        // Hidden props are left out, and an unknown name gives null.
        if (name != "pickup") return databaseManager.FindInfo<PDOInfo>(name) is not { } kind ? null
            : pdoManager.All.Where(prop => prop.IsShown && prop.Info == kind).MinBy(prop => Vector3.Distance(prop.Centre, hero))?.Centre;
        pickupManager.GetIDsInSphereNonAlloc(hero, SearchRadius, near);
        // The count is tested first because MinBy throws on an empty sequence of vectors, whereas
        // for the zones and props above it gives null.
        return near.Count > 0 ? near.Select(pickupManager.GetInstancePosition).MinBy(place => Vector3.Distance(place, hero)) : null;
    }

    private sealed class SpawnedProp(PseudoDynamicObject prop) : ISpawned
    {
        public bool IsGone => !prop.IsShown;
        public Vector3 Centre => prop.Centre;
        public float Health => (prop as HittablePseudoDynamicObject)?.CurrentHP ?? 0;
        public string State => $"{prop.PhysicsState}";
    }

    private sealed class Lying(Vector3 place, Func<bool> isGone) : ISpawned
    {
        public bool IsGone => isGone();
        public Vector3 Centre => place;
        public float Health => 0;
        public string State => "Lying";
    }
}
