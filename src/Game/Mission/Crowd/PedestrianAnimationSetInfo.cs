using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Mission.Crowd;

/// <summary>An animation set of the crowd: clips for standing and walking, and for head and hands.</summary>
[Database("pedestrian-animations", "PedestrianAnimationSet")]
public sealed class PedestrianAnimationSetInfo : ContentInfo
{
    public required string IdleClip { get; init; }
    public required string WalkClip { get; init; }

    /// <summary>Clip for the head and the right arm; without one they move with the body.</summary>
    public string IdleClipTop { get; init; } = "";

    public string WalkClipTop { get; init; } = "";

    /// <summary>Whether the left arm follows the upper clips too, and no longer swings with the steps.</summary>
    public bool UsesBothHands { get; init; }

    /// <summary>The model of the prop, if there is one.</summary>
    public string StuffModel { get; init; } = "";

    /// <summary>The bone that carries the prop.</summary>
    public string PlaceHolder { get; init; } = "Hips";

    /// <summary>Seconds until the next set; 0 leaves that to chance.</summary>
    public float Timer { get; init; }

    [SelectiveString("SoundTypes")]
    public string TalkAudioClipName { get; init; } = "None";

    public override IEnumerable<string> GetModels() => StuffModel == "" ? [] : [StuffModel];

    public override IEnumerable<string> GetClips() => [IdleClip, WalkClip, IdleClipTop, WalkClipTop];
}
