/*
 * Registers a script action that taps through a treadmill run, for as long as this component
 * lives. Each frame the action adds the wanted delay to the actor's time to landing, and presses
 * Space when the sum runs out. It ends once the actor reports that it has stopped.
 */
using System.Collections;
using Halyard.Engine.Development;
using Halyard.Engine.Input;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Mission.Activity.MiniGames.Treadmill;

/// <summary>Adds the action "run" to play scripts.</summary>
[Singleton]
internal sealed class TreadmillScripting : Component, IPostResolved
{
    [Inject] private TreadmillActor treadmillActor = null!;
    [Inject] private ScriptHands hands = null!;
    private RunAction run = null!;

    public void PostResolved() => World.Actions.Add(run = new(treadmillActor, hands));

    protected override void OnDestroy() => World.Actions.Remove(run);

    private sealed class RunAction(TreadmillActor runner, ScriptHands hands)
        : ScriptAction("run", "LATE: runs on the treadmill to the end, and presses so many seconds after each foot has landed")
    {
        private const double PressSeconds = 0.08;

        public override IEnumerable Play(CommandWords words)
        {
            double late = words.Number(0), before = 0, pressedAt = 0;
            try
            {
                while (!runner.IsStopped())
                {
                    double ahead = late + (runner.ToLanding ?? 0);
                    if (hands.Clock.Now - pressedAt > PressSeconds) hands.Press(Button.Space, false);
                    // Only the fall from above zero presses, so a sum that stays below does not
                    // press again. With 0.1 late, it comes when ToLanding reaches -0.1.
                    if (before > 0 && ahead <= 0)
                    {
                        hands.Press(Button.Space, true);
                        pressedAt = hands.Clock.Now;
                    }

                    before = ahead;
                    yield return null;
                }
            }
            finally
            {
                // Also runs when the script is disposed midway, so Space does not stay held.
                hands.Press(Button.Space, false);
            }
        }
    }
}
