namespace Halyard.Engine.Animation;

/// <summary>Scratch poses shared by all bodies of one rig, since a world animates them one after the other.</summary>
internal sealed class PoseRoom(Rig rig)
{
    public Rig Rig => rig;
    public Pose Whole { get; } = New(rig);
    public Pose Layer { get; } = New(rig);
    public Pose OldBefore { get; } = New(rig);
    public Pose OldNow { get; } = New(rig);
    public Pose NewNow { get; } = New(rig);
    public Pose NewNext { get; } = New(rig);

    private static Pose New(Rig rig) => new(rig.Count, rig.Movers.Length);
}
