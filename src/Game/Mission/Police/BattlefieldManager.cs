/*
 * Keeps a list of spherical sources and groups those that touch into zones, each with an ID of its
 * own. Callers must repeat RegisterSource to keep a source alive; each call places the source,
 * picks its zone and merges zones that now touch. SlowUpdate drops sources that went quiet, then
 * tells the reactors who is inside one zone. A source's BattlefieldLink and its zone's
 * MemberSources mirror each other, so both must change together, and a zone that loses its last
 * member is removed.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Timing;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Police;

/// <summary>Merges overlapping sources into battle zones, and reports one zone to the owners of people and cars four times a second.</summary>
[Singleton]
public sealed class BattlefieldManager : Component, IBattlefieldManager
{
    private const float SourceLifeTime = 1, SlowUpdatePeriod = 0.25f;

    [Inject] private IRuntimeGeneratorID runtimeGeneratorID = null!;
    [Inject] private IBattlefieldReact[] battlefieldReactors = null!;

    private readonly List<Source> sources = new(10);
    private readonly List<Battlefield> battlefields = new(4);
    private readonly List<int> tempIDs = [];
    private readonly SlowUpdateProc slowUpdateProc;
    /// <summary>
    /// Grows past the end of the list and is wrapped only before use, since zones may have gone in
    /// the meantime.
    /// </summary>
    private int currentProcessedBfIndex;

    public BattlefieldManager() => slowUpdateProc = new(SlowUpdate, SlowUpdatePeriod);

    /// <summary>Spheres of all sources and zones, for the developer's overlay.</summary>
    internal IEnumerable<(Vector3 Center, float Radius, bool IsZone)> Spheres => sources.Select(source => (source.Sphere.Center, source.Sphere.Radius, false))
        .Concat(battlefields.Select(zone => (zone.Sphere.Center, zone.Sphere.Radius, true)));

    public void RegisterSource(int creatorID, BfSourceType sourceType, Vector3 point, float radius)
    {
        var source = FindSingle(creatorID, sourceType);
        if (source == null) sources.Add(source = new(creatorID, sourceType));
        (source.Sphere, source.LastUpdateTime) = (new(point, radius), Clock.Now);

        var zone = GetBattlefieldForSource(source);
        if (zone != source.BattlefieldLink)
        {
            RemoveSourceFromBattlefield(source, merges: false);
            source.BattlefieldLink = zone;
            zone.MemberSources.Add(source);
        }
        // Needed even when the zone stays the same, because the source may have moved or changed
        // its radius.
        RecalculateBattlefield(zone);
    }

    public void GetBattlefieldMembers(int battlefieldID, List<BattlefieldMemberInfo> members)
    {
        foreach (var zone in battlefields)
        {
            if (zone.ID != battlefieldID) continue;
            foreach (var source in zone.MemberSources)
                members.Add(new(source.CreatorID, source.SourceType, source.Sphere.Center, source.Sphere.Radius, source.LastUpdateTime));
            return;
        }
        // An ID dies with its zone, so one kept from before a merge can end here.
        throw new KeyNotFoundException($"Not found battlefield with id '{battlefieldID}'.");
    }

    public void ResetAllBattlefields()
    {
        sources.Clear();
        battlefields.Clear();
    }

    public int GetBattlefieldsCount() => battlefields.Count;

    protected override void OnStep() => slowUpdateProc.ProceedOnFixedUpdate();

    private void SlowUpdate()
    {
        // Backwards, so that RemoveAt shifts only sources already looked at.
        for (int i = sources.Count - 1; i >= 0; i--)
        {
            // With a look every 0.25 seconds, a source that is not renewed goes between 1 and
            // about 1.25 seconds after its last call.
            if (Clock.Now - sources[i].LastUpdateTime <= SourceLifeTime) continue;
            RemoveSourceFromBattlefield(sources[i], merges: true);
            sources.RemoveAt(i);
        }
        if (battlefields.Count == 0) return;
        // Zones take turns: with three, the index runs 0, 1, 2, then 3 % 3 = 0, so each is
        // reported every 0.75 seconds.
        currentProcessedBfIndex %= battlefields.Count;
        ProcessBattlefield(battlefields[currentProcessedBfIndex++]);
    }

    private void ProcessBattlefield(Battlefield zone)
    {
        var (centre, radius) = zone.Sphere;
        foreach (var reactor in battlefieldReactors)
        {
            reactor.GetIDsInSphereNonAlloc(centre, radius, tempIDs);
            foreach (int id in tempIDs) reactor.IDInBattlefield(id, zone.ID, zone.IsMember(id), centre, radius);
        }
    }

    /// <summary>
    /// Finds a source to update. Somebody has one source of most kinds, which moves with him; each hit and each explosion is one of its own.
    /// </summary>
    private Source? FindSingle(int creatorID, BfSourceType sourceType)
    {
        if (sourceType is BfSourceType.PlayerShootHit or BfSourceType.Explosion) return null;
        foreach (var source in sources)
            if (source.CreatorID == creatorID && source.SourceType == sourceType) return source;
        return null;
    }

    private Battlefield GetBattlefieldForSource(Source source)
    {
        // Its own zone is measured without it, or it would touch itself and could never leave.
        // Where it is alone, Enclose falls back to the zone's present sphere, so a source of
        // radius 60 can keep its zone, and the ID, if it moved at most 120 since the last call.
        foreach (var zone in battlefields)
            if ((zone == source.BattlefieldLink ? zone.Enclose(without: source) : zone.Sphere).Touches(source.Sphere)) return zone;
        battlefields.Add(new(runtimeGeneratorID.GetUniqueID()) { Sphere = source.Sphere });
        return battlefields[^1];
    }

    /// <param name="source">It may have no zone yet.</param>
    /// <param name="merges">False while it moves to another zone, which the one that it leaves must not swallow before it is there.</param>
    private void RemoveSourceFromBattlefield(Source source, bool merges)
    {
        if (source.BattlefieldLink is not { } zone) return;
        zone.MemberSources.Remove(source);
        // An empty zone must go, or its last sphere would go on catching sources under the old ID.
        if (zone.MemberSources.Count == 0) battlefields.Remove(zone);
        else if (merges) RecalculateBattlefield(zone);
        else zone.Sphere = zone.Enclose(without: null);
    }

    private void RecalculateBattlefield(Battlefield zone)
    {
        // Built anew from the members, so the zone can shrink as well as grow.
        zone.Sphere = zone.Enclose(without: null);
        for (int i = battlefields.Count - 1; i >= 0; i--)
        {
            var other = battlefields[i];
            if (other == zone || !other.Sphere.Touches(zone.Sphere)) continue;
            zone.Sphere = zone.Sphere.With(other.Sphere);
            // The members outlive their zone; a link left to it would make a later removal search
            // the wrong list.
            foreach (var source in other.MemberSources) source.BattlefieldLink = zone;
            zone.MemberSources.AddRange(other.MemberSources);
            battlefields.RemoveAt(i);
        }
    }

    private readonly record struct Sphere(Vector3 Center, float Radius)
    {
        public bool Touches(Sphere other) => Vector3.Distance(Center, other.Center) <= Radius + other.Radius;

        /// <summary>The smallest sphere around both.</summary>
        public Sphere With(Sphere other)
        {
            float distance = Vector3.Distance(Center, other.Center);
            // These two tests also cover equal centres, where one sphere contains the other, so
            // the division below does not meet a distance of zero.
            if (distance + other.Radius <= Radius) return this;
            if (distance + Radius <= other.Radius) return other;
            // Half the span from far side to far side. Radii 2 and 3 with centres 10 apart give
            // 7.5, and the centre moves (7.5 - 2) / 10 = 0.55 of the way.
            float radius = (distance + Radius + other.Radius) / 2;
            return new(Vector3.Lerp(Center, other.Center, (radius - Radius) / distance), radius);
        }
    }

    private sealed class Source(int creatorID, BfSourceType sourceType)
    {
        public int CreatorID => creatorID;
        public BfSourceType SourceType => sourceType;
        public Sphere Sphere { get; set; }
        public double LastUpdateTime { get; set; }
        public Battlefield? BattlefieldLink { get; set; }
    }

    private sealed class Battlefield(int id)
    {
        public int ID => id;
        public List<Source> MemberSources { get; } = [];
        public Sphere Sphere { get; set; }

        public bool IsMember(int creatorID)
        {
            foreach (var source in MemberSources)
                if (source.CreatorID == creatorID) return true;
            return false;
        }

        /// <summary>The sphere round its members; the present one where that leaves none.</summary>
        public Sphere Enclose(Source? without)
        {
            Sphere? whole = null;
            // Grows member by member: the result holds them all, but it depends on their order and
            // may be larger than the smallest possible sphere.
            foreach (var source in MemberSources)
                if (source != without) whole = whole?.With(source.Sphere) ?? source.Sphere;
            return whole ?? Sphere;
        }
    }
}
