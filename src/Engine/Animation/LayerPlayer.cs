namespace Halyard.Engine.Animation;

/// <summary>Runs the states of one layer and interpolates its pose between two steps.</summary>
internal sealed class LayerPlayer
{
    private readonly LayerPlan plan;
    private readonly MachineValues values;
    private StatePlayer current;

    /// <summary>The previous state, which keeps playing while it fades out because the new one has no clips.</summary>
    private StatePlayer last;

    private EasedSwitch? ease;
    private float delta;
    private float sinceSwitch;
    private float sinceEase;
    private float switchSeconds;
    private float cover;
    private float coverBefore;

    public LayerPlayer(LayerPlan plan, MachineValues values)
    {
        this.plan = plan;
        this.values = values;
        current = new(values, plan.MostClips);
        last = new(values, plan.MostClips);
        Begin();
    }

    public LayerPlan Plan => plan;
    public StatePlayer Current => current;

    /// <summary>Weight of the layer, 0 to 1.</summary>
    public float Weight { get; set; }

    public bool IsSwitching => sinceSwitch < switchSeconds;

    public float SwitchSeconds => switchSeconds;

    /// <summary>Length of the last step in seconds.</summary>
    public float Delta => delta;

    /// <summary>Resets everything, as for a new body.</summary>
    public void Begin()
    {
        last.Forget();
        delta = sinceEase = 0;
        Weight = plan.Weight;
        Restart();
    }

    public void Restart()
    {
        current.Enter(plan.States[plan.Start], null);
        cover = coverBefore = current.IsEmpty ? 0 : 1;
        sinceSwitch = switchSeconds = 0;
        ease?.Stop();
    }

    /// <summary>Takes the first open transition, then advances the state.</summary>
    /// <param name="delta">Seconds.</param>
    /// <param name="speed">Speed over ground of the body.</param>
    /// <param name="rig">Bones to flow from pose to pose; none where nobody looks.</param>
    public void Step(float delta, float speed, PoseRoom? rig)
    {
        sinceSwitch += delta;
        sinceEase += delta;
        foreach (var way in current.Plan.Ways)
        {
            if (!IsOpen(way, speed)) continue;
            values.Use(way.When);
            Enter(plan.States[way.To], way.Over, 0, delta, rig);
            return;
        }
        this.delta = delta;
        current.Advance(delta);
        if (current.IsEmpty && cover > 0) last.Advance(delta);
        Cover(delta);
    }

    /// <summary>Enters a state at once; the old pose fades out.</summary>
    public void Enter(StatePlan state, float over, double progress, float delta, PoseRoom? rig)
    {
        bool flows = rig != null && over > 0 && cover > 0 && state.Clips.Length > 0;
        if (flows)
        {
            Sample(rig!.OldBefore, 0);
            Sample(rig.OldNow, 1);
        }
        // A layer that goes from nothing to nothing still lets the pose before that die away.
        if (!current.IsEmpty) (current, last) = (last, current);
        current.Enter(state, last.Plan == null ? null : last, progress);
        current.Advance(delta);
        this.delta = delta;
        if (!current.IsEmpty) ease?.Stop();
        if (flows)
        {
            Sample(rig!.NewNow, 0);
            Sample(rig.NewNext, 1);
            ease ??= new(rig.Rig.Count, rig.Rig.Movers.Length);
            ease.Start(rig.OldBefore, rig.OldNow, rig.NewNow, rig.NewNext, delta, over);
            sinceEase = delta;
        }
        sinceSwitch = delta;
        switchSeconds = over;
        Cover(delta);
    }

    /// <summary>Samples the pose between the last two steps.</summary>
    public void Sample(Pose pose, float share)
    {
        pose.Clear();
        (current.IsEmpty ? last : current).AddTo(pose, share);
        pose.Normalize();
        ease?.AddTo(pose, sinceEase - (1 - share) * delta);
    }

    /// <summary>Opacity of the layer over those below it. A state without clips is transparent.</summary>
    public float Hides(float share) => Weight * (coverBefore + (cover - coverBefore) * share);

    private void Cover(float delta)
    {
        coverBefore = cover;
        float target = current.IsEmpty ? 0 : 1;
        float step = switchSeconds > 0 ? delta / switchSeconds : 1;
        cover = target > cover ? MathF.Min(target, cover + step) : MathF.Max(target, cover - step);
    }

    private bool IsOpen(WayPlan way, float speed)
    {
        foreach (var condition in way.When)
        {
            float value = condition.Watched switch
            {
                Watched.Time => current.Share,
                Watched.Seconds => sinceSwitch,
                Watched.Speed => speed,
                _ => values.Numbers[condition.Parameter],
            };
            if (!condition.Holds(value)) return false;
        }
        return true;
    }
}
