using System.Numerics;

namespace Halyard.Engine.Animation;

/// <summary>
/// Plays a state's blend of clips in sync. Strides are blended, not speeds: the speed over ground is the blended stride over the blended length. A
/// clip that stays on the spot, blended with ones that travel, keeps its own time, which begins when the body comes to a stand.
/// </summary>
internal sealed class StatePlayer(MachineValues values, int mostClips)
{
    private readonly Clip[] clips = new Clip[mostClips];
    private readonly float[] weights = new float[mostClips];
    private readonly float[] weightsBefore = new float[mostClips];
    private int count;
    private bool travels;
    private float length = 1;
    private double progressBefore;
    private double seconds;
    private double secondsBefore;

    public StatePlan Plan { get; private set; } = null!;

    /// <summary>Progress of the state; it grows on beyond 1.</summary>
    public double Progress { get; private set; }

    /// <summary>Progress within the present loop, 0 to 1.</summary>
    public float Share => (float)(Loops ? Progress - Math.Floor(Progress) : Progress);

    public bool IsEmpty => count == 0;

    /// <summary>Length of one loop in seconds at the present playback rate.</summary>
    public float Length => length / MathF.Max(Pace, 0.001f);

    /// <summary>Root motion's speed to the right and ahead, for a body of size 1.</summary>
    public Vector2 Speed { get; private set; }

    /// <summary>Root rotation rate in degrees a second to the right.</summary>
    public float TurnRate { get; private set; }

    private float Pace => Plan.PaceBy < 0 ? Plan.Pace : values.Numbers[Plan.PaceBy];

    private bool Loops => count > 0 && clips[0].Loops;

    /// <summary>Starts a state. A gait that follows another one keeps its phase; a step that is taken once, as after a blow, begins with its beginning.</summary>
    public void Enter(StatePlan plan, StatePlayer? last, double progress = 0)
    {
        Plan = plan;
        count = plan.Clips.Length;
        Weigh();
        if (last is { travels: true } && travels && Loops && progress == 0) progress = last.Progress - Math.Floor(last.Progress);
        Progress = progressBefore = progress;
        seconds = secondsBefore = progress * length;
        weights.CopyTo(weightsBefore, 0);
    }

    public void Forget() => (Plan, count, travels) = (null!, 0, false);

    public void Advance(float delta)
    {
        weights.CopyTo(weightsBefore, 0);
        Weigh();
        progressBefore = Progress;
        if (!Stood()) seconds = 0;
        secondsBefore = seconds;
        delta *= Pace;
        seconds += delta;
        Progress += delta / length;
    }

    /// <summary>Whether a clip that stays on the spot was to be seen before this step.</summary>
    private bool Stood()
    {
        for (int i = 0; i < count; i++)
            if (!clips[i].Travels && weightsBefore[i] > 0.001f) return true;
        return false;
    }

    /// <summary>Synchronises the phase with the legs of another layer.</summary>
    public void Follow(StatePlayer legs)
    {
        if (!travels || !legs.travels) return;
        Progress = legs.Progress;
        progressBefore = legs.progressBefore;
    }

    /// <summary>Adds the pose, interpolated between the last two steps, to a weighted sum.</summary>
    public void AddTo(Pose pose, float share)
    {
        double progress = progressBefore + (Progress - progressBefore) * share;
        double ownSeconds = secondsBefore + (seconds - secondsBefore) * share;
        for (int i = 0; i < count; i++)
        {
            float weight = weightsBefore[i] + (weights[i] - weightsBefore[i]) * share;
            if (weight < 0.001f || clips[i].Frames is not { } frames) continue;
            double at = travels && !clips[i].Travels ? ownSeconds / clips[i].Seconds : progress;
            frames.AddTo(pose, Loops ? (float)(at - Math.Floor(at)) : (float)at, weight, Plan.Clips[i].IsMirrored);
        }
    }

    public bool Stands(bool isLeft)
    {
        float at = MathF.Min(Share, 1);
        float stands = 0, all = 0;
        for (int i = 0; i < count; i++)
        {
            if (travels && !clips[i].Travels) continue;
            all += weights[i];
            if (clips[i].Stands(isLeft != Plan.Clips[i].IsMirrored, at)) stands += weights[i];
        }
        return stands > all / 2 || all == 0;
    }

    /// <summary>The clip with the largest weight.</summary>
    public Clip? Main()
    {
        Clip? main = null;
        float most = 0;
        for (int i = 0; i < count; i++)
        {
            if (weights[i] <= most) continue;
            most = weights[i];
            main = clips[i];
        }
        return main;
    }

    /// <summary>Whether the last step passed a given progress of the state, 0 to 1.</summary>
    public bool Passed(float share)
    {
        double round = Loops ? Math.Floor(Progress - share) : 0;
        double at = round + share;
        return at <= Progress && (at > progressBefore || progressBefore == 0 && at == 0) && Progress > progressBefore;
    }

    private void Weigh()
    {
        if (count == 0)
        {
            length = Plan.Seconds;
            Speed = default;
            TurnRate = 0;
            travels = false;
            return;
        }
        var by = Plan.By;
        var point = new Vector2(by.Length > 0 ? values.Numbers[by[0]] : 0, by.Length > 1 ? values.Numbers[by[1]] : 0);
        Plan.Space.Weigh(point, weights);
        travels = false;
        for (int i = 0; i < count; i++)
        {
            var place = Plan.Clips[i];
            clips[i] = place.Clip ?? values.Slots[place.Slot];
            travels |= clips[i].Travels;
        }
        Mix();
    }

    private void Mix()
    {
        float lengths = 0, shares = 0, turn = 0, otherwise = clips[0].Seconds / Plan.Clips[0].Pace;
        var stride = Vector2.Zero;
        for (int i = 0; i < count; i++)
        {
            var clip = clips[i];
            float weight = weights[i];
            var speed = Plan.Clips[i].IsMirrored ? clip.Speed with { X = -clip.Speed.X } : clip.Speed;
            stride += speed * (clip.Seconds * weight);
            turn += (Plan.Clips[i].IsMirrored ? -clip.Turn : clip.Turn) * weight;
            if (travels && !clip.Travels) continue;
            otherwise = clip.Seconds / Plan.Clips[i].Pace;
            lengths += otherwise * weight;
            shares += weight;
        }
        length = shares > 0.001f ? lengths / shares : otherwise;
        Speed = stride / length * Pace;
        TurnRate = turn / length * Pace;
    }
}
