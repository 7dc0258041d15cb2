using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Effects.Kinds;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Mission.Vehicle.Effects;

/// <summary>Shows tyre smoke and skid marks of one car at a time. The marks stay when the car has gone.</summary>
public sealed class TireEffectsController(IVFXManager vfxManager, string smokeEffect, bool leavesMarks) : Component
{
    /// <summary>Forward slip that leaves no trace yet, and the least skid that does.</summary>
    private const float SlipThreshold = 0.25f, LeastSkid = 0.1f;

    /// <summary>Seconds between two clouds of a tyre.</summary>
    private const float SmokePeriod = 0.04f;

    /// <summary>Share of the car's speed with which its smoke drifts along.</summary>
    private const float SmokeDrift = 0.25f;

    private const int MostMarks = 48;

    private readonly TireParentedVFXParameters smoke = new();
    private readonly List<TireMark> tireMarks = [];
    private readonly Stack<TireMark> unused = [];

    /// <summary>The mark that each wheel leaves.</summary>
    private TireMark?[] growing = [];

    private float sinceSmoke;

    public CarPresenter? Target { get; private set; }

    /// <summary>All marks that it has made; those that have faded are switched off.</summary>
    public IReadOnlyList<TireMark> Marks => tireMarks;

    public void Track(CarPresenter? car)
    {
        foreach (var mark in growing) mark?.End();
        Target = car;
        growing = new TireMark?[car?.Vehicle.Suspensions.Length ?? 0];
        smoke.Set(smokeEffect, Transform);
    }

    /// <summary>Makes all marks while the mission arrives. PERF: each has room for its whole length, and the first bends need dozens.</summary>
    protected override void OnCreate()
    {
        while (leavesMarks && unused.Count < MostMarks) unused.Push(Object.Add(new TireMark { CastsShadow = false, IsEnabled = false }));
    }

    protected override void OnLateFrame()
    {
        if (Target == null || Clock.Delta == 0) return;
        sinceSmoke += Clock.Delta;
        bool smokes = sinceSmoke >= SmokePeriod;
        sinceSmoke %= SmokePeriod;
        Transform.Position = Target.Transform.Position;
        var struts = Target.Vehicle.Suspensions;
        for (int i = 0; i < struts.Length; i++)
        {
            var wheel = struts[i].Wheel;
            float skid = wheel.Grounded && Target.Vehicle.VehicleEnv == VehicleEnvironment.None ? wheel.Skid(SlipThreshold) : 0;
            if (leavesMarks) Mark(ref growing[i], wheel, skid);
            if (!smokes || skid < LeastSkid) continue;
            smoke.Set(Target.Body.Velocity * SmokeDrift, wheel.ShownContact);
            vfxManager.EmitEffect(smoke);
        }
    }

    private void Mark(ref TireMark? mark, Wheel wheel, float skid)
    {
        // What moves would leave its marks in the air.
        bool slides = skid >= LeastSkid && wheel.ContactPoint.Col?.Body == null;
        if (mark != null && (!slides || mark.IsFull))
        {
            var full = slides ? mark : null;
            mark.End(fadesOut: full == null);
            mark = full != null ? NewMark().Continue(full) : null;
        }
        if (slides) (mark ??= NewMark()).Extend(wheel.ShownContact, wheel.ContactPoint.Normal, wheel.TireWidth, skid);
    }

    private TireMark NewMark()
    {
        TireMark? oldest = null;
        foreach (var mark in tireMarks)
            if (oldest == null || mark.EndTime < oldest.EndTime) oldest = mark;
        if (oldest == null || (oldest.IsEnabled && unused.Count > 0)) tireMarks.Add(oldest = unused.Pop());
        oldest.Begin();
        return oldest;
    }
}
