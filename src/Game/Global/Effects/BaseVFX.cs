using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Pools;

namespace Halyard.Game.Global.Effects;

/// <summary>One effect by its name, with all copies of it that are in use.</summary>
public class BaseVFX(VFXSettings settings)
{
    private readonly Dictionary<int, VFXInstanceInfo> existingInstances = [];
    private readonly List<int> stopList = [];
    private IPoolManager poolManager = null!;
    private int effectTypeHash;

    public string Type => settings.Type;

    public bool NeedUpdate => settings.LifeTime > 0 || settings.UpdateAndIgnoreLifeTime;

    public int InUse => existingInstances.Count;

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
        instance.StartTime = instance.RendererController.Clock.Now;
    }

    public virtual void StopEffect(VFXParameters parameters) => StopEffect(CreateInstanceKey(parameters.Identificator));

    public void LateUpdateProcess()
    {
        foreach (var (key, instance) in existingInstances)
        {
            var controller = instance.RendererController;
            if (controller.IsAlive) controller.LateUpdateProcess();
            bool isOver = !settings.UpdateAndIgnoreLifeTime && controller.IsAlive && controller.Clock.Now >= instance.StartTime + settings.LifeTime;
            if (isOver || !controller.IsAlive) stopList.Add(key);
        }
        foreach (int key in stopList) StopEffect(key);
        stopList.Clear();
    }

    public void FixedUpdateProcess()
    {
        foreach (var instance in existingInstances.Values)
            if (instance.RendererController.IsAlive) instance.RendererController.FixedUpdateProcess();
    }

    /// <summary>Forgets the copies that went down with the thing they were on.</summary>
    public void ForgetDestroyed()
    {
        foreach (var instance in existingInstances.Values)
            if (!instance.RendererController.IsAlive) Forget(instance);
    }

    protected static void Start(VFXInstanceInfo instance, VFXParameters parameters, bool emits)
    {
        if (emits) instance.RendererController.Emit(parameters);
        else instance.RendererController.Play(parameters);
        instance.StartTime = instance.RendererController.Clock.Now;
    }

    protected static void Attach(VFXInstanceInfo instance, Transform? parent, Vector3 offset)
    {
        var copy = instance.RendererController.Object;
        copy.SetParent(parent?.Object, keepWorldPose: false);
        copy.Transform.LocalPosition = offset;
        copy.Transform.LocalRotation = Quaternion.Identity;
    }

    /// <summary>The copy that these parameters mean, new or in use.</summary>
    protected VFXInstanceInfo Take(VFXParameters parameters)
    {
        if (!settings.Instantiate && existingInstances.TryGetValue(CreateInstanceKey(parameters.Identificator), out var instance))
        {
            if (instance.RendererController.IsAlive) return instance;
            Forget(instance);
        }
        return CreateVFXInstance(parameters);
    }

    protected virtual VFXInstanceInfo CreateVFXInstance(VFXParameters parameters)
    {
        var controller = poolManager.GetFromPool<BaseVFXRendererController>(settings.RendererControllerPrefab);
        int key = CreateInstanceKey(settings.Instantiate ? controller.Object.Id : parameters.Identificator);
        var instance = new VFXInstanceInfo(key, controller);
        existingInstances[key] = instance;
        return instance;
    }

    private int CreateInstanceKey(int instanceID) => settings.Singleton ? effectTypeHash : effectTypeHash ^ instanceID;

    private void StopEffect(int instanceKey)
    {
        if (!existingInstances.TryGetValue(instanceKey, out var instance)) return;
        if (!instance.RendererController.IsAlive)
        {
            Forget(instance);
            return;
        }
        instance.RendererController.Stop();
        if (!settings.Oneshot) return;
        poolManager.ReturnToPool(instance.RendererController);
        existingInstances.Remove(instanceKey);
    }

    private void Forget(VFXInstanceInfo lost)
    {
        existingInstances.Remove(lost.InstanceKey);
        lost.RendererController.World.Log.Info($"The effect \"{Type}\" went with the thing that it was on.");
    }
}
