using System.Collections.Frozen;
using Halyard.Engine.Physics;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.NPC.Movement;

/// <summary>Selects footstep sounds by surface: "Move/HumanRun" on stone is "Move/HumanRun/Grass" on a lawn.</summary>
internal static class Footsteps
{
    private static readonly FrozenDictionary<(string Sound, Substance Ground), string> Variants =
        (from sound in (string[])[SoundType.HumanWalk, SoundType.HumanRun, SoundType.Land]
         from ground in Enum.GetValues<Substance>()
         where ground is not (Substance.Stone or Substance.Glass)
         select (sound, ground)).ToFrozenDictionary(pair => pair, pair => $"{pair.sound}/{pair.ground}");

    /// <summary>Finds the sound of a step on a ground; a robot's foot sounds the same everywhere.</summary>
    public static string On(Substance ground, string sound) => Variants.GetValueOrDefault((sound, ground), sound);
}
