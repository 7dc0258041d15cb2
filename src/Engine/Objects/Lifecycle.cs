/*
 * Takes components from creation to destruction, guided by flags kept on the component itself,
 * such as IsCreated and IsSwitchedOn, which stop a callback from coming twice. During a build,
 * added components gather in one list that Wake handles when the outermost Build returns; outside
 * a build, Refresh wakes them or switches them off at once. Wake also enters them in the lists
 * that the Run and Tell methods call, and queues them for RunStarts. Bury only notes a destroyed
 * tree, and EmptyGraves later sends its last callbacks and unhooks it.
 */
using Halyard.Engine.Picture;

namespace Halyard.Engine.Objects;

/// <summary>Tracks which components exist, run and wait for their first frame, and calls their callbacks in a fixed order.</summary>
internal sealed class Lifecycle(Failures failures, Interlude interlude)
{
    private static readonly Action<Component> Create = component => component.CallCreate();
    private static readonly Action<Component> Enable = component => component.CallEnable();
    private static readonly Action<Component> Start = component => component.CallStart();
    private static readonly Action<Component> Disable = component => component.CallDisable();
    private static readonly Action<Component> End = component => component.CallDestroy();

    private readonly CallbackList steps = new(Callbacks.Step, failures);
    private readonly CallbackList frames = new(Callbacks.Frame, failures);
    private readonly CallbackList lateFrames = new(Callbacks.LateFrame, failures);
    private readonly CallbackList suspends = new(Callbacks.Suspend, failures);
    private readonly CallbackList quits = new(Callbacks.Quit, failures);

    /// <summary>
    /// May hold a component twice if it was disabled and enabled again before RunStarts; IsStarted
    /// makes the second entry harmless.
    /// </summary>
    private readonly List<Component> waitingForStart = [];
    private readonly List<SceneObject> graves = [];
    /// <summary>
    /// Several lists can be in use at once, because a callback may trigger another Refresh while an
    /// outer loop still walks its own.
    /// </summary>
    private readonly Stack<List<Component>> spareLists = new();
    private List<Component>? unborn;
    private int buildDepth;

    public event Action<Component>? Starting;

    public bool IsBuilding => buildDepth > 0;

    /// <summary>Runs a method that builds a tree; the callbacks of everything in it wait until the outermost build is done.</summary>
    public void Build(Action build)
    {
        unborn ??= Rent();
        buildDepth++;
        try
        {
            build();
        }
        finally
        {
            buildDepth--;
        }
        // An exception from the build skips all that follows, so unborn keeps its list until
        // AbandonBuild clears it or a later Build takes it up.
        if (buildDepth > 0) return;
        var born = unborn;
        // Cleared before Wake, since a callback may start a build of its own, which must not add
        // to the list being walked.
        unborn = null;
        Wake(born);
        Return(born);
    }

    /// <summary>Discards what a failed build left behind.</summary>
    public void AbandonBuild()
    {
        if (buildDepth > 0 || unborn == null) return;
        Return(unborn);
        unborn = null;
    }

    public void Added(Component component)
    {
        if (!IsBuilding)
        {
            Refresh(component);
            return;
        }
        unborn!.Add(component);
        interlude.Offer();
    }

    public void Removed(Component component)
    {
        // Both SceneObject.Remove and Finish lead here, so a component may arrive twice.
        if (component.IsRemoved) return;
        SwitchOff(component);
        component.IsRemoved = true;
        // SwitchOff returns early for a component that was not on, and OnDisable may have started
        // new routines, so they are stopped here too.
        component.Routines?.StopAll();
        if (component.IsCreated) Tell(component, End, "OnDestroy");
    }

    public void Refresh(Component component)
    {
        if (IsBuilding || !component.IsAlive) return;
        var one = Rent();
        one.Add(component);
        Switch(one);
        Return(one);
    }

    /// <summary>Enables or disables the components of a whole tree after its activity changed.</summary>
    public void Refresh(SceneObject tree)
    {
        if (IsBuilding || !tree.IsAlive) return;
        var all = Rent();
        // With inactive ones, because a tree that was just switched off would otherwise yield
        // nothing to disable.
        tree.CollectBelow(all, withInactive: true);
        Switch(all);
        Return(all);
    }

    public void Bury(SceneObject tree) => graves.Add(tree);

    /// <summary>Finishes all deferred destruction, including what the last callbacks destroy.</summary>
    public void EmptyGraves()
    {
        // Count is read anew each time, so trees buried by an OnDisable or OnDestroy in this loop
        // are finished as well.
        for (int i = 0; i < graves.Count; i++) Finish(graves[i]);
        graves.Clear();
        // No step is due while a loading screen stops time.
        steps.Settle();
        suspends.Settle();
        quits.Settle();
    }

