/*
 * Keeps the panel at the current index active and the others inactive.
 */
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Input.OnScreen;

/// <summary>Cycles through several panels.</summary>
public sealed class PanelSwitcher : Component
{
    private int current;

    public required IReadOnlyList<SceneObject> Panels { get; init; }

    public void SwitchPanel(bool next)
    {
        // The count is added before the remainder so that a step back from 0 wraps: with three
        // panels, (0 - 1 + 3) % 3 = 2. The list must not be empty.
        current = (current + (next ? 1 : -1) + Panels.Count) % Panels.Count;
        Show();
    }

    protected override void OnStart() => Show();

    private void Show()
    {
        for (int i = 0; i < Panels.Count; i++) Panels[i].IsActive = i == current;
    }
}
