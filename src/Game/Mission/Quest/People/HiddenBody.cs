using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Quest.People;

/// <summary>Hides bodies for a talk or film: those whom acting figures replace, and those who are in the way.</summary>
internal sealed class HiddenBody
{
    private readonly List<Renderer> hidden = [];

    public void Hide(SceneObject body)
    {
        Show();
        HideToo(body);
    }

    /// <summary>Hides one more, with those who are hidden already.</summary>
    public void HideToo(SceneObject body)
    {
        foreach (var renderer in body.AllBelow<Renderer>())
        {
            if (!renderer.IsEnabled) continue;
            renderer.IsEnabled = false;
            hidden.Add(renderer);
        }
    }

    public void Show()
    {
        foreach (var renderer in hidden) renderer.IsEnabled = true;
        hidden.Clear();
    }
}
