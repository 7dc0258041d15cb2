using System.Numerics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Player;

/// <summary>
/// Finds the hero's respawn position: whoever fought the police wakes up with them, whoever drowned at the port, all others in a hospital.
/// </summary>
public sealed class PlayerRespawnContext(IPoliceManager policeManager, IPlayerManager playerManager)
{
    private readonly List<(PlayerDeathType Circumstances, Standpoint Point)> points = [];
    private Standpoint defaultPoint;
    private Standpoint? overriddenPoint;
    private PlayerDeathType currentCircumstances;
    private DamageType lastDamage;

    /// <summary>Position of the next respawn. Reading it uses up a place that somebody has set for the next return.</summary>
    public Standpoint ActualRespawnPoint
    {
        get
        {
            var chosen = overriddenPoint ?? UsualRespawnPoint;
            overriddenPoint = null;
            return chosen;
        }
    }

    /// <summary>Position for whoever returns without a defeat. A place that somebody has set is kept for the next one.</summary>
    public Standpoint UsualRespawnPoint
    {
        get
        {
            var nearest = defaultPoint;
            float least = float.PositiveInfinity;
            var place = playerManager.GetPlayerPosition();
            foreach (var (circumstances, point) in points)
            {
                float distance = Vector3.DistanceSquared(place, point.Position);
                if (circumstances != currentCircumstances || distance >= least) continue;
                (nearest, least) = (point, distance);
            }
            return nearest;
        }
    }

    /// <summary>Text key that tells him what has knocked him out, and where he will wake up.</summary>
    public string DeadMessageKey => currentCircumstances switch
    {
        PlayerDeathType.Police => "Knocked out by the police",
        PlayerDeathType.Drown or PlayerDeathType.DieInWater => "Drowned",
        _ => lastDamage switch
        {
            DamageType.Explosion => "Knocked out by a blast",
            DamageType.Bullet => "Knocked out by a shot",
            DamageType.Fall => "Knocked out by a fall",
            DamageType.Collision => "Knocked out by a collision",
            DamageType.Blunt or DamageType.Slice or DamageType.Kick => "Knocked out by a blow",
            _ => "Knocked out",
        },
    };

    public bool HasCell => points.Exists(place => place.Circumstances == PlayerDeathType.Busted);

    /// <summary>Takes over the places of a new location.</summary>
    public void Init(MapPlacesHelper placesHelper, PlaceType defaultPlace)
    {
        defaultPoint = Standpoint.Of(placesHelper.GetMapPlacePoint(defaultPlace));
        currentCircumstances = PlayerDeathType.None;
        points.Clear();
        foreach (var place in placesHelper.Places)
        {
            var point = Standpoint.Of(place.PlacePoint);
            if (point == defaultPoint) continue;
            switch (place.PlaceType)
            {
                case PlaceType.Hospital: points.Add((PlayerDeathType.Usual, point)); break;
                case PlaceType.Police: points.Add((PlayerDeathType.Police, point)); break;
                case PlaceType.Prison: points.Add((PlayerDeathType.Busted, point)); break;
                case PlaceType.Port:
                    points.Add((PlayerDeathType.Drown, point));
                    points.Add((PlayerDeathType.DieInWater, point));
                    break;
            }
        }
    }

    public void RecordPlayerHit(int damageSourceId, DamageType damageType)
    {
        lastDamage = damageType;
        currentCircumstances = playerManager.IsUnderWater() ? PlayerDeathType.DieInWater
            : policeManager.IsIDCop(damageSourceId) ? PlayerDeathType.Police
            : damageType == DamageType.Water ? PlayerDeathType.Drown
            : PlayerDeathType.Usual;
    }

    public void SetCurrentCircumstancesBusted() => currentCircumstances = PlayerDeathType.Busted;

    /// <summary>Sets the place of the next return. The first who asks decides, until the place has been used.</summary>
    public void OverrideSpawnPointForNextResurrect(Standpoint point) => overriddenPoint ??= point;
}
