using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Quest.People;

/// <summary>Keeps a body out of the picture for as long as a figure acts in its place.</summary>
internal sealed class HiddenBody
{
    private readonly List<Renderer> hidden = [];

    public void Hide(SceneObject body)
    {
        Show();
        body.CollectBelow(hidden);
        hidden.RemoveAll(renderer => !renderer.IsEnabled);
        foreach (var renderer in hidden) renderer.IsEnabled = false;
    }

    public void Show()
    {
        foreach (var renderer in hidden) renderer.IsEnabled = true;
        hidden.Clear();
    }
}
