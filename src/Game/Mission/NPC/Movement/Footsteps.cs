using Halyard.Engine.Physics;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.NPC.Movement;

/// <summary>Selects footstep sounds by surface: "Move/HumanRun" on stone is "Move/HumanRun/Grass" on a lawn.</summary>
internal static class Footsteps
{
    /// <summary>
    /// The sounds on all grounds, by the sound on stone. PERF: a table of pairs would still be compiled in a published build, and that in the frame of
    /// the first step.
    /// </summary>
    private static readonly Dictionary<string, string[]> Variants = new()
    {
        [SoundType.HumanWalk] = VariantsOf(SoundType.HumanWalk),
        [SoundType.HumanRun] = VariantsOf(SoundType.HumanRun),
        [SoundType.Land] = VariantsOf(SoundType.Land),
    };

    /// <summary>Finds the sound of a step on a ground; a robot's foot sounds the same everywhere.</summary>
    public static string On(Substance ground, string sound) => Variants.TryGetValue(sound, out string[]? variants) ? variants[(int)ground] : sound;

    private static string[] VariantsOf(string sound)
        => Array.ConvertAll(Enum.GetValues<Substance>(), ground => ground is Substance.Stone or Substance.Glass ? sound : $"{sound}/{ground}");
}
