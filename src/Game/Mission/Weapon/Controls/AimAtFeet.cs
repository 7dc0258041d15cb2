using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Weapon.Controls;

/// <summary>
/// Finds the attacker at the feet of a giant who looks down there with a gun. The crosshair passes his shoulder and meets the ground some steps off, so he
/// could not point at anybody who is near enough to strike him.
/// </summary>
internal sealed class AimAtFeet : ISubBean
{
    /// <summary>Shares of his height: how far off the crosshair meets the ground while he looks down to his feet, and up to where somebody stands there.</summary>
    private const float LooksDown = 1.2f, Feet = 0.9f;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private INPCManager npcManager = null!;

    private readonly List<(int Id, Box Body)> pursuers = [];

    /// <summary>The middle of the one who is nearest to the crosshair; none while he looks elsewhere.</summary>
    public Vector3? Find()
    {
        if (playerManager.GetPlayerEffectSize() <= EffectSize.Default || playerManager.IsPlayerCarDrive()) return null;
        var (origin, direction) = cameraManager.GetShootRay();
        var (hero, height) = (playerManager.GetPlayerPosition(), playerManager.GetModelHeight());
        if (direction.Y >= 0) return null;
        var ground = origin + direction * ((hero.Y - origin.Y) / direction.Y);
        if (Vector3.Distance(ground, hero) > height * LooksDown) return null;

        npcManager.FindPursuers(playerManager.GetPlayerID(), pursuers);
        var (nearest, least) = ((Vector3?)null, float.PositiveInfinity);
        foreach (var (_, body) in pursuers)
        {
            var way = body.Centre - hero;
            float miss = Vector3.Cross(body.Centre - origin, direction).Length();
            if (miss < least && way.Flat().Length() < height * Feet && MathF.Abs(way.Y) < height / 2) (nearest, least) = (body.Centre, miss);
        }
        return nearest;
    }
}
