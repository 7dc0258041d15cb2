using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Police;

/// <summary>The wanted level: crimes give points, points give stars, and stars decide whom the police send.</summary>
public interface IPoliceManager : IBean, IEventController<PoliceEvent, PoliceEventParameters>
{
    int CurrentCriminalStars();

    int MaxCriminalStars();

    /// <summary>How well those are trained whom they send for his stars, from 0 to 1. Better ones aim sooner, and follow a runner with their guns.</summary>
    float Training();

    int CurrentCriminalPoints();

    /// <param name="sendStatistics">The stars count as shaken off.</param>
    /// <param name="setCooldown">A short truce follows, in which no crime counts.</param>
    void ResetCriminalPoints(bool sendStatistics, bool setCooldown);

    /// <summary>Ends a chase because the hero is needed elsewhere, and tells him so.</summary>
    void CallOff();

    /// <summary>Freezes the wanted level: no crime counts and the search does not end.</summary>
    void ToggleFreezeCriminalPoints(bool status, bool resetCriminal);

    /// <summary>The middle of the search circle.</summary>
    Vector3 SearchCriminalPosition();

    /// <summary>
    /// Where a constable looks for a hero who has just got out of their sight, if he is the one who is next to it: where he has gone in the first moments. The
    /// others search the circle.
    /// </summary>
    Vector3? FindTrail(int id);

    /// <summary>Reports a crime of the hero. Each kind counts once for a victim, and every time without one (-1).</summary>
    void PlayerCreateCriminal(Criminal criminal, int injuredID, Vector3 positionCriminal);

    /// <summary>Whether a position is in the circle that the police search. Without stars there is none.</summary>
    bool IsInSearchRadius(Vector3 position);

    bool PlayerInSearchRadius();

    /// <summary>Whether they know where the hero is, because one of them has just seen him. Else they look for him where that was last so.</summary>
    bool IsPlayerSpotted();

    /// <summary>Whether he is wanted by heavier police and flies or sails, where everybody sees him from afar.</summary>
    bool IsPlayerInTheOpen();

    /// <summary>Whether one of them sees him at the moment.</summary>
    bool IsPlayerInSight();

    /// <summary>Whether he runs on and on before their eyes.</summary>
    bool IsPlayerRunning();

    /// <summary>Whether he has run from them on foot for so long that they fire after him, though he is wanted for little.</summary>
    bool IsPlayerFleeing();

    /// <summary>Whether somebody belongs to the police, and the hero is wanted for so little that they only arrest him.</summary>
    bool WouldArrest(int id);

    /// <summary>Whether somebody belongs to the police, and comes for the hero without a gun: as long as he doesn't shoot and, for two stars, doesn't run.</summary>
    bool WouldTalk(int id);

    /// <summary>Whether somebody is sent for far fewer stars than the hero has. He leaves the field to those who come now.</summary>
    bool IsOutranked(NPCInfo person);

    /// <summary>Whether the hero stands there, or is stuck in his car, and does nothing that is forbidden.</summary>
    bool IsPlayerGivingUp();

    /// <summary>Whether somebody belongs to the police who have just called "Stop!" at the hero or taken hold of him, and leaves him time to run.</summary>
    bool LeavesTimeToRun(int id);

    /// <summary>Notes that a driver gets away from them, or was pulled out: for a while at the wheel he need not fear the next one.</summary>
    void LetDriverGo();

    /// <summary>Whether somebody belongs to the police, and leaves a driver alone who is wanted for a single star and has just got away.</summary>
    bool SparesDriver(int id);

    /// <summary>Lets a constable take hold of the hero, who gives up. False if one of them has held him already, and he has not pulled free.</summary>
    bool TakeHold();

    /// <summary>
    /// Whether others are sent after him: as long as they see him, and after a crime for a while, or until one has come. Up to two stars a runner who breaks
    /// their line of sight is left to those who follow him already.
    /// </summary>
    bool IsTrailFresh();

    /// <summary>Whether a hero on foot has been in their sight for so long that the next ones come from ahead.</summary>
    bool CutsOffRunner();

    /// <summary>Whether they only keep behind him for now, who flees at the wheel: they want him for little, and leave him time between two tries to stop him.</summary>
    bool OnlyTails();

    /// <summary>Whether any of them gives chase already.</summary>
    bool IsAnybodyChasing();

    /// <summary>Whether the next car of the traffic shall be a patrol, given how many there are.</summary>
    bool NeedSpawnPoliceCar(int currentCarsCount, [NotNullWhen(true)] out CarForSpawn? carForSpawn);

    /// <summary>The same for the next walker of the crowd.</summary>
    bool NeedSpawnPolicePedestrian(int currentPedestrianCount, out Key<NPCInfo> pedestrianId);

    /// <summary>Whether to spawn a helicopter. The wait for the next one begins with the fact <see cref="HelicopterSpawnedContainer"/>.</summary>
    bool NeedSpawnPoliceHelicopter([NotNullWhen(true)] out CarForSpawn? carForSpawn);

    /// <summary>Whether to spawn a tank. The call starts the wait for the next one.</summary>
    bool NeedSpawnPoliceTank([NotNullWhen(true)] out CarForSpawn? carForSpawn);

    bool NeedSpawnPoliceTransformer(out Key<TransformerInfo> transformerName);

    bool IsIDCop(int id);

    /// <summary>Seconds for which they search for him at his present stars.</summary>
    float GetResetCriminalPointsDelay();

    /// <summary>Seconds until they forget him, if he stays out of their sight and out of trouble.</summary>
    float GetRemainingSearchTime();
}
