using Halyard.Engine.Physics;
using Halyard.Engine.Routines;
using Halyard.Engine.Time;

namespace Halyard.Engine.Objects;

/// <summary>
/// The base of all behaviour and data on scene objects. Override the callbacks that you need; the others cost nothing. All of them run on the main
/// thread, and none runs while the object is inactive.
/// </summary>
public abstract class Component
{
    private SceneObject? owner;

    /// <summary>Unique among all objects and components of a world.</summary>
    public int Id { get; private set; }

    public SceneObject Object => owner ?? throw new InvalidOperationException($"{GetType().FullName} has not been added to an object yet.");

    public Transform Transform => Object.Transform;

    public World World => Object.World;

    public Clock Clock => World.Clock;

    /// <summary>False before it was added to an object, and once it or its object is destroyed.</summary>
    public bool IsAlive => owner is { IsAlive: true } && !IsRemoved;

    /// <summary>The component's own switch. It runs only where its object is active as well.</summary>
    public bool IsEnabled
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            owner?.World.Lifecycle.Refresh(this);
        }
    } = true;

    public bool IsRunning => IsEnabled && IsAlive && owner!.IsActiveInTree;

    internal Callbacks Callbacks { get; private set; }

    /// <summary>The callback lists that hold the component.</summary>
    internal Callbacks Listed { get; set; }

    internal bool IsCreated { get; set; }
    internal bool IsSwitchedOn { get; set; }
    internal bool IsStarted { get; set; }
    internal bool IsRemoved { get; set; }
    internal RoutineSet? Routines { get; set; }

    /// <summary>Called once, at the first activation; the whole tree exists by then.</summary>
    protected virtual void OnCreate() { }

    protected virtual void OnEnable() { }

    /// <summary>Called once, before the first step or frame.</summary>
    protected virtual void OnStart() { }

    /// <summary>Called before each physics step of 0.02 s.</summary>
    protected virtual void OnStep() { }

    protected virtual void OnFrame() { }

    /// <summary>Called after animation: bones and bodies have the pose in which they will be drawn.</summary>
    protected virtual void OnLateFrame() { }

    /// <summary>Called when two solid colliders begin to touch, on the touched collider's object and on that of its body.</summary>
    protected virtual void OnContact(in Contact contact) { }

    protected virtual void OnContactStay(in Contact contact) { }

    protected virtual void OnContactEnd(Collider own, Collider other) { }

    protected virtual void OnTriggerEnter(Collider own, Collider other) { }

    protected virtual void OnTriggerStay(Collider own, Collider other) { }

    protected virtual void OnTriggerExit(Collider own, Collider other) { }

    /// <summary>Called for inverse kinematics: the animator on this object has a new pose for one of its layers.</summary>
    protected virtual void OnPose(int layer) { }

    protected virtual void OnDisable() { }

    protected virtual void OnDestroy() { }

    /// <summary>Called when the program loses (true) or regains (false) the focus.</summary>
    protected virtual void OnSuspend(bool suspended) { }

    protected virtual void OnQuit() { }

    /// <summary>Starts a coroutine, which runs until it ends or this component is disabled or destroyed.</summary>
    public Routine StartRoutine(IEnumerator<Wait> routine) => World.Routines.Start(this, routine);

    /// <summary>Calls back once after some seconds of game time.</summary>
    public Routine After(double seconds, Action call) => World.Routines.Start(this, RoutineRunner.Later(Wait.Seconds(seconds), call));

    public void StopRoutines() => Routines?.StopAll();

    public override string ToString() => $"{owner?.Name ?? "(nowhere)"} ({GetType().FullName})";

    // The callbacks are protected, so that only the engine can call them, and it does so here.
    internal void CallCreate() => OnCreate();
    internal void CallEnable() => OnEnable();
    internal void CallStart() => OnStart();
    internal void CallStep() => OnStep();
    internal void CallFrame() => OnFrame();
    internal void CallLateFrame() => OnLateFrame();
    internal void CallContact(in Contact contact) => OnContact(contact);
    internal void CallContactStay(in Contact contact) => OnContactStay(contact);
    internal void CallContactEnd(Collider own, Collider other) => OnContactEnd(own, other);
    internal void CallTriggerEnter(Collider own, Collider other) => OnTriggerEnter(own, other);
    internal void CallTriggerStay(Collider own, Collider other) => OnTriggerStay(own, other);
    internal void CallTriggerExit(Collider own, Collider other) => OnTriggerExit(own, other);
    internal void CallPose(int layer) => OnPose(layer);
    internal void CallDisable() => OnDisable();
    internal void CallDestroy() => OnDestroy();
    internal void CallSuspend(bool suspended) => OnSuspend(suspended);
    internal void CallQuit() => OnQuit();

    internal void Attach(SceneObject to, int id)
    {
        if (owner != null) throw new InvalidOperationException($"{this} already belongs to an object.");
        owner = to;
        Id = id;
        Callbacks = CallbackFinder.Of(GetType());
    }
}
