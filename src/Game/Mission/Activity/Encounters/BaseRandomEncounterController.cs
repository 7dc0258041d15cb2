using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Content;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Activity.Encounters;

/// <summary>
/// Controls one run of an encounter, from <see cref="Init"/> to <see cref="DeInit"/>. It receives each kind of fact that it implements.
/// </summary>
public abstract class BaseRandomEncounterController : IFactReceiver, ISubBean
{
    public World World { get; internal set; } = null!;

    /// <summary>Where it takes place, if it has a place of its own.</summary>
    public virtual Vector3? Place => null;

    protected RandomSource Random => World.RandomFor("Encounters");

    public abstract void Init();

    /// <summary>Removes everything that the run has spawned and that the player would not keep.</summary>
    public abstract void DeInit();

    /// <summary>Called once a frame.</summary>
    public virtual void ProcessUpdate() { }

    /// <summary>Called once a physics step.</summary>
    public virtual void ProcessFixedUpdate() { }

    /// <summary>Whether the run is still active.</summary>
    public abstract bool IsActual();

    public virtual bool NeedSpawnSpecificPedestrian(out Key<NPCInfo> pedestrianName)
    {
        pedestrianName = default;
        return false;
    }

    /// <summary>Whether it owns a thing of the world.</summary>
    public virtual bool HasObjectWithId(int id) => false;

    /// <summary>Called when one of its entities was hit.</summary>
    public virtual void InteractWithObject(int id) { }
}
