using System.Numerics;

namespace Halyard.Game.Mission.Player;

/// <summary>Tells whoever comes to a place from those who only drive past it.</summary>
internal static class Arrival
{
    /// <summary>Metres a second of a brisk walk. Whoever drives faster means another place.</summary>
    private const float Walk = 2.5f;

    /// <summary>Metres by which a driver may stop further away, since he keeps to the street.</summary>
    private const float Kerb = 4;

    /// <summary>Whether the hero is that near to a place on foot, or has slowed to a walk beside it in a vehicle.</summary>
    public static bool HasComeTo(this IPlayerManager player, Vector3 place, float metres)
    {
        float distance = Vector3.Distance(place, player.GetPlayerPosition());
        return player.IsPlayerCarDrive() ? distance <= metres + Kerb && player.GetPlayerVelocity().Length() < Walk : distance <= metres;
    }
}
