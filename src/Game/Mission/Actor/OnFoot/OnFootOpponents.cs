using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>Those with whom the hero comes to blows: whom he strikes, and who attacks him from near. The camera keeps them in the picture.</summary>
internal sealed class OnFootOpponents(DefaultPlayerActor actor) : ISubBean
{
    /// <summary>Metres within which somebody is near.</summary>
    private const float Near = 4;

    /// <summary>Metres within which he looks round for enemies.</summary>
    private const float Around = 15;

    /// <summary>Metres between the place of his target and that of an attacker within which both are the same one.</summary>
    private const float SameMan = 0.7f;

    /// <summary>Cosine of the angle to the way to his opponent within which the hero goes toward him, not away.</summary>
    private const float Toward = 0.3f;

    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IAttackers[] attackers = null!;
    [Inject] private FightTurns fightTurns = null!;

    private readonly List<Vector3> places = [], around = [];
    private Vector3 first;

    /// <summary>Whether he kicks those near him, and has not aimed since.</summary>
    private bool kicks;

    private Vector3 Hero => actor.Body.GetTransform().Position;

    /// <summary>Where the one stands who is about to strike him from near.</summary>
    public Vector3? Striker
        => places.Count > 0 && fightTurns.FindStriker(playerManager.GetPlayerID()) is { } place && Vector3.Distance(place, Hero) < Near ? place : null;

    /// <summary>Whether somebody near him covers himself.</summary>
    public bool IsAnyGuarded => places.Count > 0 && fightTurns.IsAnyGuarded(playerManager.GetPlayerID());

    /// <summary>Where the one stands to whom he keeps his face.</summary>
    public Vector3? Guarded => places.Count > 0 ? Striker ?? places[0] : null;

    public bool AreSeveral => places.Count > 1;

    /// <summary>Whether he is attacked with guns and nobody comes to blows with him.</summary>
    public bool AreOnlyGunmen => fightTurns.HasGuns(playerManager.GetPlayerID()) && !fightTurns.IsBrawling(playerManager.GetPlayerID()) && !HasAttacker();

    public bool HasAttacker(float distance = Near) => IAttackers.HasAttacker(attackers, playerManager.GetPlayerID(), Hero, distance);

    /// <summary>Whether a direction leads away from all whom he fights, or past them.</summary>
    public bool IsWayOut(Vector3 way) => places.Count > 0 && Vector3.Dot((first - Hero).Unit(), way.Unit()) < Toward;

    /// <summary>Looks around for them, and shows them.</summary>
    /// <param name="mayTurn">Whether the view may turn toward them. It stays as it is when he goes away.</param>
    public void Refresh(bool mayTurn)
    {
        kicks = !actor.Weapon.IsAiming && (actor.Weapon.IsStrikingOtherwise || (kicks && places.Count > 0));
        places.Clear();
        bool strikes = actor.Fight.Opponent != null;
        // Whoever uses his gun aims by himself, and a giant looks over them all.
        if ((kicks || !actor.Weapon.HasRange) && actor.Traits.CanBeFelled)
        {
            IAttackers.FindAttackers(attackers, playerManager.GetPlayerID(), Hero, Near, places);
            // The view does not turn after somebody who has fallen, and those who stand come first.
            bool isDown = actor.Fight.IsOpponentDown;
            if (actor.Fight.Opponent is { } struck && (!isDown || places.Count == 0))
            {
                mayTurn &= !isDown;
                strikes = !isDown;
                first = struck;
                if (FindFirst() is not { } same || Vector3.Distance(places[same], struck) > SameMan) places.Add(struck);
            }

            // Between two blows he still deals with the same one, or with whoever stands next to him.
            if (FindFirst() is { } index) (first, places[index], places[0]) = (places[index], places[0], places[index]);
        }

        cameraManager.ShowOpponents(places, mayTurn, strikes, actor.Weapon.HasRange);
        // It would also take the aim of a gun away from whom he shoots at.
        bool isAiming = actor.Weapon is { HasRange: true, IsInGunfight: true };
        if (!actor.IsMoving && !isAiming && (fightTurns.IsOpening || (actor.Fight.IsProcessed && places.Count == 0 && SeesNobody()))) cameraManager.ShowEnemies();
    }

    /// <summary>Whether none of those who attack him is in the picture, so that he strikes the air.</summary>
    private bool SeesNobody()
    {
        IAttackers.FindAttackers(attackers, playerManager.GetPlayerID(), Hero, Around, around);
        foreach (var place in around)
            if (cameraManager.IsInCameraFrustum(place + Vector3.UnitY)) return false;
        return true;
    }

    /// <summary>Forgets them as he stops going on foot, or the camera would go on looking at where they stood while he runs to a car.</summary>
    public void Forget()
    {
        places.Clear();
        cameraManager.ShowOpponents(places, mayTurn: false, strikes: false, hasGun: false);
    }

    /// <summary>Index of the one who stands nearest to the first of the last time.</summary>
    private int? FindFirst()
    {
        int? nearest = null;
        for (int i = 0; i < places.Count; i++)
            if (nearest is not { } best || Vector3.DistanceSquared(places[i], first) < Vector3.DistanceSquared(places[best], first)) nearest = i;
        return nearest;
    }
}