    /// <summary>Destroys a tree without waiting for the end of the frame.</summary>
    public void DestroyNow(SceneObject tree)
    {
        tree.Destroy();
        // Destroy has just put the tree among the graves; left there, it would be finished again
        // by EmptyGraves.
        graves.Remove(tree);
        Finish(tree);
    }

    public void RunStarts()
    {
        // Components enabled by an OnStart join the end of the list and start in this same pass.
        for (int i = 0; i < waitingForStart.Count; i++)
        {
            var component = waitingForStart[i];
            // One that is switched off is dropped here, and Wake queues it again when it is next
            // enabled.
            if (component.IsStarted || !component.IsSwitchedOn) continue;
            Starting?.Invoke(component);
            // A handler of Starting may have switched the component off.
            if (!component.IsSwitchedOn) continue;
            component.IsStarted = true;
            Tell(component, Start, "OnStart");
        }
        waitingForStart.Clear();
    }

    public void RunSteps() => steps.Call(static component => component.CallStep());

    public void RunFrames() => frames.Call(static component => component.CallFrame());

    public void RunLateFrames() => lateFrames.Call(static component => component.CallLateFrame());

    public void TellSuspended(bool suspended)
    {
        if (suspended) suspends.Call(static component => component.CallSuspend(true));
        else suspends.Call(static component => component.CallSuspend(false));
    }

    public void TellQuit() => quits.Call(static component => component.CallQuit());

    private void Switch(List<Component> components)
    {
        // Backwards, so children go before parents: with a on the parent and b on its child, a is
        // enabled first and b is disabled first.
        for (int i = components.Count - 1; i >= 0; i--)
            if (!components[i].IsRunning) SwitchOff(components[i]);
        Wake(components);
    }

    /// <summary>Creates all components first and enables them afterwards, so that none meets a neighbour that does not exist yet.</summary>
    private void Wake(List<Component> components)
    {
        for (int i = 0; i < components.Count; i++)
        {
            var component = components[i];
            // IsRunning is asked in both loops because an earlier callback may have disabled or
            // destroyed a component further on.
            if (component.IsCreated || !component.IsRunning) continue;
            component.IsCreated = true;
            Tell(component, Create, "OnCreate");
            interlude.Offer();
        }
        for (int i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (component.IsSwitchedOn || !component.IsCreated || !component.IsRunning) continue;
            // Set before OnEnable, so that a component disabling itself there passes through
            // SwitchOff in full.
            component.IsSwitchedOn = true;
            Enlist(component);
            if (!component.IsStarted) waitingForStart.Add(component);
            Tell(component, Enable, "OnEnable");
        }
    }

    private void SwitchOff(Component component)
    {
        // What was not enabled gets no OnDisable, which keeps the two callbacks paired.
        if (!component.IsSwitchedOn) return;
        component.IsSwitchedOn = false;
        Dismiss(component);
        component.Routines?.StopAll();
        Tell(component, Disable, "OnDisable");
    }

    private void Enlist(Component component)
    {
        var wanted = component.Callbacks;
        if ((wanted & Callbacks.Step) != 0) steps.Add(component);
        if ((wanted & Callbacks.Frame) != 0) frames.Add(component);
        if ((wanted & Callbacks.LateFrame) != 0) lateFrames.Add(component);
        if ((wanted & Callbacks.Suspend) != 0) suspends.Add(component);
        if ((wanted & Callbacks.Quit) != 0) quits.Add(component);
        component.World.Physics.Contacts.Add(component);
    }

    private void Dismiss(Component component)
    {
        var wanted = component.Callbacks;
        if ((wanted & Callbacks.Step) != 0) steps.SomeoneLeft();
        if ((wanted & Callbacks.Frame) != 0) frames.SomeoneLeft();
        if ((wanted & Callbacks.LateFrame) != 0) lateFrames.SomeoneLeft();
        if ((wanted & Callbacks.Suspend) != 0) suspends.SomeoneLeft();
        if ((wanted & Callbacks.Quit) != 0) quits.SomeoneLeft();
        component.World.Physics.Contacts.Remove(component);
    }

    private void Finish(SceneObject tree)
    {
        var all = Rent();
        tree.CollectBelow(all, withInactive: true);
        // The whole tree is disabled before the first OnDestroy, and unhooked last, so these
        // callbacks still find it in its place.
        foreach (var component in all) SwitchOff(component);
        foreach (var component in all) Removed(component);
        Return(all);
        tree.Unhook();
    }

    private void Tell(Component component, Action<Component> callback, string name)
    {
        try
        {
            // An exception goes to failures and the caller's loop continues. Callers set their
            // flags beforehand, so a component whose OnCreate threw still counts as created and
            // can be enabled.
            callback(component);
        }
        catch (Exception error)
        {
            failures.Report(component, name, error);
        }
    }

    private List<Component> Rent() => spareLists.TryPop(out var list) ? list : [];

    private void Return(List<Component> list)
    {
        list.Clear();
        spareLists.Push(list);
    }
}
