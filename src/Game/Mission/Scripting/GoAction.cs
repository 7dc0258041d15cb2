/*
 * Steers the hero to a map point or a named target for a script. Play turns the words into a goal
 * function, a deadline and a haste, then runs the steering from ScriptHands step by step and
 * checks after each step whether to go on. It ends quietly at the goal, at a clock scale of 0 or
 * once the quarry is gone, and throws when time is up.
 */
using System.Collections;
using System.Numerics;
using Halyard.Engine.Development;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Scripting;

internal sealed class GoAction(ScriptHands hands)
    : ScriptAction("go", "NAME | X Z, then [SECONDS [quick | fast | race]]: steers there along the ways, or fails after that time; "
        + "\"quick\" passes others, \"fast\" drives through the goal, \"race\" as fast as the car is")
{
    private const float UsualSeconds = 120;

    public override IEnumerable Play(CommandWords words)
    {
        // An earlier shot may have wrecked whoever he was to ram.
        if (IsQuarryGone(words[0])) yield break;
        bool isPoint = words.IsNumber(0);
        var point = isPoint ? new Vector3(words.Number(0), 0, words.Number(1)) : default;
        var goal = isPoint ? () => point : hands.Follow(words[0]);
        // Index of the seconds: in "10 20 30 fast" it is 2, so the haste is word 3.
        int after = isPoint ? 2 : 1;
        float seconds = words.Number(after, UsualSeconds);
        double end = hands.Clock.UnscaledNow + seconds;
        var haste = words.Count <= after + 1 ? Haste.None : Enum.TryParse(words[after + 1], ignoreCase: true, out Haste wanted) ? wanted
            : throw new CommandException($"\"{words[after + 1]}\" is no way to drive.");
        // Leaving this loop early disposes the steering, whose finally then releases the keys.
        foreach (object? _ in hands.Steer(goal, haste))
        {
            // A talk, a film or a reward has met him on the way.
            if (hands.Clock.Scale == 0) yield break;
            // The wreck may lie where he can't get to.
            if (IsQuarryGone(words[0])) yield break;
            if (hands.Clock.UnscaledNow >= end)
            {
                float left = (goal() - hands.HeroPlace).Flat().Length();
                throw new CommandException($"After {seconds} seconds the hero is at {Report.Of(hands.HeroPlace).ToJsonString()}, {left:0} m short.");
            }
            yield return null;
        }
    }

    /// <summary>
    /// Other names may vanish: Follow then keeps to their last place.
    /// </summary>
    private bool IsQuarryGone(string name) => name == IScriptTargets.Quarry && hands.Find(name) == null;
}
