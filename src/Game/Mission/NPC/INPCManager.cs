using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Looks;
using Halyard.Game.Mission.NPC.Melee;

namespace Halyard.Game.Mission.NPC;

public enum NPCState { None = 0, Smart = 1, Ragdoll = 2, Aerostat = 3 }

public enum OrderExecute { Now = 0, Delay = 1 }

/// <summary>Owns the people with behaviour graphs. Questions about an unknown id return false or null.</summary>
public interface INPCManager : ICheckDistance, IForcedRemove, IDynamicObjectHolder, IEvadeCarCollision, INPCHolder, IMeleeTargetHolder
{
    /// <summary>Id of the one who runs for the hero's car; -1 once nobody has claimed it for a second.</summary>
    int IdChasingVehicleNPC { get; set; }

    /// <summary>Returns his id. He behaves as his record prefers.</summary>
    int SpawnSmartNPC(string npcName, Vector3 position, Quaternion rotation);

    /// <param name="body">Model that he has to have, in its first outfit, as in a film; empty for any of his kind.</param>
    int SpawnSmartNPC(string npcName, NPCBehaviourType behaviour, Vector3 position, Quaternion rotation, string body = "");

    /// <summary>
    /// A new person with an id, full health and a look, whom nobody holds yet. <see cref="NPCModels.Get(NPCStatus)"/> gives his body.
    /// </summary>
    /// <param name="id">Of somebody who was known before in another shape.</param>
    NPCStatus CreateStatus(string npcName, NPCBehaviourType? behaviour = null, int? id = null);

    /// <summary>Takes a person over where his model stands. Return his old presenter to its pool first: that releases the model.</summary>
    /// <param name="fallVelocity">With it he goes limp in the pose that he has.</param>
    void TakeControlAboveNPC(SceneObject model, NPCStatus status, Vector3? fallVelocity = null);

    /// <summary>
    /// Takes over a bystander of a fight. A civilian has no quarrel with the fighters: he runs, though he would hit back if it were his own.
    /// </summary>
    /// <param name="keepsOut">Whether he gets behind something until it is over, though he is one who would fight.</param>
    void TakeControlAboveBystander(SceneObject model, NPCStatus status, Vector3? fallVelocity = null, bool keepsOut = false)
    {
        var own = status.DefaultBehaviour;
        if (keepsOut) status.DefaultBehaviour = NPCBehaviourType.TakeCover;
        else if (status is { NPCInfo.Fraction: FractionType.Civilian, DefaultBehaviour: NPCBehaviourType.CommonNPCBehavior or NPCBehaviourType.Cower })
            status.DefaultBehaviour = NPCBehaviourType.Running;
        TakeControlAboveNPC(model, status, fallVelocity);
        status.DefaultBehaviour = own;
    }

    /// <summary>Gives somebody another behaviour from now on.</summary>
    void SetBehaviour(int id, NPCBehaviourType behaviour);

    /// <summary>Releases a person. The caller owns the model, and returns it to its pool if he has no use for it.</summary>
    bool TryRemoveNPCControl(int id, [NotNullWhen(true)] out NPCStatus? status, [NotNullWhen(true)] out SceneObject? model);

    void RemoveAllNotQuestActorNPC();

    /// <param name="id">Who falls.</param>
    /// <param name="execute">At once, or in the next step.</param>
    /// <param name="force">An impulse for the whole body.</param>
    /// <param name="otherId">What knocks him over; he may be ignoring it.</param>
    void DropNPCToRagdoll(int id, OrderExecute execute, Vector3 force, int otherId);

    /// <summary>Lets him call at the hero in his own voice.</summary>
    void CallOut(int id);

    bool IsNPCInRagdoll(int id);

    /// <summary>Extends the time for which he lies.</summary>
    void StayNPCInRagdoll(int id);

    bool IsNPCWithIdIgnoreOtherId(int id, int otherId);

    /// <summary>Whether a person is alive and on his feet.</summary>
    bool IsNPCAllRight(int id);

    bool IsNPCAlive(int id);

    bool IsNpcTransformer(int id);

    /// <summary>Faction of a person; null for an id that it does not hold.</summary>
    FractionType? GetFraction(int id);

    /// <summary>The top of somebody's head; null if nobody here has that id.</summary>
    Vector3? GetCrown(int id);

    /// <summary>Whether somebody is left out of the picture, since he stands in its way.</summary>
    bool IsLeftOut(int id);

    /// <summary>Health of a person, from 0 to 1; 0 for an id that it does not hold.</summary>
    float GetHealthShare(int id);

    /// <summary>Sets a person's health. More than his full health raises that, too.</summary>
    void SetNPCCurrentHP(int id, int hp);

    /// <summary>Whether he is removed when the hero leaves his sector.</summary>
    void SetNPCRemovableInactiveSector(int id, bool isRemovable);

    void SetMapIconForNPC(int id, MapIconType type);

    MapIconType GetMapIconTypeForNPC(int id);

    NPCTarget GetBestTargetForNPC(int id);

    /// <summary>Empties the list and fills it with those on their feet who are after somebody, and the bounds of their bodies.</summary>
    void FindPursuers(int target, List<(int ID, Box Body)> pursuers);

    /// <summary>Whether somebody is on his feet and after a target, even if he reels at the moment.</summary>
    bool IsPursuing(int id, int target);

    /// <summary>Makes him forget his enemies.</summary>
    void ForgetEnemies(int id);

    Transform? GetBestTargetTransformForNPC(int id) => GetBestTargetForNPC(id).Transform;

    /// <summary>Sets a target for the hero's companion.</summary>
    void AddTargetForTeammate(int attackerId);

    Transform? GetTeammateTransform();

    /// <summary>Health of the hero's companion, and its maximum; null without a companion.</summary>
    (float Current, float Most)? GetTeammateHealth();

    /// <summary>The first who lives of that kind.</summary>
    Transform? FindPerson(NPCInfo kind);

    /// <summary>Heals the companion by a share of his full health. False where there is none, or he has no need of it.</summary>
    bool RefreshTeammateHealth(float ratio);

    /// <summary>Forbids everybody to run for the hero's car for some seconds.</summary>
    void SetTimeForbiddenToChasePlayersCar(float seconds);

    bool IsNpcCanChasePlayersCar();

    /// <summary>Draws a look from a skin; none for "SkinType/None".</summary>
    NPCVisualConfig? GetVisualConfig(Key<NPCSkinInfo> skin);
}
