using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Quest.People;

/// <summary>Hides a body as long as an acting figure replaces it.</summary>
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
