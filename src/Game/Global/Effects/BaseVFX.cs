/*
 * Runs one kind of effect: it takes instances from the pool, starts, updates and stops them, and
 * gives them back. Emitting and playing go through Take, which reuses the living instance for the
 * same key or creates one. The dictionary holds the instances in use, and they leave it by
 * RemoveVFXInstance, which returns them to the pool, or by Forget, if they were destroyed with the
 * object that carried them. Init must come first, since the pool and the hash in each key are set
 * there.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Particles;
using Halyard.Game.Common.Pools;

namespace Halyard.Game.Global.Effects;

/// <summary>A named effect with all its instances in use.</summary>
public class BaseVFX(VFXSettings settings)
{
    /// <summary>Least time in seconds for which an instance stays with its object, so that a gun keeps its muzzle flash between two shots.</summary>
    private const float LeastStay = 2;

    private readonly Dictionary<int, VFXInstanceInfo> existingInstances = [];
    /// <summary>
    /// Filled and emptied within one LateUpdateProcess; a field, so that no new list is made each
    /// frame.
    /// </summary>
    private readonly List<int> stopList = [];
    private IPoolManager poolManager = null!;
    private int effectTypeHash;

    public string Type => settings.Type;

    /// <summary>
    /// With no lifetime and the flag unset there is nothing to time. LateUpdateProcess would then
    /// end an instance at once, as its end would equal its start.
    /// </summary>
    public bool NeedUpdate => settings.LifeTime > 0 || settings.UpdateAndIgnoreLifeTime;

    public void Init(IPoolManager pool)
    {
        poolManager = pool;
        effectTypeHash = AnimationName.Hash(Type);
        poolManager.InitPoolingPrefab(settings.RendererControllerPrefab, settings.InitPoolCount);
        existingInstances.Clear();
    }

    public virtual void EmitEffect(VFXParameters parameters) => Start(Take(parameters), parameters, emits: true);

    public virtual void PlayEffect(VFXParameters parameters) => Start(Take(parameters), parameters, emits: false);

    public virtual void PlayEffect(VFXParameters parameters, float timeShift)
    {
        var instance = Take(parameters);
        instance.RendererController.Play(parameters, timeShift);
        // This overload doesn't go through Start, so it has to note the time itself; lifetime and
        // Tidy both count from it.
        instance.NoteStart();
    }

    public virtual void StopEffect(VFXParameters parameters) => StopEffect(CreateInstanceKey(parameters.Identifier));

    public void LateUpdateProcess()
    {
        foreach (var (key, instance) in existingInstances)
        {
            var controller = instance.RendererController;
            if (controller.IsAlive) controller.LateUpdateProcess();
            // A lifetime of 2 started at 10 ends at 12. IsAlive is asked again because the update
            // just before may have destroyed the controller, and a dead one's clock isn't read.
            bool isOver = !settings.UpdateAndIgnoreLifeTime && controller.IsAlive && controller.Clock.Now >= instance.StartTime + settings.LifeTime;
            if (isOver || !controller.IsAlive) stopList.Add(key);
        }
        // Stopping waits until the loop is over, so that instances aren't stopped or removed while
        // they are being gone through.
        foreach (int key in stopList) StopEffect(key);
        stopList.Clear();
    }

    public void FixedUpdateProcess()
    {
        foreach (var instance in existingInstances.Values)
            if (instance.RendererController.IsAlive) instance.RendererController.FixedUpdateProcess();
    }

    /// <summary>Whether an instance can be shown: one exists for these parameters, or the pool has one left.</summary>
    public bool HasCopyFor(VFXParameters parameters) => Find(parameters) != null || poolManager.CanGive(settings.RendererControllerPrefab);

    /// <summary>Returns idle instances to the pool, and forgets those that were destroyed with their object.</summary>
    public void Tidy()
    {
        // Entries are removed during the loop, which Dictionary allows on modern .NET; adding one
        // here would throw.
        foreach (var instance in existingInstances.Values)
        {
            var controller = instance.RendererController;
            // An instance started at 10 and idle at 11 is kept until 12, so an effect that soon
            // repeats finds it still in place.
            if (!controller.IsAlive) Forget(instance);
            else if (controller.Clock.Now - instance.StartTime >= LeastStay && instance.IsIdle) RemoveVFXInstance(instance);
        }
    }

    /// <summary>Returns the instances that would end by themselves to the pool, whatever of them is still visible.</summary>
    public void EndBursts()
    {
        foreach (var instance in existingInstances.Values)
        {
            var controller = instance.RendererController;
            // Without a lifetime, an instance counts as a burst only if it has a particle system
            // that has stopped playing; one with no particle system stays.
            if (controller.IsAlive && (settings.LifeTime > 0 || controller.Object.Find<ParticleSystem>() is { IsPlaying: false })) RemoveVFXInstance(instance);
        }
    }

    protected static void Start(VFXInstanceInfo instance, VFXParameters parameters, bool emits)
    {
        if (emits) instance.RendererController.Emit(parameters);
        else instance.RendererController.Play(parameters);
        instance.NoteStart();
    }

    protected static void Attach(VFXInstanceInfo instance, Transform? parent, Vector3 offset)
    {
        var copy = instance.RendererController.Object;
        // The world pose is dropped because the offset and the identity rotation set next are
        // relative to the new parent.
        copy.SetParent(parent?.Object, keepWorldPose: false);
        copy.Transform.LocalPosition = offset;
        copy.Transform.LocalRotation = Quaternion.Identity;
    }

    /// <summary>The instance for these parameters, new or in use.</summary>
    protected VFXInstanceInfo Take(VFXParameters parameters) => Find(parameters) ?? CreateVFXInstance(parameters);

    protected virtual VFXInstanceInfo CreateVFXInstance(VFXParameters parameters)
    {
        var controller = poolManager.GetFromPool<BaseVFXRendererController>(settings.RendererControllerPrefab);
        // With Instantiate the key comes from the pooled object's own id, so several instances can
        // run for one identifier; otherwise it comes from the caller's identifier, by which Find
        // meets it again.
        int key = CreateInstanceKey(settings.Instantiate ? controller.Object.Id : parameters.Identifier);
        var instance = new VFXInstanceInfo(key, controller);
        existingInstances[key] = instance;
        return instance;
    }

    private VFXInstanceInfo? Find(VFXParameters parameters)
    {
        // With Instantiate nothing is ever found, so each Take makes a new instance.
        if (settings.Instantiate || !existingInstances.TryGetValue(CreateInstanceKey(parameters.Identifier), out var instance)) return null;
        if (instance.RendererController.IsAlive) return instance;
        Forget(instance);
        return null;
    }

    /// <summary>
    /// The XOR gives each object its own key within the effect: hash 12 and id 5 give 9. A
    /// singleton leaves the id out, so all callers share one instance.
    /// </summary>
    private int CreateInstanceKey(int instanceID) => settings.Singleton ? effectTypeHash : effectTypeHash ^ instanceID;

    private void StopEffect(int instanceKey)
    {
        if (!existingInstances.TryGetValue(instanceKey, out var instance)) return;
        if (!instance.RendererController.IsAlive)
        {
            Forget(instance);
            return;
        }
        instance.Stop();
        // Without Oneshot the stopped instance stays recorded, ready to be started again or
        // returned later by Tidy.
        if (settings.Oneshot) RemoveVFXInstance(instance);
    }

    private void RemoveVFXInstance(VFXInstanceInfo instance)
    {
        poolManager.ReturnToPool(instance.RendererController);
        existingInstances.Remove(instance.InstanceKey);
    }

    private void Forget(VFXInstanceInfo lost)
    {
        // Only the record is dropped: the controller is gone, so there is nothing to give back to
        // the pool.
        existingInstances.Remove(lost.InstanceKey);
        lost.RendererController.World.Log.Info($"The effect \"{Type}\" went with the thing that it was on.");
    }
}
