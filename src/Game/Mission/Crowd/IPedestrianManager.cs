using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Crowd;

/// <summary>
/// The crowd: walkers and guards without behaviour graphs. Whatever disturbs one of them goes through <see cref="PedestrianHandOver"/>.
/// </summary>
public interface IPedestrianManager : IBean, ICheckID
{
    /// <summary>Layers that walkers stand on.</summary>
    LayerMask GroundLayerMask { get; }

    /// <summary>Layers that walkers avoid.</summary>
    LayerMask ObstacleLayerMask { get; }

    /// <summary>Spawns a guard who stands still, and returns his id. His health does not grow with the hero's level.</summary>
    int SpawnGuardNPCOnPoint(string npcName, Vector3 position, Quaternion rotation);

    /// <summary>Sends the guards of a faction away from a place, and keeps their posts there empty until <see cref="RecallGuards"/>.</summary>
    void RelieveGuards(FractionType fraction, Vector3 centre, float radius);

    /// <summary>Lets all guards come back who were sent away, but not at once: whoever has just won a fight there is given a minute of peace.</summary>
    void RecallGuards();

    /// <summary>Removes the passers-by who stand where the hero is about to be put: they would stick in him. Call it where the camera moves away.</summary>
    void ClearSpot(Vector3 spot);

    /// <summary>Lets those who stand right before the hero make way for him. Call it in each step in which he wants to go on.</summary>
    /// <param name="way">Level and of length 1.</param>
    void MakeWay(Vector3 way);

    /// <summary>
    /// Puts everybody on both feet at once, for a talk or film in which time stands still: they would hang in the middle of a step. Call it where the
    /// camera cuts.
    /// </summary>
    void StandStill();

    /// <summary>Lets those who walk through the picture stop, look into the lens and wave, until there is none.</summary>
    void PoseFor(Vector3? newLens);

    /// <summary>
    /// Whether passers-by keep out of trouble: whoever is struck runs off instead of hitting back, gangs walk on, policemen get behind something, and all
    /// leap out of the hero's way when he drives, also those who turn their back to him.
    /// </summary>
    bool KeepsOut { get; set; }

    /// <summary>Whether people of a faction have no part in a fight now. The police have while they want the hero.</summary>
    bool PassesBy(FractionType fraction);

    /// <summary>Releases somebody; the caller then owns his model. None for an id that the crowd does not hold.</summary>
    NPCStatus? RemovePedestrianControl(int id, out SceneObject? npcModel);

    /// <summary>Whether somebody who stands there could walk on as one of the crowd: not on a roof, for one.</summary>
    bool CanTakeOver(Vector3 position);

    /// <summary>Takes over somebody who has calmed down, with his model.</summary>
    void AddPedestrianControl(NPCStatus status, SceneObject model);

    /// <summary>Adds all of the crowd, as passive targets.</summary>
    void FillNPCTargetsList(List<NPCTarget> targets);

    Transform? GetTargetTransform(int id);

    /// <summary>Lets a rule decide when this one leaves, in place of his distance from the hero.</summary>
    void AddLogicForDelete(int id, Predicate<IInstancedID> isToLeave);

    void RemoveLogicForDelete(int id);
}
