namespace Halyard.Engine.Animation;

/// <summary>Fades out the last shown pose when a body's whole machine is replaced, or when it takes the place of another body.</summary>
internal sealed class MachineSwitch(Rig rig)
{
    private const float Seconds = 0.2f;

    private readonly Pose left = new(rig.Count, rig.Movers.Length);
    private readonly EasedSwitch ease = new(rig.Count, rig.Movers.Length);
    private bool isNew;
    private float since;

    public Rig Rig => rig;

    /// <summary>The last shown pose, as long as the new machine has shown none.</summary>
    public Pose? Untouched => isNew ? left : null;

    public void Leave(Skeleton shown)
    {
        shown.WriteTo(left);
        isNew = true;
    }

    public void Stop()
    {
        isNew = false;
        ease.Stop();
    }

    public void AddTo(Pose pose, float delta)
    {
        if (isNew)
        {
            ease.Start(left, left, pose, pose, 0, Seconds);
            since = 0;
            isNew = false;
        }
        else since += delta;
        ease.AddTo(pose, since);
    }
}
