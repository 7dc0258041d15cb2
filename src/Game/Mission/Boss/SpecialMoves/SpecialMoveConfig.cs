using Halyard.Engine.Animation;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Mission.Boss;

/// <summary>A special attack, which its clip announces. This class only has effects and sounds; the derived ones have a result, too.</summary>
[Database("special-moves", "SpecialMove")]
public class SpecialMoveConfig : ContentInfo
{
    /// <summary>Clips, of which one is drawn for each move.</summary>
    public required string[] AnimationClips { get; init; }

    public float AnimSpeed { get; init; } = 1;

    /// <summary>Share of the clip at which the result comes.</summary>
    public float ResultMoment { get; init; }

    /// <summary>Factor of the damage that he takes during the move. Above 1 his guard is down, which the mark over his head tells.</summary>
    public float DamageTaken { get; init; } = 1;

    /// <summary>The bone that his open guard is shown at. Hips stand for all of him, and the mark is over his head.</summary>
    public HumanBone OpenBone { get; init; }

    [SelectiveString("SoundTypes")]
    public string SpecialMoveSoundType { get; init; } = "None";

    /// <summary>Whether he stands still during the move.</summary>
    public bool IsToUseLegs { get; init; } = true;

    /// <summary>Whether its result hits all around him, which rings on the ground show.</summary>
    internal virtual bool BurstsAround => false;

    /// <summary>Whether its result hurts whoever stands there.</summary>
    internal virtual bool IsStrike => BurstsAround;

    internal virtual void Perform(BindoraContext context, BaseBossController boss) { }
}
