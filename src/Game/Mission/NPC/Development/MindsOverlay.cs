/*
 * Draws a line of text over the head of everybody in the registry, and a plus sign at each point
 * of his path. AddTo must have put the overlay among the screens, switched off, before the cheat
 * can find and switch it. Paint keeps nothing between calls and reads all states afresh.
 */
using System.Numerics;
using Halyard.Engine.Development;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Camera;

namespace Halyard.Game.Mission.NPC.Development;

/// <summary>Shows everybody's behaviour state over his head, and the corners of his path. A developer switches it on.</summary>
internal sealed class MindsOverlay : Visual, IBean
{
    [Inject] private NPCRegistry registry = null!;
    [Inject] private ICameraManager cameraManager = null!;

    private long frame;

    public static void AddTo(SceneObject screens)
    {
        var sheet = screens.AddArea("Minds").Fill().Object;
        sheet.Add(new MindsOverlay { IsEnabled = false });
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        foreach (var npc in registry)
        {
            // A machine is named only in the Smart state; somebody alive in the state None with 40
            // health reads "None 40".
            var machine = npc.CurrentState == NPCState.Smart ? npc.BehaviourController.CurrentBehaviourMachine : null;
            Show(npc.GetInstancePosition() + Vector3.UnitY * 2.4f,
                $"{machine}{(machine != null ? "/" : "")}{PeopleScripting.StateOf(npc)} {npc.Status.CurrentHP:0}");
            foreach (var corner in npc.Controller.GetPoints()) Show(corner, "+");
        }

        void Show(Vector3 point, string text)
        {
            var view = cameraManager.WorldToViewportPoint(point);
            // Z must be above 0, or points behind the camera would show too. Y is turned over:
            // 0.75 on a height of 1000 becomes 250.
            if (view.Z > 0)
                Write(paper, text, Letters.Small, new Vector2(view.X, 1 - view.Y) * size, Palette.Cloth, TextAlign.Centre, hem: Metrics.Hem);
        }
    }

    /// <summary>
    /// Paint does not read the number; it gives Set a new value with each frame.
    /// </summary>
    protected override void OnLateFrame() => Set(ref frame, Clock.Frame);
}

internal sealed class MindsCheat() : Cheat("minds", "on | off: shows the state and the way of everybody who thinks")
{
    protected override string Do(CommandWords words)
    {
        Find<MindsOverlay>().IsEnabled = IsOn(words, 0);
        return "";
    }
}
